#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::NextFrame;
using engine::Routine;
using engine::Single;

namespace {
constexpr float stillness = 0.4f;  // ends a turn
constexpr float patience = 10;     // with a hold that nobody lets go
constexpr float hintAfter = 4;
constexpr float losesAfter = 1.5f;
}  // namespace

void Match3Logic::SomethingChanged() {
    if (!Instance()) return;  // the level is being torn down
    Match3Logic& logic = *Instance();
    logic.still_ = logic.hintWait_ = 0;
    logic.turnOpen_ = true;
    logic.StopTip();
    if (logic.isUserCanPlay) Single<MessageDispatcher>()->PlayerCanPlay(false);
}

void Match3Logic::TurnStep() {
    for (auto& board : boardArray) board->falls.Step(UpdateManager::step);
    still_ += UpdateManager::step;
    Holds& moving = currentBoard->movingCount;
    if (turnOpen_ && still_ > stillness && !moving.Count() && !BlockCount.Count()) {
        if (!std::exchange(fishMoved_, true) && StartFindFish(*currentBoard)) return;
        if (isMoveCountReduce && !beltsMoved_ && !currentBoard->transporterCellDic.empty()) {
            beltsMoved_ = true;
            return StartTransporter(*currentBoard);
        }
        if (Tidy()) return;
        EndTurn();
    } else if (still_ > patience && (moving.Count() || BlockCount.Count())) {
        engine::Log::Error("The turn went on without these: {} {}", moving.Names(), BlockCount.Names());
        moving.ReleaseAll();
        BlockCount.ReleaseAll();
    }
    if (isUserCanPlay && !isGuiding && !isFinish && !hintShown_ && (hintWait_ += UpdateManager::step) > hintAfter) {
        hintShown_ = true;
        hintDue(*currentBoard);
    }
}

/// What could fall falls, and what stands in a match goes: an obstacle may have left either behind.
bool Match3Logic::Tidy() {
    bool found = false;
    for (Cell& cell : currentBoard->Cells()) {
        if (!cell.isShown) continue;
        if (!cell.element)
            DropAndMoveTool::CheckUpDrop(*currentBoard, cell);
        else if (cell.element->isDroped)
            found |= DropAndMoveTool::CheckDrop(*currentBoard, cell);
    }
    found |= !currentBoard->falls.Empty();
    if (!found)
        currentBoard->EachInArea([&](Cell& cell) {
            if (cell.element && cell.element->IsStandard())
                found |= RemoveMatchTool::RemoveMatch(*currentBoard, cell.element) != ElementType::None;
        });
    return found;
}

// --- its end ---

void Match3Logic::EndTurn() {
    turnOpen_ = false;
    if (isFinish) return;
    const bool destroyed = std::exchange(isDestroyAnyThing, false);
    canDropJewel = true;
    isMoveCountReduce = beltsMoved_ = fishMoved_ = false;
    const bool spreads = destroyed && (currentWhiteCloudNum || currentBlackCloudNum || currentJuiceNum);
    if (destroyed) Spread();

    const DemoConfig& tuning = *Single<PlayGameData>()->gameConfig;
    int praise = 0;
    for (auto [removed, matches] : {std::pair{tuning.awesomeRemoveNum, tuning.awesomeComborNum},
                                    {tuning.amazingRemoveNum, tuning.amazingComborNum},
                                    {tuning.terrificRemoveNum, tuning.terrificComborNum},
                                    {tuning.magnificentRemoveNum, tuning.magnificentComborNum}})
        praise += RemoveNum >= removed || matchNum >= matches;
    if (praise) praised(praise);
    RemoveNum = matchNum = normalMatches_ = 0;
    isDestroyWhiteCloud = isDestroyBlackCloud = isDestroyJuice = false;
    updates.Start(HandBack(spreads && !praise ? 0.3f : 0));
}

