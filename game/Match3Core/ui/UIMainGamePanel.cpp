#include "game/Match3Core/ui/UIMainGamePanel.h"

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace Match3Core {

REGISTER(UIMainGamePanel)

using engine::Ref;
using engine::Single;
using engine::Tween;
using engine::Vec3;

namespace {

engine::PerRun<Ref<UIMainGamePanel>> instance;
constexpr float sideways = 700;  // out of the picture

/// A place of the display in the space of the board in play, wherever the window's size has put it.
Vec3 OnBoard(const engine::Object& object) {
    const auto screen = LevelScreen::Instance();
    if (!screen || !screen->view->Logic()) return {0, 0, 0};
    Vec3 place = screen->view->CurrentBoard()->GetObject().ToLocal(object.Position());
    place.z = 0;
    return place;
}

void Pulse(const Ref<engine::Object>& object) {
    Tween::KillAll(object, true);
    Tween::PunchScale(object, Vec3(0.3f), 3).Over(0.35f);
}

}  // namespace

Ref<UIMainGamePanel> UIMainGamePanel::Instance() { return *instance; }

void UIMainGamePanel::Awake() {
    instance = this;
    Use();
    targetCell->SetActive(false);
    TapToSkip->SetActive(false);
    settingPanel->SetActive(false);
    goldRoot->SetActive(false);
    PingYu->SetActive(false);
    Single<MessageDispatcher>()->GameEnd.Add(this, &UIMainGamePanel::SlideOut);
}

void UIMainGamePanel::Attend(Match3Logic& logic) {
    SetLevelText(logic.levelData.level);
    SetMoveText(logic.MovesLeft());
    InitTargetInfo(*TargetTool::targetDic);
    logic.movesLeftChanged.Add(this, &UIMainGamePanel::SetMoveText);
    logic.praised.Add(this, &UIMainGamePanel::ActivePingYu);
    boosters->Attend(logic);
}

void UIMainGamePanel::SetLevelText(int level) { levelText->text = fmt::format("Lv.{}", level); }

void UIMainGamePanel::SetMoveText(int moves) {
    const std::string text = std::to_string(std::max(moves, 0));
    if (moveText->text == text) return;
    moveText->text = text;
    if (moves <= 5)
        moveText->color = engine::Color{1, 0.55f, 0.45f, 1};
    else
        moveText->color = engine::Color{};
    if (moves <= 5) Pulse(&moveText->GetObject());
}

// --- goals ---

void UIMainGamePanel::InitTargetInfo(const std::map<int, int>& targetDic) {
    goalCells_.Renew(targetCell, targetRoot);
    goals_.clear();
    for (const auto& [kind, count] : targetDic) {
        const Ref<engine::Object> cell = goalCells_.Next();
        cell->name = fmt::format("Goal{}", kind);
        Goal& goal =
            goals_[kind] = {cell->Find("Icon"), cell->Find("Done"), cell->Find("Amount")->Get<engine::Label>(), count};
        goal.icon->Get<engine::Image>()->sprite = BoardView::Picture(MatchTypeTool::PictureOf(kind));
        goal.text->text = std::to_string(count);
        goal.done->SetActive(false);
    }
}

void UIMainGamePanel::UpdateTargetNum(int kind) {
    const auto left = TargetTool::targetDic->find(kind);
    const auto found = goals_.find(kind);
    if (left == TargetTool::targetDic->end() || found == goals_.end()) return;
    Goal& goal = found->second;
    if (goal.shown > left->second) {
        --goal.shown;
        Pulse(goal.icon);
    } else {
        ++goal.shown;
    }
    const bool done = goal.shown < 1;
    if (done && !goal.done->IsActiveSelf()) {
        PlaySound("collected_tick");
        goal.done->SetLocalScale(0);
        Tween::Scale(goal.done, 1).Over(0.3f).Ease(engine::Ease::OutBack);
    }
    goal.done->SetActive(done);
    goal.text->SetActive(!done);
    goal.text->text = std::to_string(goal.shown);
}

Vec3 UIMainGamePanel::GetCollectEndPos(int goal) const {
    const auto found = goals_.find(goal);
    return OnBoard(found == goals_.end() ? *targetRoot : *found->second.icon);
}
Vec3 UIMainGamePanel::GoldPosition() const { return OnBoard(*goldIcon); }
Vec3 UIMainGamePanel::MovesPosition() const { return OnBoard(moveText->GetObject()); }

void UIMainGamePanel::ActivePingYu(int praise) {
    static constexpr const char* keys[] = {"Praise1", "Praise2", "Praise3", "Praise4"};
    PlaySound("comment_all");
    PingYu->SetKey(keys[std::clamp(praise, 1, 4) - 1]);
    PingYu->SetActive(true);
    Tween::KillAll(PingYu);
    PingYu->GetObject().SetLocalScale(0.3f);
    PingYu->color.a = 1;
    Tween::Sequence()
        .Append(Tween::Scale(PingYu, 1).Over(0.35f).Ease(engine::Ease::OutBack))
        .Interval(0.65f)
        .Append(Tween::Fade(PingYu, 0).Over(0.3f))
        .With(PingYu)
        .OnComplete([this] { PingYu->SetActive(false); });
}

// --- the show after a won level ---

void UIMainGamePanel::KeepReward() {
    GameWinConfig& reward = *GameWinConfig::Instance();
    reward.Calculate({.collectCoins = collectGoldNum,
                      .difficulty = LevelScreen::Instance()->view->Logic()->levelData.hard,
                      .hasTimedDoubleReward = PlayerInventory::instance()->HasTimedDoubleReward()});
    PendingWin::Keep({reward.RewardCoins, reward.RewardStars, true});
}

void UIMainGamePanel::Congratulate() {
    DialogManagerTemp::Instance()->CloseAllDialogs();
    DialogManagerTemp::Instance()->ShowDialog(DialogType::CongratulationDlg);
}

void UIMainGamePanel::ActiveCoinCollection() {
    GoalDisplay::ActiveCoinCollection();
    Tween::Fade(targetRoot->Get<engine::CanvasGroup>(), 0).Over(0.5f);
    const Ref<engine::CanvasGroup> gold = goldRoot->Get<engine::CanvasGroup>();
    goldRoot->SetActive(true);
    gold->SetAlpha(0);
    Tween::Fade(gold, 1).Over(0.5f).Delay(0.5f);
}

void UIMainGamePanel::UpdateCoinNumInGameScene(int num) {
    GoalDisplay::UpdateCoinNumInGameScene(num);
    goldText->text = std::to_string(collectGoldNum);
    Pulse(goldIcon);
    KeepReward();
}

void UIMainGamePanel::SetCanSkipFinish(bool can) {
    canSkip_ = can;
    TapToSkip->SetActive(can);
    if (!can) return;
    const Ref<engine::CanvasGroup> prompt = TapToSkip->Get<engine::CanvasGroup>();
    prompt->SetAlpha(0);
    Tween::Fade(prompt, 1).Over(0.5f);
}

void UIMainGamePanel::LateUpdate() {
    if (!canSkip_ || !(engine::Input::IsPressed() || Single<TestConfig>()->isAutoMatch)) return;
    UpdateManager::Instance().PauseGame();
    SkipFinish();
    SetCanSkipFinish(false);
}

void UIMainGamePanel::SkipFinish() { Single<MessageDispatcher>()->GameEnd(); }

void UIMainGamePanel::SlideOut() {
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    const auto slide = [](const Ref<engine::Object>& panel, float by) {
        Tween::MoveAnchored(panel, panel->AnchoredPosition() + engine::Vec2(by, 0))
            .Over(0.5f)
            .Ease(engine::Ease::InBack);
    };
    slide(targetInfoPanel, -sideways);
    slide(gameBoosterPanel, sideways);
    slide(&btnSetting->GetObject(), sideways);
    settingPanel->SetActive(false);
}

void UIMainGamePanel::BtnSettingClicked() { settingPanel->SetActive(!settingPanel->IsActiveSelf()); }

}  // namespace Match3Core
