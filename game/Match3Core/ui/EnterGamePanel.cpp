#include "game/Match3Core/ui/EnterGamePanel.h"

#include "engine/core/Application.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/ui/BoosterOffers.h"
#include "game/Match3Core/ui/IHome.h"
#include "game/Match3Core/ui/LockHint.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/ScreenMessages.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(PreGameBoosterCell)
REGISTER(EnterGamePanel)

using engine::Ref;
using engine::Single;
using engine::Tween;

namespace {

constexpr DropType boosterTypes[] = {DropType::AreaBomb, DropType::ColorBomb, DropType::RandomRocket};
constexpr BoosterType NewBoosterTypes[] = {BoosterType::BombBooster, BoosterType::DiscoBooster,
                                           BoosterType::VerticalRocketBooster};
constexpr bool GameConfig::* startFlags[] = {&GameConfig::CreateOneAreaBoom, &GameConfig::CreateOneColorBoom,
                                             &GameConfig::CreateRandomRocketBoom};
constexpr int lastGuidedLevel = 5;

int Progress() { return UserDataManager::Instance()->GetProgress(); }
int UnlockLevel(int index) { return GeneralConfig::ItemUnlockLevel[index]; }
int64_t Owned(int index) { return PlayerInventory::instance()->OwnedCount(NewBoosterTypes[index]); }
/// How long the booster costs nothing, in ticks.
int64_t FreeTime(int index) {
    const PlayerInventory& owned = *PlayerInventory::instance();
    return owned.HasTimedBooster(NewBoosterTypes[index])
               ? std::max<int64_t>(0, owned.GetTimedBoosterLeftTicks(NewBoosterTypes[index]))
               : 0;
}
/// In the level where it is new, or for a time.
bool IsFree(int index) { return Progress() == UnlockLevel(index) || FreeTime(index) > 0; }

std::string ClockText(int64_t ticks) {
    const int64_t seconds = ticks / engine::Clock::second;
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace

void PreGameBoosterCell::Select() { GetInParents<EnterGamePanel>()->ItemBtnClick(index); }
void PreGameBoosterCell::Buy() { GetInParents<EnterGamePanel>()->OpenShop(index); }
void PreGameBoosterCell::ShowLockHint() { GetInParents<EnterGamePanel>()->LockButtonClick(index); }

void EnterGamePanel::Open(const PanelData& userData) {
    const EnterGameMessage message = userData.Get<EnterGameMessage>();
    _curType = message.Type;
    if (message.NeedClose) message.NeedClose();
    QzSoundSystem::Play(SFXType::TipOpen);
    Single<GameConfig>()->ClearStartChoices();
    selected_ = {};
    for (int i = 0; i < int(boosterCells.size()); ++i) {
        boosterCells[i]->index = i;
        boosterCells[i]->lockText->SetActive(false);
        selected_[i] = Progress() >= UnlockLevel(i) && FreeTime(i) > 0;
    }
    Single<ScreenMessages>()->ProcessPurchaseSuccess.RemoveAll(this);
    Single<ScreenMessages>()->ProcessPurchaseSuccess.Add(this, &EnterGamePanel::ShowItem);

    levelData = LevelFile::LoadToPlay(Progress());
    titleText->text =
        fmt::format("{} {}", engine::Label::Translator() ? engine::Label::Translator()("Level") : "Level", Progress());
    const int hard = levelData ? std::clamp(levelData->hard, 0, 2) : 0;
    static constexpr const char *ribbons[] = {"ui/ribbon_blue", "ui/ribbon_purple", "ui/ribbon_red"},
                                *marks[] = {"", "Hard", "SuperHard"};
    ribbon->sprite = engine::Assets::Get<engine::Sprite>(ribbons[hard]);
    hardMark->SetKey(marks[hard]);
    hardMark->GetObject().Parent()->SetActive(hard > 0);
    levelFail->SetActive(_curType == EnterGameType::GameLose);
    arrow->SetActive(UserDataManager::Instance()->GetLevel() <= lastGuidedLevel);
    if (!Tween::IsTweening(arrow))
        Tween::MoveAnchored(arrow, arrow->AnchoredPosition() + engine::Vec2(14, -14))
            .Over(0.4f)
            .Ease(engine::Ease::InOutSine)
            .Loops(-1, true);
    doubleReward->SetActive(PlayerInventory::instance()->HasTimedDoubleReward());
    ShowTarget();
    ShowItem();
    streak->StreakShow();
}

void EnterGamePanel::ShowTarget() {
    targetCells_.Reset(targetCell, targetContainer);
    if (!levelData) return;
    for (int goal = 0; goal < int(levelData->targetList.size()); ++goal) {
        const int count = levelData->targetList[goal];
        if (!count) continue;
        const Ref<engine::Object> cell = targetCells_.Next();
        cell->Find("Icon")->Get<engine::Image>()->sprite = BoardView::Picture(MatchTypeTool::PictureOf(goal));
        const auto kind = CollectElemTypeIndex(goal);
        const bool whole = kind == CollectElemTypeIndex::Grass || kind == CollectElemTypeIndex::Cloud ||
                           kind == CollectElemTypeIndex::Lawn;
        cell->Find("Amount")->Get<engine::Label>()->text = whole ? "" : std::to_string(count);
    }
}

void EnterGamePanel::ShowItem() {
    for (int i = 0; i < int(boosterCells.size()); ++i) {
        const PreGameBoosterCell& cell = *boosterCells[i];
        const bool locked = Progress() < UnlockLevel(i), free = !locked && IsFree(i);
        cell.itemUnlockImage->SetActive(locked);
        cell.freeObject->SetActive(free);
        cell.itemNumImage->SetActive(!locked && !free && Owned(i) > 0 && !IsSelected(i));
        cell.itemBuyImage->SetActive(!locked && !free && Owned(i) < 1);
        cell.itemNumText->text = std::to_string(Owned(i));
        if (FreeTime(i) > 0)
            cell.freeText->text = ClockText(FreeTime(i));
        else
            cell.freeText->SetKey("Free");
        cell.selectImage->SetActive(IsSelected(i));
    }
}

void EnterGamePanel::OnUpdate() {
    for (int i = 0; i < int(boosterCells.size()); ++i) {
        if (!boosterCells[i]->freeObject->IsActiveSelf() || Progress() == UnlockLevel(i)) continue;
        if (const int64_t left = FreeTime(i)) {
            boosterCells[i]->freeText->text = ClockText(left);
        } else {  // it has run out
            selected_[i] = false;
            ShowItem();
        }
    }
}

void EnterGamePanel::ItemBtnClick(int index) {
    if (Progress() < UnlockLevel(index)) return LockButtonClick(index);
    if (!selected_[index] && !IsFree(index) && Owned(index) < 1) return OpenShop(index);
    selected_[index] = !selected_[index];
    const Ref<PreGameBoosterCell> cell = boosterCells[index];
    Tween::KillAll(cell, true);
    Tween::PunchScale(cell, engine::Vec3(0.12f), 3).Over(0.3f);
    ShowItem();
}

void EnterGamePanel::OpenShop(int index) { GameModule::UI->OpenPanel(UIType::BuyInGamePanel, boosterTypes[index]); }

void EnterGamePanel::LockButtonClick(int index) {
    for (const auto& cell : boosterCells) cell->lockText->SetActive(false);
    ShowLockHint(boosterCells[index]->lockText, UnlockLevel(index), 2.5f);
}

/// Takes what was chosen and lets the level start with it.
void EnterGamePanel::UseBoosters() {
    GameConfig& start = *Single<GameConfig>();
    start.ClearStartChoices();
    for (int i = 0; i < int(boosterCells.size()); ++i) {
        if (!selected_[i] || (!IsFree(i) && Owned(i) < 1)) continue;
        if (!IsFree(i)) PlayerInventory::instance()->Add(NewBoosterTypes[i], -1);
        start.*startFlags[i] = true;
    }
    UserDataManager::Instance()->Save();
}

void EnterGamePanel::StartBtnClick() {
    if (!IsOpened || !levelData) return;
    const Ref<Match3Entry> entry = Match3Entry::Instance();
    const Ref<IHome> home = IHome::Find();
    ClosePanel();
    if (!EnergyManager::instance()->HasEnergyForOneLife()) {
        if (entry->ingame) entry->GameEnd();
        if (home) home->OfferLives();
        return;
    }
    ProductAnalyticsTrack::ProgressStart(levelData->level);
    UseBoosters();
    if (!entry->ingame) return home->StartGame();
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::MatchGame, SceneType::MatchGame, [] {
                                                         EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
                                                         Match3Entry::Instance()->GameStart();
                                                     }});
}

void EnterGamePanel::OnClickCloseBtn() {
    if (!IsOpened) return;
    ClosePanel();
    if (const auto entry = Match3Entry::Instance(); entry->ingame) entry->GameEnd();
}

}  // namespace Match3Core
