#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

/// A picture on a cell of the editor: a piece, or a marker.
class EditorElement : public engine::Component {
    FIELDS(EditorElement, engine::Component, img, words)

public:
    static constexpr float cellSize = 128;  // of the board's art, and of the editor's grid before it is fitted

    engine::Ref<engine::Image> img;
    engine::Ref<engine::Label> words;  // in place of a picture
    int row = 0, col = 0;
    int color = -1;
    ElementType type = ElementType::None;

    /// Shows a piece; a large one hangs at this cell.
    void CreateStandard(int code);
    void Show(const engine::Ref<engine::Sprite>& picture, float scale = 1, float angle = 0);
    void Write(std::string text);
    void Recede(engine::Vec2 corner);  // what it says becomes small, and leaves the middle to the piece
};

/// Makes them, each in its layer.
class EditorElementGenerator : public engine::Component {
    FIELDS(EditorElementGenerator, engine::Component, picture, layers)

public:
    static engine::Ref<EditorElementGenerator> Instance();

    engine::Ref<EditorElement> picture;  // the template
    /// Back to front: base, last, bottom, middle, top, first, markers.
    std::vector<engine::Ref<engine::Object>> layers;

    engine::Ref<EditorElement> Create(std::string name, int layer, int row, int col);
    void Clear();

    void Awake() override;
};

}  // namespace Match3Core
