#include "game/Match3Core/ui/LevelScreen.h"

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "engine/render/SpriteRenderer.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/SettleManager.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace Match3Core {

REGISTER(LevelScreen)
REGISTER(BoardTouch)

using engine::Ref;
using engine::Single;

namespace {
engine::PerRun<Ref<LevelScreen>> instance;
constexpr int lastReplayed = 300;
}  // namespace

Ref<LevelScreen> LevelScreen::Instance() { return *instance; }

void LevelScreen::Awake() {
    instance = this;
    Single<AutoTestManager>()->flow = this;
}

void LevelScreen::OnDestroy() {
    if (auto* tests = Single<AutoTestManager>(); tests && tests->flow == this) tests->flow = nullptr;
}

void LevelScreen::Begin() {
    auto level = LevelFile::LoadToPlay(UserDataManager::Instance()->GetProgress());
    if (!level) {  // the log says why; the life comes back
        ended_ = true;
        EnergyManager::instance()->AddLifeIfNotFreeEnergy();
        After(0.5f, [] { Match3Entry::Instance()->GameEnd(); });
        return;
    }
    if (level->hard && ground)
        if (const auto hard = engine::Assets::Get<engine::Sprite>(level->hard > 1 ? "backgrounds/level_super"
                                                                                  : "backgrounds/level_hard"))
            ground->Get<engine::SpriteRenderer>()->sprite = hard;
    view->Play(std::move(*level));
    Match3Logic& logic = Logic();
    logic.levelWon.Add(this, &LevelScreen::RecordWin);
    logic.movesUsedUp.Add(this, &LevelScreen::ShowLosePanel);
    Single<MessageDispatcher>()->GameEnd.Add(this, &LevelScreen::ShowWin);
    logic.updates.stepped.Add(this, [this] {
        if (!playsItself_ || !Logic().isUserCanPlay) return;
        if (Logic().isGuiding) Single<MessageDispatcher>()->PauseGuide();  // it needs no lessons
        player_->FindBestMove(*Logic().currentBoard);
    });
    UIMainGamePanel::Instance()->Attend(logic);
}

// --- won ---

/// The goals are met. From here on the level counts as won, whatever happens during the show.
void LevelScreen::RecordWin() {
    auto& player = *UserDataManager::Instance();
    initCoinsNum = player.GetCoin();
    UserData& record = player.GetService();
    if (record.tutorialProgress == 2) record.tutorialProgress = 3;
    player.IncreaseLevel();
    if (record.level > lastReplayed) Single<GlobalVariables>()->RandomLevelId = -1;
    UIMainGamePanel::Instance()->KeepReward();
    GameModule::Event->FireNow(
        BattlePassGetKeyEventArgs::Create(PlayerInventory::instance()->HasTimedDoubleReward() ? 2 : 1));
}

void LevelScreen::ShowWin() {
    if (std::exchange(ended_, true)) return;
    Match3Logic& logic = Logic();
    if (Single<TestConfig>()->isAutoMatch)
        return Single<AutoTestManager>()->TestGameEnd(logic.levelData.level, true, logic.TotleMoveCount(),
                                                      logic.levelData.move);
    logic.updates.PauseGame();
    UIMainGamePanel::Instance()->SetCanSkipFinish(false);
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    Single<GlobalVariables>()->probabilityList.clear();
    Single<GlobalVariables>()->ChallenageNum = -1;
    engine::Tween::Scale(view, 0).Over(0.35f).Ease(engine::Ease::InBack);
    After(0.35f, [this] {
        view->SetActive(false);
        DialogManagerTemp::Instance()->CloseAllDialogs();
        DialogManagerTemp::Instance()->ShowDialog(DialogType::GameWinDlg);
    });
}

void LevelScreen::OnGameWin() {
    const Match3Logic& logic = Logic();
    SettleManager::Instance()->StartWinSettle({.isWin = true,
                                               .passedLevel = logic.levelData.level,
                                               .playedMoves = logic.TotleMoveCount(),
                                               .collectCoins = UIMainGamePanel::Instance()->collectGoldNum,
                                               .levelHard = logic.levelData.hard});
}

// --- lost ---

