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

/// It swings back, strikes, and is gone: the hammer turns, the saw and the spring run along their line, the dice
/// tumble.
void BoardEffects::ShowTool(engine::Object& board, Vec2 boardSize, PowerupType tool, Vec2 place, float timeOfHit) {
    const Ref<engine::Object> object =
        engine::MakeFromLayout("effects/tools/" + std::string(engine::NameOf(tool)), &board);
    object->SetLocalPosition(Vec3(place, 0));
    object->SetLocalScale(0);
    const Vec3 way = tool == PowerupType::Serrated ? Vec3(boardSize.x + 1, 0, 0)
                     : tool == PowerupType::Spring ? Vec3(0, boardSize.y + 1, 0)
                                                   : Vec3(0);
    const float turn = tool == PowerupType::Hammer ? 50.f : tool == PowerupType::Dice ? -360.f : 0.f;
    auto show = Tween::Sequence();
    show.Append(Tween::Scale(object, 1).Over(timeOfHit * 0.4f).Ease(engine::Ease::OutBack));
    show.Append(Tween::Rotate(object, turn).Over(timeOfHit * 0.4f).Ease(engine::Ease::InOutSine));
    show.Append(Tween::Rotate(object, tool == PowerupType::Hammer ? -25.f : turn)
                    .Over(timeOfHit * 0.2f)
                    .Ease(engine::Ease::InQuad));
    show.Append(Tween::MoveLocal(object, Vec3(place, 0) + way).Over(0.35f).Ease(engine::Ease::InQuad));
    show.Append(Tween::Scale(object, 0).Over(0.15f));
    show.Call([object] { engine::Destroy(object); });
}

}  // namespace QzMatch3
