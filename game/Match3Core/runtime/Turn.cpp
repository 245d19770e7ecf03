#include "engine/core/Log.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Routine;

namespace {
constexpr float stillness = 0.4f;  // ends a turn
constexpr float patience = 10;     // with a hold that nobody lets go
constexpr float losesAfter = 1.5f;
}  // namespace

void Match3Logic::SomethingChanged() {
    if (!Instance()) return;  // the level is being torn down
    Match3Logic& logic = *Instance();
    logic.StepFinish = logic.currentClickCD = 0;
    logic.turnOpen_ = true;
    logic.early_ = nullptr;
    if (logic.isUserCanPlay) MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, false);
}

void Match3Logic::TurnStep() {
    for (auto& board : boardArray) board->falls.Step(UpdateManager::step);
    StepFinish += UpdateManager::step;
    currentClickCD += UpdateManager::step;
    Holds& moving = currentBoard->movingCount;
    const bool isHeld = moving.Count() || BlockCount.Count();
    if (turnOpen_ && StepFinish > stillness && !isHeld) {
        if (StartMovers(*currentBoard) || Tidy()) return;
        PlayerControlFinish();
    } else if (StepFinish > patience && isHeld && !opening_) {
        DebugUtils::LogError(DebugType::Battle, "触发卡死，movingCount没有长时间没有归零");
        engine::Log::Info("The board waited for: {} {}", moving.Names(), BlockCount.Names());
        moving.ReleaseAll();
        BlockCount.ReleaseAll();
    }
    if (!isUserCanPlay || isFinish) return;
    if (dropType_ == DropType::Shuffle) return UseShuffle();  // it was chosen while the board was busy
    if (isGuiding || (!turnOpen_ && !DebugCheckStuckMatches())) return;
    if (!AutoMatch()) HintStep();
}

/// What could fall falls, and what stands in a match goes: an obstacle may have left either behind.
bool Match3Logic::Tidy() {
    Board& board = *currentBoard;
    for (Cell& cell : board.Cells())
        if (cell.isShown && !cell.element) DropAndMoveTool::CheckUpDrop(board, cell);
    if (MatchTool::RefreshBoardElementDrop(board) || !board.falls.Empty()) return true;
    bool found = false;
    board.EachInArea([&](Cell& cell) {
        if (cell.element && cell.element->IsStandard())
            found |= RemoveMatchTool::RemoveMatch(board, cell.element) != ElementType::None;
    });
    return found;
}

bool Match3Logic::DebugCheckStuckMatches() {
    bool isClean = true;
    currentBoard->EachInArea([&](Cell& cell) {
        if (!isClean || !cell.element || !cell.element->IsStandard()) return;
        const ElementType match = RemoveMatchTool::RemoveMatch(*currentBoard, cell.element);
        isClean = match == ElementType::None;
        if (!isClean)
            engine::Log::Error("[Match3Debug] 检测到未触发的三消组合，元素坐标: ({0},{1}) 类型: {2}", cell.row,
                               cell.col, engine::NameOf(match));
    });
    return isClean;
}

// --- its end ---

void Match3Logic::PlayerControlFinish() {
    turnOpen_ = false;
    if (isFinish) return;
    const bool destroyed = std::exchange(isDestroyAnyThing, false);
    canDropJewel = IsReadyToTrasport = IsReadyToFindFish = true;
    isMoveCountReduce = false;
    const bool spreads = destroyed && Spread();

    const DemoConfig& tuning = Tuning();
    bool praise = false;  // what follows a great turn comes at once
    for (auto [removed, matches] : {std::pair{tuning.awesomeRemoveNum, tuning.awesomeComborNum},
                                    {tuning.amazingRemoveNum, tuning.amazingComborNum},
                                    {tuning.terrificRemoveNum, tuning.terrificComborNum},
                                    {tuning.magnificentRemoveNum, tuning.magnificentComborNum}})
        praise |= RemoveNum >= removed || matchNum >= matches;
    RemoveNum = matchNum = 0;
    SetNormalMatchNum(0);
    isDestroyWhiteCloud = isDestroyBlackCloud = isDestroyJuice = false;
    updates.Start(HandBack(spreads && !praise ? 0.3f : 0));
}