/// Clouds, juice and whatever else acts once a turn.
void Match3Logic::Spread() {
    Board& board = *currentBoard;
    ProcessTool::GetCloudCount(board);
    if (currentBlackCloudNum && !isDestroyBlackCloud) {
        const std::vector<Cell*> targets = ProcessTool::GetBlackCloudTarget(board);
        for (size_t i = 0; i < std::min<size_t>(2, targets.size()); ++i) {
            Cell& cell = *targets[i];
            const int color = cell.GetColor();
            if (color == ElementType::Cloud_2) continue;
            PlaySound("cloud_spread");
            if (color == ElementType::Cloud_0 || color == ElementType::Cloud_1)
                cell.element->Upgrade();
            else
                cell.InsertStandardElement(ElementType::Cloud_1);
        }
    } else if (currentWhiteCloudNum && !isDestroyWhiteCloud) {
        if (Cell* cell = ProcessTool::GetWhiteCloudTarget(board)) {
            if (cell->GetColor() == ElementType::Cloud_0) {
                cell->element->Upgrade();
            } else {
                PlaySound("cloud_spread");
                cell->InsertStandardElement(ElementType::Cloud_0);
            }
        }
    }
    if (currentJuiceNum && !isDestroyJuice)
        if (Cell* cell = ProcessTool::GetJuiceTarget(board)) cell->InsertBottomElement(ElementType::Juice);
    for (Cell* cell : ProcessTool::GetTreasures(board)) {  // an open chest stays open for a turn
        if (cell->element->isCanClose)
            cell->element->Upgrade();
        else
            cell->element->isCanClose = true;
    }
    std::erase_if(roundEnds_, [](const auto& hook) { return !hook; });
    for (const auto& hook : std::vector(roundEnds_))
        if (hook) hook->RoundEnd();
}

Routine Match3Logic::HandBack(float delay) {
    if (delay > 0) co_await Wait(delay);
    auto& messages = *Single<MessageDispatcher>();
    Board& board = *currentBoard;
    const bool moreMaps = currMap + 1 < int(boardArray.size()) && !isMapMoving;
    const bool moreAreas = board.currArea + 1 < int(board.data.areaList.size()) && !isAreaMoving;
    if ((moreMaps || moreAreas) && TargetTool::targetIsZero(board)) {
        if (moreAreas)
            messages.MoveArea({&board, board.currArea + 1});
        else
            messages.MoveMap({&board, currMap + 1});
        co_return;
    }
    if (!HaveMove(board)) co_return RefreshElement(board);
    for (Cell& cell : board.Cells()) cell.ResetStep();
    if (!turnOpen_) messages.PlayerCanPlay(true);
}

// --- moves ---

void Match3Logic::SetTotleMoveCount(int moves) {
    totleMoveCount_ = moves;
    movesLeftChanged(MovesLeft());
    if (moves < levelData.move)
        isDestroyAnyThing = true;  // what grows grows
    else if (!isFinish && !std::exchange(losing_, true))
        updates.Start(CheckLost());
}

/// The last move may still win while anything is under way.
Routine Match3Logic::CheckLost() {
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    for (float quiet = 0; quiet < losesAfter; quiet += UpdateManager::step) {
        co_await NextFrame();
        if (currentBoard->movingCount.Count() || BlockCount.Count()) quiet = 0;
    }
    losing_ = false;
    if (isFinish || totleMoveCount_ < levelData.move) co_return;
    ++continueNum;
    movesUsedUp();
}

void Match3Logic::AddMoves(int moves) {
    levelData.move += moves;
    movesLeftChanged(MovesLeft());
    Single<MessageDispatcher>()->PlayerCanPlay(true);
}

void Match3Logic::EnableOrDeEnablePlayerControll(bool enable) {
    if (enable && (isFinish || totleMoveCount_ >= levelData.move)) return;
    isUserCanPlay = enable;
    hintWait_ = 0;
    StopTip();
}

void Match3Logic::StopTip() {
    if (std::exchange(hintShown_, false)) hintOver(*currentBoard);
}

void Match3Logic::LogAutoMatch(bool byCombo) {
    DebugUtils::LogWarning(DebugType::Other,
                           byCombo ? "AutoMatchTimes (BombCombo): {0} TotalMoveCount: {1} DataMove: {2}"
                                   : "AutoMatchTimes: {0} TotalMoveCount: {1} DataMove: {2}",
                           ++autoMatchTimes, totleMoveCount_, levelData.move);
}

// --- walkers ---

bool Match3Logic::StartFindFish(Board& board) {
    bool walks = false;
    for (const auto& fish : board.FishCellDic) {
        if (!fish || fish->FindFishCount <= 0) continue;
        fish->behaviour->Walk();
        walks = true;
    }
    return walks;
}

}  // namespace Match3Core
