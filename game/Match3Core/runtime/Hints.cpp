#include "engine/core/Application.h"
#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Answers whether the automatic player has moved.
bool Match3Logic::AutoMatch() {
    const TestConfig& test = *engine::Single<TestConfig>();
    if (!aiPlayer || !test.isAutoMatch || !MovesLeft()) return false;
    const bool byCombo =
        test.testStrategy == AutoTestStrategy::BombCombo && test.combineBombs && test.combineBombs(*currentBoard);
    if (!byCombo && !aiPlayer->FindBestMove(*currentBoard)) return false;
    DebugUtils::LogWarning(DebugType::Other,
                           byCombo ? "AutoMatchTimes (BombCombo): {0} TotalMoveCount: {1} DataMove: {2}"
                                   : "AutoMatchTimes: {0} TotalMoveCount: {1} DataMove: {2}",
                           ++autoMatchTimes, totleMoveCount_, levelData.move);
    Bomb = nullptr;
    SetTotleMoveCount(1);  // it never runs out of moves
    return true;
}

/// A step of a quiet spell in which the player may act. Each one is searched once.
void Match3Logic::HintStep() {
    if (!potentialMatchSelector || EffectTipTarget) return;
    currentTipWaitCD += UpdateManager::step;
    if (currentTipWaitCD >= maxRefreshTime && !std::exchange(isTiping, true)) {
        Bomb = nullptr;
        if (RemoveCheckInfo move = potentialMatchSelector->GetTargetMatchList(*currentBoard))
            tipTarget = std::make_unique<RemoveCheckInfo>(std::move(move));
    }
    if (currentTipWaitCD > maxRefreshTime + maxWaitTime) TipShow();
}

void Match3Logic::TipShow() {
    if (!tipTarget) return;
    EffectTipTarget = std::move(tipTarget);
    EffectTipTarget->Tip();
    const auto isGone = [](const auto& piece) { return !piece; };
    if (std::ranges::none_of(EffectTipTarget->list, isGone) && std::ranges::none_of(EffectTipTarget->otherList, isGone))
        return;
    StopTip();
    isTiping = false;  // the search begins anew
    currentTipWaitCD = maxRefreshTime;
}

void Match3Logic::StopTip() {
    tipTarget = nullptr;
    if (std::exchange(EffectTipTarget, nullptr)) RemoveCheckInfo::StopTip();
}

void Match3Logic::SetTipTarget(const RemoveCheckInfo& info) {
    if (info.list.size() < 2 || info.otherList.empty()) return;
    const auto rank = [](const RemoveCheckInfo& move) { return std::pair(int(move.type), move.totalWeight); };
    if (!tipTarget || rank(info) > rank(*tipTarget)) tipTarget = std::make_unique<RemoveCheckInfo>(info);
}

}  // namespace Match3Core
