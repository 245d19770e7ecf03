#pragma once
#include "engine/render/Drawable.h"
#include "engine/render/TextBlock.h"

namespace engine {

/// A text in the world. Style and box count in logical pixels, like those of the interface.
class TextMesh : public Drawable {
    FIELDS(TextMesh, Drawable, text, style, box)
public:
    std::string text;
    TextStyle style;
    Vec2 box{0};  ///< around the object's place; 0 is as large as the text

    /// What the letters take, in units.
    Vec2 Size();
    void Draw(DrawList& list) override;

private:
    TextBlock& Block();
    TextBlock block;
};

}  // namespace engine
