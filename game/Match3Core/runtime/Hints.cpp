#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// A step of a quiet spell in which the player may act.
void Match3Logic::HintStep() {
    if (!potentialMatchSelector || hintShown_) return;
    currentTipWaitCD += UpdateManager::step;
    if (currentTipWaitCD >= maxRefreshTime && !std::exchange(isTiping, true))
        if (RemoveCheckInfo move = potentialMatchSelector->GetTargetMatchList(*currentBoard))
            tipTarget = std::make_unique<RemoveCheckInfo>(std::move(move));
    if (currentTipWaitCD > maxRefreshTime + maxWaitTime) TipShow();
}

void Match3Logic::TipShow() {
    if (!tipTarget) return;
    tipTarget->Tip();
    hintShown_ = std::ranges::all_of(tipTarget->list, [](const auto& piece) { return bool(piece); });
    if (!hintShown_) StopTip();  // a piece is gone: the search begins anew
}

void Match3Logic::StopTip() {
    currentTipWaitCD = 0;
    isTiping = false;
    tipTarget = nullptr;
    if (std::exchange(hintShown_, false)) RemoveCheckInfo::StopTip();
}

void Match3Logic::SetTipTarget(const RemoveCheckInfo& info) {
    if (info.list.size() < 2 || info.otherList.empty()) return;
    const auto rank = [](const RemoveCheckInfo& move) { return std::pair(int(move.type), move.totalWeight); };
    if (!tipTarget || rank(info) > rank(*tipTarget)) tipTarget = std::make_unique<RemoveCheckInfo>(info);
}

}  // namespace Match3Core
