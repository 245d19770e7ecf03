#include "game/Match3Core/runtime/Veil.h"

#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

using engine::Ref;

Hidden::operator bool() const { return forGood_ || (veils_ && UpdateManager::Instance().StepNumber() > since_); }

Veil::Veil(const Ref<Element>& piece) : piece_(piece) {
    if (piece_ && !piece_->hidden.veils_++) piece_->hidden.since_ = UpdateManager::Instance().StepNumber();
}

Veil::~Veil() {
    if (piece_) --piece_->hidden.veils_;
}

namespace {
/// Its blast keeps it where it is, or it is about to go.
bool IsTaken(const Element& piece) {
    const bool isHeld = piece.moving() && piece.isDroped;
    const bool isBusy = piece.board->movingCount.Count() || Match3Logic::Instance()->BlockCount.Count();
    return piece.removed || isHeld || (piece.exploded && isBusy);
}

engine::Routine WaitForHit(Ref<Element> piece) {
    constexpr int onItsWay = 5;  // steps that a hit needs to arrive
    const Veil veil(piece);
    for (int free = 0; piece && free < onItsWay; free = piece && IsTaken(*piece) ? 0 : free + 1)
        co_await engine::NextFrame();
    if (piece) piece->exploded = false;  // a cover took its hit: it can go off again
}
}  // namespace

void HideUntilHit(const Ref<Element>& piece) {
    if (piece) UpdateManager::Instance().Start(WaitForHit(piece));
}

}  // namespace Match3Core
