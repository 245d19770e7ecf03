#pragma once
#include <map>
#include <optional>

#include "engine/render/TextBlock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"

namespace engine {

/// The text styles of all layouts by name, from "config/TextStyles.json".
struct TextStyles : Asset {
    FIELDS(TextStyles, Record, styles)
    std::map<std::string, TextStyle> styles;

    /// An unknown name is reported once and reads as "Body".
    static const TextStyle& Find(const std::string& name);
};

/// A text on a canvas, in one of the styles that all layouts share. What is given beside the style goes before it.
class Label : public Graphic, public Arranged {
    FIELDS(Label, Graphic, text, key, style, fontSize, minSize, align, place, wrap, outlineColor, fit, translated_)
public:
    Label();

    std::string text;
    std::string key;  // names the text in the game's languages; what no language knows is shown as it stands
    std::string style = "Body";
    // `color` is the style's unless it was given
    float fontSize = 0;  // 0: the style's
    float minSize = -1;  // how far it may shrink to fit its rectangle; below 0: the style's
    std::optional<TextAlign> align;
    std::optional<TextPlace> place;
    std::optional<bool> wrap;
    std::optional<Color> outlineColor;
    std::optional<Color> offOutline;  // in place of it, on a button that is off; that button's to set
    Fit fit = Fit::None;              // the rectangle follows the text, as far as the layout group around it has room

    /// Translates keys. Set by the game's languages, for this run.
    static std::function<std::string(const std::string& key)>& Translator();
    /// Shows all keys in the language that is now chosen.
    static void TranslateAll();
    void SetKey(const std::string& key);

    void Awake() override;
    void Draw(DrawList& list, const DrawStyle& style) override;
    bool Arrange() override;
    Vec2 ContentSize() override { return Laid().Size(); }
    int Lines() { return Laid().Lines(); }

private:
    TextBlock& Laid();
    float Room() const;  // for a width that follows the text
    void Style();

    TextBlock block_;
    const TextStyle* named_ = nullptr;
    TextStyle look_;
    std::string lookName_;
    std::string translated_;  // what the key became, in copies too: other words are not for TranslateAll to change
    float room_ = 0;
};

}  // namespace engine
