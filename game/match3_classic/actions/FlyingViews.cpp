/*
 * Moves a flying piece together with the powerup it may carry, and fades the piece out when its
 * flight is over. load stays empty when nothing is carried, so the methods test it first.
 */
#include "game/match3_classic/actions/FlyingViews.h"

#include "game/match3_classic/game/PieceFactories.h"
namespace QzMatch3 {

using engine::Ref;
using engine::Vec2;

namespace {
constexpr float kLoadScale = 0.75f, kLoadBelow = 0.55f;

class FadeAway : public BoardAction {
public:
    FadeAway(Ref<FlyingPiece> piece, float duration) : piece(std::move(piece)), duration(duration) {}

private:
    Routine Play() override {
        co_await Over(duration, [&](float part) { piece->transform.SetAlpha(1 - part); });
        piece->RemoveFromGame();
    }
    Ref<FlyingPiece> piece;
    float duration;
};
}  // namespace

void FlyingPowerupBehaviour::SetPosition(Vec2 position) const {
    // A place that is not a number is dropped, and the piece stays where it was.
    if (std::isnan(position.x) || std::isnan(position.y)) return;
    body->transform.localPosition = position;
    // At a body scale of 2 the load hangs 0.55 * 2 = 1.1 below.
    if (load) load->transform.localPosition = position - Vec2(0, kLoadBelow * body->transform.localScale.y);
}

void FlyingPowerupBehaviour::RemoveFromGameAfter(float duration) const {
    // The load goes at once; the body is removed by FadeAway when the fade has ended.
    if (load) load->RemoveFromGame();
    body->hasBody = false;
    game.board->nonChangeStateActionMenager.Add<FadeAway>(body, duration);
}

SeekingMissileBehaviour::SeekingMissileBehaviour(Match3Game& game, Vec2 place, ChipType carried)
    : FlyingPowerupBehaviour(game, game.show.Fly(PieceType::SeekingMissile, place, ChipType::SeekingMissle)) {
    if (!IsPowerup(carried)) return;
    load = PieceFactories::CreatePieceTypeBehaviour(game, carried, place);
    load->transform.localScale = Vec2(kLoadScale);
}

}  // namespace QzMatch3
