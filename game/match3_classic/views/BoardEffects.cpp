#include "game/match3_classic/views/BoardEffects.h"

#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/render/TextMesh.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

void BoardEffects::ShowPoints(engine::Object& board, Vec2 place, int count, ItemColor color, int sortingOrder) {
    static constexpr std::pair<ItemColor, engine::Color> colors[] = {
        {ItemColor::Red, {1, 0.72f, 0.64f, 1}},    {ItemColor::Green, {0.82f, 1, 0.6f, 1}},
        {ItemColor::Blue, {0.72f, 0.84f, 1, 1}},   {ItemColor::Yellow, {1, 0.95f, 0.55f, 1}},
        {ItemColor::Purple, {0.92f, 0.78f, 1, 1}}, {ItemColor::Orange, {1, 0.8f, 0.9f, 1}},
        {ItemColor::Turqoise, {0.78f, 1, 1, 1}}};
    const Ref<engine::Object> object = engine::NewObject("points", &board);
    object->SetLocalPosition(Vec3(place, 0));
    const auto text = object->Add<engine::TextMesh>();
    text->text = std::to_string(count);
    text->style.size = 42;
    text->style.outline = 0.11f;
    text->style.outlineColor = {0.2f, 0.1f, 0.2f, 1};
    for (const auto& [item, own] : colors)
        if (item == color) text->style.color = own;
    text->sortingOrder = sortingOrder;
    object->SetLocalScale(0);
    Tween::Sequence()
        .Append(Tween::Scale(object, 0.9f).Over(0.2f).Ease(engine::Ease::OutBack))
        .Append(Tween::MoveLocal(object, Vec3(place + Vec2(0, 0.6f), 0)).Over(0.6f))
        .Join(Tween::Fade(text, 0).Over(0.6f).Ease(engine::Ease::InQuad))
        .Call([object] { engine::Destroy(object); });
}

}  // namespace QzMatch3