void LevelScreen::ShowLosePanel() {
    Match3Logic& logic = Logic();
    if (playsItself_) return logic.AddMoves(5);
    if (Single<TestConfig>()->isAutoMatch)
        return Single<AutoTestManager>()->TestGameEnd(logic.levelData.level, false, logic.TotleMoveCount(),
                                                      logic.levelData.move);
    UserDataManager::Instance()->NoteNoLife();
    GameModule::UI->OpenPanel(UIType::GameLosePanel);
}

void LevelScreen::OnGameLose() {
    if (std::exchange(ended_, true)) return;
    const Match3Logic& logic = Logic();
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    ProductAnalyticsTrack::ProgressFail(logic.levelData.level);
    SettleManager::Instance()->StartLoseSettle({.passedLevel = logic.levelData.level,
                                                .playedMoves = logic.TotleMoveCount(),
                                                .levelHard = logic.levelData.hard,
                                                .haveOperation = logic.DropUseNum > 0 || logic.TotleMoveCount() > 0});
}

/// The back key: gives a chosen booster back, or asks whether to leave.
void LevelScreen::GoBack() {
    Match3Logic& logic = Logic();
    if (logic.isFinish || !logic.isUserCanPlay || logic.isGuiding || DialogManagerTemp::Instance()->IsDialogShowing())
        return;
    if (logic.dropType() != DropType::None)
        logic.DropUsed(false);
    else
        GameModule::UI->OpenPanel(UIType::QuitLevelPanel);
}

/// The board fills the window's height, as far as its cells do not grow out of proportion, and keeps clear of the
/// display on both sides. A level with several areas is seen from as far as the largest needs.
void LevelScreen::FitCamera() {
    constexpr float closest = 3.3f, frame = 0.9f;  // in units of the world; in cells
    constexpr float display = 432;                 // at each side, on the canvas
    constexpr float groundHalfHeight = 5.4f;
    engine::Vec2 cells(0);
    for (const auto& board : Logic().boardArray)
        for (const Area& area : board->data.areaList)
            cells = glm::max(
                cells, engine::Vec2(std::abs(area.end.x - area.start.x) + 1, std::abs(area.end.y - area.start.y) + 1));
    const engine::Vec2 half = (cells + frame) * Board::CellSize / 2.0f,
                       window = UIMainGamePanel::Instance()->GetObject().Size();
    const float size = std::max({closest, half.y, half.x / std::max(0.3f, (window.x - display * 2) / window.y)});
    const Ref<engine::Camera> camera = Match3Entry::MainCamera();
    if (camera->size == size) return;
    camera->size = size;
    ground->SetLocalScale(size / groundHalfHeight * 1.02f);
}

void LevelScreen::Update() {
    if (view->Logic()) FitCamera();
    if (!ended_ && view->Logic() && engine::Input::KeyPressed("back") && !GameModule::UI->HasTakenBackKey()) GoBack();
}

// --- for developers, scripts and automatic tests ---

void LevelScreen::WinNow() {
    if (ended_ || Logic().isFinish) return;
    Logic().isFinish = true;
    RecordWin();
    Single<MessageDispatcher>()->GameEnd();
}
void LevelScreen::LoseNow() {
    if (!ended_ && !Logic().isFinish) Logic().SetTotleMoveCount(Logic().levelData.move);
}

void LevelScreen::SetLevel(int level) {
    UserDataManager::Instance()->GetService().level = level;
    UserDataManager::Instance()->Save();
}
void LevelScreen::Settle(bool isWin) {
    if (!isWin) return OnGameLose();
    UIMainGamePanel::Instance()->KeepReward();
    GameWinConfig::Instance()->ApplyRewards();
    OnGameWin();
}
void LevelScreen::StartLevel() {
    ProcedureManager::Flow().SetData(
        ProcedureData::ChangeScene,
        ChangeSceneData{SceneType::MatchGame, SceneType::MatchGame, [] { Match3Entry::Instance()->GameStart(); }});
}
void LevelScreen::ResetStreak() { UserDataManager::Instance()->SetIsComboing(false); }

// --- touches ---

void BoardTouch::OnTouchDown(const engine::Touch& touch) {
    touch_ = touch.id;
    view->Press(Match3Entry::MainCamera()->ToPlane(touch.position));
}
void BoardTouch::Update() {
    if (touch_ >= 0) view->Move(Match3Entry::MainCamera()->ToPlane(engine::Input::Position(touch_)));
}
void BoardTouch::OnTouchUp(const engine::Touch&) {
    touch_ = -1;
    view->Lift();
}

}  // namespace Match3Core
