#include "game/Match3Core/runtime/Match3Logic.h"

#include "engine/core/Application.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Routine;
using engine::Single;

namespace {
engine::PerRun<Match3Logic*> current;
}  // namespace

Match3Logic* Match3Logic::Instance() { return *current; }

Match3Logic::Match3Logic(LevelData level) : levelData(std::move(level)), BlockCount(&SomethingChanged) {
    *current = this;
    BeeLevel = Single<GameConfig>()->BeeLevel;
    auto& shared = *Single<GlobalVariables>();
    ++shared.ChallenageNum;
    shared.FlyingGoldCoinCount = 0;
    shared.probabilityList = levelData.probabilityList;
    if (shared.GameEndProbabilityList.empty()) shared.GameEndProbabilityList = PlayGameData::ProbabilityList;
    AdjustHard();  // by what the last try left open
    TargetTool::Reset(levelData);

    auto& messages = *Single<MessageDispatcher>();
    messages.PlayerCanPlay.Add(this, [this](bool can) { EnableOrDeEnablePlayerControll(can); });
    messages.MoveArea.Add(this, [this](MoveAreaInfo to) { MoveArea(to); });
    messages.MoveMap.Add(this, [this](MoveAreaInfo to) { MoveMap(to); });
    messages.RemoveOneJewel.Add(this, [this](Board& board) { TryToMoveCamera(board); });
    messages.JewelArrivalNextArea.Add(this, [this](Board& board) { TryToMoveCamera(board); });
    updates.turn = [this] { TurnStep(); };

    for (size_t i = 0; i < levelData.boardData.size(); ++i) {
        boardArray.push_back(std::make_unique<Board>(levelData.boardData[i], int(i)));
        boardArray.back()->Create();
    }
    currentBoard = boardArray.front().get();
}

Match3Logic::~Match3Logic() {
    updates.ClearLoopData();
    boardArray.clear();
    if (*current == this) *current = nullptr;
}

// --- the start ---

void Match3Logic::Begin() { updates.Start(Open()); }

Routine Match3Logic::Open() {
    Hold hold(BlockCount, "opening");  // nobody plays before it is over
    co_await Wait(1);
    const int maps = int(boardArray.size()), areas = int(currentBoard->AreaPosDic.size());
    if (maps > 1) {
        for (float time = 0; time < 2; time += UpdateManager::step) {  // from the last map to the first
            mapPlace = float(maps - 1) * (1 - engine::Evaluate(engine::Ease::InOutQuad, time / 2));
            co_await engine::NextFrame();
        }
        mapPlace = 0;
    } else if (areas > 1) {
        const float length = float(2 * areas - 2);
        for (float time = 0; time < length; time += UpdateManager::step) {
            still_ = 0;  // a long way is no hold that somebody forgot
            const float at = float(areas - 1) * (1 - engine::Evaluate(engine::Ease::InOutQuad, time / length));
            const int area = std::min(int(at), areas - 2);
            currentBoard->place =
                glm::mix(currentBoard->AreaPosDic[area], currentBoard->AreaPosDic[area + 1], at - float(area));
            co_await engine::NextFrame();
        }
        currentBoard->place = currentBoard->AreaPosDic[0];
    }
    co_await Wait(1);
    Single<MessageDispatcher>()->GameStart();

    auto& choices = *Single<GameConfig>();
    std::vector<Combo> pieces = Single<PlayGameData>()->GetComboReward(Single<GlobalVariables>()->ComboNum());
    if (choices.CreateOneAreaBoom) pieces.push_back({ElementType::AreaBomb, 1});
    if (choices.CreateOneColorBoom) pieces.push_back({ElementType::ColorBomb, 1});
    if (choices.CreateRandomRocketBoom) pieces.push_back({ElementType::VerticalBomb, 1});
    choices.ClearStartChoices();
    for (const Combo& combo : pieces)
        for (int i = 0; i < combo.num; ++i) currentBoard->RandomOneCellToCreateCustomElement(ElementType(combo.type));
    if (BeeLevel > 1) PlaySound("booster3_double_bee");
    if (BeeLevel > 1 || !pieces.empty()) co_await Wait(BeeLevel > 1 ? 3 : 1);
    hold.Release();
    turnOpen_ = currentBoard->movingCount.Count() || BlockCount.Count();  // the opening itself is no turn
    StartLogic();
}

void Match3Logic::StartLogic() { Single<MessageDispatcher>()->PlayerCanPlay(true); }

// --- colours ---

const std::vector<int>& Match3Logic::GetProbabilityList() const {
    const auto& shared = *Single<GlobalVariables>();
    return isFinish ? shared.GameEndProbabilityList : shared.probabilityList;
}

void Match3Logic::CountNormalMatch() {
    if (updates.Now() - lastTone_ < 0.1) return;
    lastTone_ = updates.Now();
    static constexpr const char* tones[] = {"car/remove-tonal-1", "car/remove-tonal-2", "car/remove-tonal-3",
                                            "car/remove-tonal-4"};
    PlaySound(tones[normalMatches_++ % 4]);
}

/// Levels that were lost a few times get more of the colours that they ask for.
void Match3Logic::AdjustHard() {
    constexpr int raisedAtLeast = 2;
    constexpr int firstTry[3][3] = {{1, 2, 3}, {2, 4, 6}, {3, 6, 9}};  // by the level's number and how hard it is
    const int level = levelData.level, tries = Single<GlobalVariables>()->ChallenageNum;
    if (level > 100) return;
    const int first = firstTry[level < 21 ? 0 : level < 41 ? 1 : 2][std::clamp(levelData.hard, 0, 2)];
    if (tries < first || tries > first + 3) return;

    std::vector<int>& weights = Single<GlobalVariables>()->probabilityList;
    std::vector<size_t> others;
    int raised = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
        if (!TargetTool::isCollectFinish(int(i) + 1)) {
            ++weights[i];
            ++raised;
        } else if (weights[i] > 0)
            others.push_back(i);
    }
    engine::Random::Play().Shuffle(others);
    std::stable_sort(others.begin(), others.end(), [&](size_t a, size_t b) { return weights[a] > weights[b]; });
    for (size_t i = 0; i < others.size() && raised < raisedAtLeast; ++i, ++raised) ++weights[others[i]];
}

}  // namespace Match3Core
