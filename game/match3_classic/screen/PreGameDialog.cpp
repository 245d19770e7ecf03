/*
 * Fills the dialog that comes before a stage and turns the player's choice into the parameters of
 * the game. Show keeps the stage and the two callbacks and pushes the screen; the filling waits
 * for OnEnable, which runs Init over goals, streak, boosters, guides and tips. Init draws on the
 * stage, the inventory and the guide flags, so it can run again after a purchase. Booster tiles
 * report their clicks to OnBoosterClicked, and the play button gathers the chosen ones from
 * usedBoosters for onStart. OnDisable takes back the blur, the orbit lock and the side panels.
 */
#include "game/match3_classic/screen/PreGameDialog.h"

#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/racing/RacingTimeGameSidebar.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/garage/camera/SimpleRotWorld.h"
#include "game/garage/guides/GuideManager.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PreGameDialog)

namespace {
constexpr BoosterEvents kBoosterClicked{"10playro1", "10playdi1", "10playbo1"};
constexpr float kGuideDelay = 0.3f, kLateGuideDelay = 0.9f, kSidebarDelay = 0.4f;

int PassedStages() { return Match3StagesDB::instance()->passedStages(); }

void AllowOrbit(bool isAllowed) {
    if (const auto world = SimpleRotWorld::Instance()) world->SetEnabled(isAllowed);
}
}  // namespace

/// Only the board itself knows how much of a kind there is on it.
void PreGameDialog::StageGoalsConfig::Add(const LevelDefinition& level) {
    const Ref<Match3Game> board = Make<Match3Game>(Match3GameParams{.isHudDissabled = true});
    // Building a board is needed just for goals that mean "all that are there at the start"; other
    // goals carry their count in the level.
    if (std::ranges::any_of(level.goals.goals, &GoalConfig::isCollectAllPresentAtStart)) board->CreateBoard(level);
    for (size_t i = 0; i < level.goals.goals.size(); ++i) {
        GoalConfig goal = level.goals.goals[i];
        // The board's goals are looked up by the level's index, so both lists must keep the same
        // order.
        if (goal.isCollectAllPresentAtStart()) goal.collectCount = board->goals.goals[i]->CountAtStart();
        const auto known = std::ranges::find_if(goals, [&](const GoalConfig& one) { return one.IsCompatible(goal); });
        // The count has to be settled before this merge, as it is summed: goals of 10 and 15 of a
        // like kind on two boards become one goal of 25.
        if (known == goals.end())
            goals.push_back(goal);
        else
            known->collectCount += goal.collectCount;
    }
}

// --- it comes and goes ---

void PreGameDialog::Show(const Match3StagesDB::Stage& shown, std::function<void()> hidden,
                         std::function<void(Match3GameParams)> started) {
    // Just the address is kept, so the stage must outlive the dialog's use of it.
    stage = &shown;
    onHide = std::move(hidden);
    onStart = std::move(started);
    SetActive(false);  // it fills itself when it appears
    PushScreen(*this, true);
}

void PreGameDialog::OnEnable() {
    // Without a stage nothing is set up, and as isBlurring_ stays false, OnDisable then has
    // nothing to undo.
    if (!stage) return;
    Init();
    PopUp();
    PostProcessingManager::ShowBlurredBack();
    isBlurring_ = true;
    AllowOrbit(false);
    // This comes after Init, because AddTipsDate in there decides what the exposure holds.
    if (HasTips() || HasExposure()) ShowExposureSoon();
    if (!racingTimeGameSidebar || !RacingTimeGameManager::Instance()->IsOpening()) return;
    StartUntilHidden([this]() -> Routine {
        co_await Seconds(kSidebarDelay);
        racingTimeGameSidebar->Show();
        if (const auto slide = racingTimeGameSidebar->Get<Animator>()) slide->Play("SidebarOpenAnim");
    });
}

void PreGameDialog::OnDisable() {
    // Reading and clearing the flag in one step pairs one HideBlurredBack with one
    // ShowBlurredBack.
    if (!std::exchange(isBlurring_, false)) return;
    PostProcessingManager::HideBlurredBack();
    AllowOrbit(true);
    HideExposure();
    QzUtil::Hide(tipsPage);
    if (racingTimeGameSidebar) racingTimeGameSidebar->Hide();
}

void PreGameDialog::PlayBack() {
    if (animator) animator->Play("ExposureInAnimationBack");
}

// --- what it shows ---

