#include "game/match3_classic/screen/BoardShade.h"

#include "engine/render/Graphics.h"

namespace QzMatch3 {

REGISTER(BoardShade)

void BoardShade::Show(engine::Ref<Match3Game> game, std::vector<IntVector2> lit) {
    game_ = std::move(game);
    lit_ = std::move(lit);
}

void BoardShade::Draw(engine::DrawList& list) {
    if (!game_ || lit_.empty()) return;
    const engine::Ref<engine::Sprite> sprite = engine::Graphics::Current().sprites.Get("ui/square");
    engine::DrawStyle style = Style(list);
    style.tint = style.tint * engine::Color{0.06f, 0.04f, 0.14f, 0.62f};
    for (const Slot* slot : game_->GetAllPlayingSlots())
        if (std::find(lit_.begin(), lit_.end(), slot->position) == lit_.end())
            list.Add(*sprite, {slot->localPositionOfCenter() - 0.5f, engine::Vec2(1)}, GetObject().World(), style);
}

}  // namespace QzMatch3