/// One colour of clouds a turn, the black ones first; none of which one was destroyed.
bool Match3Logic::SpreadClouds(Board& board) {
    ProcessTool::GetCloudCount(board);
    if (currentBlackCloudNum && !isDestroyBlackCloud) {
        const std::vector<Cell*> targets = ProcessTool::GetBlackCloudTarget(board);
        for (size_t i = 0; i < std::min<size_t>(2, targets.size()); ++i) {
            Cell& cell = *targets[i];
            if (cell.HaveColor(ElementType::Cloud_2)) continue;
            PlaySound("cloud_spread");
            if (cell.HaveColor(ElementType::Cloud_0, ElementType::Cloud_1))
                cell.element->Upgrade();
            else
                cell.InsertStandardElement(ElementType::Cloud_1);
        }
        return true;
    }
    if (!currentWhiteCloudNum || isDestroyWhiteCloud) return false;
    Cell* cell = ProcessTool::GetWhiteCloudTarget(board);
    if (cell && cell->HaveColor(ElementType::Cloud_0)) {
        cell->element->Upgrade();
    } else if (cell) {
        PlaySound("cloud_spread");
        cell->InsertStandardElement(ElementType::Cloud_0);
    }
    return true;
}

/// Clouds, juice and whatever else acts once a turn; answers whether one of the first two had its way.
bool Match3Logic::Spread() {
    Board& board = *currentBoard;
    bool spread = SpreadClouds(board);
    if (currentJuiceNum && !isDestroyJuice) {
        spread = true;
        if (Cell* cell = ProcessTool::GetJuiceTarget(board)) {
            cell->InsertBottomElement(ElementType::Juice);
            engine::Log::Debug("JuiceCreater: {}", cell->PrintCellRowAndCol());
        }
    }
    for (Cell* cell : ProcessTool::GetTreasures(board)) {  // an open chest stays open for a turn
        if (cell->element->isCanClose)
            cell->element->Upgrade();
        else
            cell->element->isCanClose = true;
    }
    std::erase_if(roundEnds_, [](const auto& hook) { return !hook; });
    for (const auto& hook : std::vector(roundEnds_))
        if (hook) hook->RoundEnd();
    return spread;
}

Routine Match3Logic::HandBack(float delay) {
    if (delay > 0) co_await Wait(delay);
    Board& board = *currentBoard;
    const bool moreMaps = HasNextMap() && !isMapMoving, moreAreas = board.HasNextArea() && !isAreaMoving;
    if ((moreMaps || moreAreas) && TargetTool::targetIsZero(board)) {
        if (moreMaps)
            MessageDispatcher::SendMessage(MessageDispatcherType::MoveMap, {&board, currMap + 1});
        else
            MessageDispatcher::SendMessage(MessageDispatcherType::MoveArea, {&board, board.currArea + 1});
        co_return;
    }
    if (turnOpen_) co_return;  // what spread has set more going: that ends like a turn of its own
    if (!IsRefeshElement(board)) GiveBack();
}

/// The opening, a shuffle and a move of the view are no turns, but what they set going is. Answers whether the player
/// may act at once.
bool Match3Logic::EndInterlude(Hold& hold) {
    hold.Release();
    turnOpen_ = Tidy() || currentBoard->movingCount.Count() || BlockCount.Count();
    return !turnOpen_;
}

Hold Match3Logic::Depart(const char* why) {
    departedInTurn_ = turnOpen_;
    return Hold(BlockCount, why);
}

/// The player may act at once, unless the pieces there move, or cannot: no turn has looked at them yet.
void Match3Logic::Arrive(Hold hold) {
    if (departedInTurn_) return;  // that turn still has to end
    if (EndInterlude(hold) && !IsRefeshElement(*currentBoard)) GiveBack();
}

void Match3Logic::GiveBack() {
    engine::Log::Debug("恢复操作");
    for (Cell& cell : currentBoard->Cells()) cell.ResetStep();
    MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, true);
    TakeEarlyPress();
}

// --- moves ---

void Match3Logic::SetTotleMoveCount(int moves) {
    totleMoveCount_ = moves;
    movesLeftChanged(MovesLeft());
    tipTarget = nullptr;  // a hint that was about to show
    if (moves < levelData.move)
        isDestroyAnyThing = true;  // what grows grows
    else if (!isFinish && !std::exchange(losing_, true))
        ProcessTool::GameEndUIDeal(*currentBoard, [this] { Lose(); }, losesAfter);
}

void Match3Logic::Lose() {
    losing_ = false;
    if (isFinish || totleMoveCount_ < levelData.move) return;  // the last move may still have won
    DebugUtils::Log(DebugType::Other, "Game Lose Level {}", levelData.level);
    ++continueNum;
    movesUsedUp();
}

void Match3Logic::AddMoves(int moves) {
    levelData.move += moves;
    movesLeftChanged(MovesLeft());
    MessageDispatcher::SendMessage(MessageDispatcherType::PlayerCanPlay, true);
}

void Match3Logic::EnableOrDeEnablePlayerControll(bool enable) {
    if (enable && (isFinish || totleMoveCount_ >= levelData.move)) return;
    isUserCanPlay = enable;
    enable ? BeginQuietSpell() : Forget();
    StopTip();
}

}  // namespace Match3Core