void PreGameDialog::Init() {
    const auto gifts = GiftsDefinitionDB::instance();
    // Level 0 stands in when there is no gifts database, and the container hides itself for it.
    if (rankedBooster) rankedBooster->Init(gifts ? gifts->buildupBooster.currentBoosterLevel() : 0);
    QzUtil::Hide(widgetsToHide);
    const bool isForStars = stage->shouldUseStarDialog();
    // The title names the stage to be played next: with 4 stages passed it reads "Level 5".
    stageNameLabel->text = isForStars ? Translated("Get Cash") : Translated("Level {0}", PassedStages() + 1);
    (isForStars ? starStyle : boostersStyle).Apply();
    // The play guides get their turn before ShowStreakGuide, which gives way when GuideManager
    // already has a guide.
    ShowPlayGuides();
    QzUtil::SetActive(doubleReward, PlayerInventory::instance()->HasTimedDoubleReward());
    InitGoals();
    InitStreak();
    QzUtil::Hide(levelDifficultyWidgets);
    // The difficulty serves as the index, so this order must follow the values of StageDifficulty,
    // and a new difficulty needs an entry here.
    const VisualStyleSet* difficulties[] = {&normalDifficultySlyle, &hardDifficultySlyle, &nightmareDifficultySlyle};
    difficulties[int(stage->difficulty)]->Apply();
    InitBoosters();
    collectableGoalStyle.Apply();
    ShowStreakGuide();
    AddTipsDate();
}

// Goals of all the stage's boards are merged first, so that like ones share a tile. A reference
// whose level is not found adds nothing.
void PreGameDialog::InitGoals() {
    StageGoalsConfig all;
    for (const auto& reference : stage->allLevelReferences())
        if (const auto* level = LevelDB::NamedInstance(reference.levelDBName)->Get(reference.levelName))
            all.Add(*level);
    goalsPool.Reset(goalsPool.prefab);
    for (const GoalConfig& goal : all.goals) goalsPool.Next<PreGameDialogGoalsPrefab>()->Init(goal);
}

void PreGameDialog::InitStreak() {
    ShowStreakArea(UnlockedStreak());
    // With the streak still locked, ShowStreakArea has just switched this button on together with
    // the goals. It would lead to the streak, so it goes off again.
    QzUtil::Hide(leftBtn);
    if (!UnlockedStreak()) return;
    const size_t wins = size_t(StreakCount());
    const auto show = [&](const Ref<Image>& image, const std::vector<Ref<Sprite>>& pictures) {
        // Longer streaks stay at the last picture: with 4 pictures, 7 wins show index 3. The check
        // for an empty list must come first, since size() - 1 would wrap around.
        if (!pictures.empty()) QzUtil::SetSprite(image, pictures[std::min(wins, pictures.size() - 1)]);
    };
    show(leftImg, leftSprArray);
    show(rightImg, rightSprArray);
    QzUtil::ChangeText(streakText, wins);
    // Bars below the count are lit: 2 wins light bars 0 and 1, and more wins than bars light them
    // all.
    for (size_t i = 0; i < barArray.size(); ++i) barArray[i]->SetActive(i < wins);
}

void PreGameDialog::ShowStreakArea(bool isShown) {
    QzUtil::SetActive(std::vector{streak, rightBtn}, isShown);
    QzUtil::SetActive(std::vector{goalGo, leftBtn}, !isShown);
}

// Tiles are filled with resetChoice set, so any refill, also the one after the buy dialog
// completes, starts with nothing chosen. usedBoosters is rebuilt alongside, as the play button
// reads the choice from it.
void PreGameDialog::InitBoosters() {
    boostersPool.Reset(boostersPool.prefab);
    usedBoosters.clear();
    for (const BoosterConfig& offered : Match3StagesDB::instance()->defaultBoosters) {
        if (std::ranges::count(stage->forbittenBoosters, offered.boosterType)) continue;
        usedBoosters.push_back(boostersPool.Next<PreGameDialogBoosterPrefab>());
        usedBoosters.back()->Init(offered, this, true);
    }
}

void PreGameDialog::ShowPlayGuides() const {
    const GuideModel& seen = GuideManager::Model();
    // Once stands last in the condition, so it is reached when the other terms hold.
    // ShowStreakGuide calls it for its effect alone; moved forward, it could use up a guide that
    // was not shown.
    if (PassedStages() == 0 && seen.IsThirdClickFixItBtn && GuideManager::Once(&GuideModel::IsFisrtClickPlayBtn))
        GuideManager::Instance()->ShowGuide({playButton}, kGuideDelay);
    if (seen.IsSecondClickPlayBtn && GuideManager::Once(&GuideModel::IsThirdClickPlayBtn))
        GuideManager::Instance()->ShowGuide({playButton}, PassedStages() > 4 ? kLateGuideDelay : kGuideDelay);
}

