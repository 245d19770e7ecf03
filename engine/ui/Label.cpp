#include "engine/ui/Label.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/Graphics.h"

namespace engine {

REGISTER(Label)

namespace {
constexpr float unset = -1;  // the red of a colour that nobody gave
PerRun<std::function<std::string(const std::string&)>> translator;
}  // namespace

const TextStyle& TextStyles::Find(const std::string& name) {
    static const TextStyle plain;
    const Ref<TextStyles> all = Assets::Get<TextStyles>("TextStyles");
    if (!all) return plain;
    if (auto found = all->styles.find(name); found != all->styles.end()) return found->second;
    Log::Error("There is no text style \"{}\".", name);
    return all->styles[name] = all->styles["Body"];
}

Label::Label() {
    color.r = unset;
    touchable = false;
}

std::function<std::string(const std::string&)>& Label::Translator() { return *translator; }

void Label::TranslateAll() {
    for (const Ref<Label>& label : FindAll<Label>(true))
        if (!label->key.empty() && label->text == label->translated_) label->SetKey(label->key);
}

void Label::SetKey(const std::string& name) {
    key = name;
    text = translated_ = Translator() ? Translator()(key) : key;
}

void Label::Awake() {
    if (text.empty() && !key.empty()) SetKey(key);
    Style();
}

/// Follows the named style and what was given beside it.
void Label::Style() {
    if (lookName_ != style) {
        const bool follows = color.r == unset || (!lookName_.empty() && color.WithAlpha(1) == look_.color);
        const TextStyle& named = TextStyles::Find(style);
        look_ = named;
        look_.color = named.color.WithAlpha(1);
        if (follows) color = look_.color.WithAlpha(color.a);
        lookName_ = style;
        named_ = &named;
    }
    look_.color = color.WithAlpha(1);
    look_.size = fontSize > 0 ? fontSize : named_->size;
    look_.minSize = minSize >= 0 ? minSize : named_->minSize;
    look_.align = align.value_or(named_->align);
    look_.place = place.value_or(named_->place);
    look_.wrap = wrap.value_or(named_->wrap);
    look_.outlineColor = offOutline ? *offOutline : outlineColor.value_or(named_->outlineColor);
}

/// Laid out in its rectangle; what follows the text sets it no bounds.
TextBlock& Label::Laid() {
    Style();
    const Vec2 size = Size();
    room_ = FitsWidth(fit) ? Room() : 0;
    block_.Set(Graphics::Current().fonts, text, look_, {FitsWidth(fit) ? room_ : size.x, FitsHeight(fit) ? 0 : size.y});
    return block_;
}

bool Label::Arrange() {
    if (fit == Fit::None) return false;
    const Vec2 size = Size(), content = ContentSize(),
               wanted(FitsWidth(fit) ? content.x : size.x, FitsHeight(fit) ? content.y : size.y);
    if (glm::distance(size, wanted) < 0.01f) return false;
    GetObject().SetSize(wanted);
    return true;
}

float Label::Room() const {
    const Ref<LayoutGroup> group = GetObject().Parent() ? GetObject().Parent()->Get<LayoutGroup>() : nullptr;
    return group ? group->RoomFor(GetObject()) : 0;
}

void Label::Draw(DrawList& list, const DrawStyle& given) {
    if (text.empty()) return;
    TextBlock& block = Laid();
    DrawStyle style = given;
    style.tint.a *= color.a;  // the letters have their colour already; their edge keeps its own
    Rect rect = LocalRect();
    if (room_ > 0)  // the text stands in all the room there was
        rect.position.x -= (room_ - rect.size.x) * (look_.align == TextAlign::Left     ? 0
                                                    : look_.align == TextAlign::Center ? 0.5f
                                                                                       : 1);
    list.Add(block, glm::translate(GetObject().World(), Vec3(rect.position, 0)), style);
}

}  // namespace engine