void PreGameDialog::ShowStreakGuide() const {
    if (!UnlockedStreak() || GuideManager::Model().isOpenStreakGuide || GuideManager::Instance()->HasGuide()) return;
    // The guide is marked as seen in this callback and not when it is shown, so one that was not
    // finished can come again.
    const auto done = [] { GuideManager::Once(&GuideModel::isOpenStreakGuide); };
    MaskPanel::Show();
    GuideManager::Instance()->AddGuide({streak->GetInChildren<Button>(true), done});
    GuideManager::Instance()->ShowGuide(kLateGuideDelay, &MaskPanel::Hide, Vec3(0), false);
}

bool PreGameDialog::HasTips() const {
    // With a limit of 16, tips are there from 1 to 15 passed stages.
    return !tipsPage.empty() && PassedStages() > 0 && PassedStages() < ChangeTipsToPurchase;
}

void PreGameDialog::AddTipsDate() {
    std::vector<Ref<Object>> shown;
    for (int i = 0; i < int(tipsPage.size()); ++i) {
        const Ref<Object>& page = tipsPage[size_t(i)];
        // With 3 stages passed, pages 0, 1 and 2 are shown and the rest go under the other parent.
        const bool isShown = HasTips() && i < PassedStages();
        page->SetParent((isShown ? TipsEnableSaveObject : TipsDisableSaveObject).Get());
        page->SetActive(isShown);
        if (isShown) shown.push_back(page);
    }
    if (!shown.empty())
        ShowInExposure(shown);
    else if (PassedStages() >= ChangeTipsToPurchase)
        InitExposure(ShopExposurePanelType::PreGameDialog, Delegate<>(this, &PreGameDialog::PlayBack));
}

// --- the player ---

void PreGameDialog::OnBoosterClicked(PreGameDialogBoosterPrefab& tile) {
    const BoosterType type = tile.GetBooster().boosterType;
    QzSoundSystem::Play(SFXType::ButtonPress);
    kBoosterClicked.Record(type);
    // An owned booster is toggled; one that has run out opens the buy dialog, provided that it has
    // a definition. The tile redraws itself once this returns.
    if (tile.ownedCount() > 0)
        tile.booster.active = !tile.booster.active;
    else if (const auto* booster = BoostersDB::instance()->GetBoosterDefinition(type); booster && buyBoosterDialog)
        buyBoosterDialog->Show({booster, {this, &PreGameDialog::OnBuyBoosterCompleted}});
}

void PreGameDialog::ButtonCallback_OnPlayButtonClicked() {
    PopScreen(*this);
    Match3GameParams params;
    for (const auto& tile : usedBoosters)
        if (tile->IsActive() && tile->ownedCount() > 0) params.activeBoosters.push_back(tile->GetBooster());
    // The copy must be made before params is moved into the callback.
    params.boughtBoosters = params.activeBoosters;
    QzSoundSystem::Play(SFXType::ButtonPress);
    // Read before the callback runs, so that the record at the end does not depend on what it does
    // to the stage.
    const int level = stage->index + 1;
    // Calling a copy keeps the function alive even if the callback leads to another Show, which
    // replaces onStart.
    if (const auto start = onStart) start(std::move(params));

    if (BoosterEvents::AreRecorded()) ProductAnalyticsTrack::IndependentEventRecord("10play1");
    if (const auto navigation = NavigationManager::instance()) navigation->levelStartTime = float(Time::Now());
    // These counts are read after onStart, so they include whatever it changed in the inventory.
    const auto owned = [](BoosterType type) { return PlayerInventory::instance()->OwnedCount(type); };
    ProductAnalyticsTrack::IndependentEventRecord("PropsRemain",
                                                  AnalyticsFields{{"Bomb", owned(BoosterType::BombBooster)},
                                                                  {"Disco", owned(BoosterType::DiscoBooster)},
                                                                  {"Line", owned(BoosterType::VerticalRocketBooster)}});
    ProductAnalyticsTrack::ProgressStart(level);
}

void PreGameDialog::ButtonCallback_Hide() {
    QzSoundSystem::Play(SFXType::CancelPress);
    // Here the callback runs while the dialog is still on the stack, whereas the play button pops
    // the screen first. Going back ends up here too.
    if (const auto hidden = onHide) hidden();
    PopScreen(*this);
}

}  // namespace QzMatch3
