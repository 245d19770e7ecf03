#include "game/Match3Core/ui/BoosterBar.h"

#include "engine/core/Application.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/ui/LockHint.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/ScreenMessages.h"
#include "game/persistence/economy/PlayerInventory.h"

namespace Match3Core {

REGISTER(UIBoosterCell)
REGISTER(BoosterBar)

using engine::Single;
using engine::Tween;

namespace {
constexpr int firstUnlockLevel = 3;  // of the bar in the list of unlock levels
constexpr int shuffle = 3;
constexpr PowerupType powerups[] = {PowerupType::Hammer, PowerupType::Serrated, PowerupType::Spring, PowerupType::Dice};

int UnlockLevel(int index) { return GeneralConfig::ItemUnlockLevel[firstUnlockLevel + index]; }
}  // namespace

void UIBoosterCell::Select() { GetInParents<BoosterBar>()->OnSelected(index); }
void UIBoosterCell::Buy() { GetInParents<BoosterBar>()->OpenShop(index); }
void UIBoosterCell::ShowLockHint() { GetInParents<BoosterBar>()->LockButtonClick(index); }

void BoosterBar::OnDestroy() { logic_ = nullptr; }  // the level ends with its scene, whoever still knows the bar

void BoosterBar::Awake() {
    for (int i = 0; i < int(boosterCells.size()); ++i) boosterCells[i]->index = i;
    shuffleMask->SetActive(false);
    mask->SetActive(false);
    Single<ScreenMessages>()->ProcessPurchaseSuccess.Add(this, &BoosterBar::ShowItem);
}

void BoosterBar::Attend(Match3Logic& logic) {
    logic_ = &logic;
    used_ = {};
    logic.dropUsed.Add(this, &BoosterBar::DropUsed);
    Single<MessageDispatcher>()->PlayerCanPlay.Add(this, &BoosterBar::PlayerCanPlay);  // the level hears it first
    ShowItem();
}

int BoosterBar::Owned(int index) const { return int(PlayerInventory::instance()->OwnedCount(powerups[index])); }

/// The first use in the level where a booster is new.
bool BoosterBar::IsFree(int index) const {
    return UserDataManager::Instance()->GetProgress() == UnlockLevel(index) && !used_[index];
}

void BoosterBar::ShowItem() {
    const bool canPlay = logic_ && logic_->isUserCanPlay;
    for (int i = 0; i < int(boosterCells.size()); ++i) {
        const UIBoosterCell& cell = *boosterCells[i];
        const bool locked = UserDataManager::Instance()->GetProgress() < UnlockLevel(i), free = !locked && IsFree(i);
        const int count = Owned(i);
        cell.itemUnlockImage->SetActive(locked);
        cell.lockTextCell->SetActive(false);
        cell.free->SetActive(free);
        cell.itemNumImage->SetActive(!locked && !free && count > 0);
        cell.itemBuyImage->SetActive(!locked && !free && count < 1);
        cell.itemNumText->text = std::to_string(count);
        cell.particleEfx->SetActive(i == chosen_);
        cell.toggle->interactable = canPlay && !locked && (free || count > 0);
    }
}

void BoosterBar::ShowChosen(int index) {
    if (chosen_ >= 0) Tween::Scale(boosterCells[chosen_], 1).Over(0.15f);
    chosen_ = index;
    mask->SetActive(index >= 0 && index != shuffle);
    shuffleMask->SetActive(index == shuffle);
    if (index >= 0) Tween::Scale(boosterCells[index], 1.14f).Over(0.2f).Ease(engine::Ease::OutBack);
    ShowItem();
}

void BoosterBar::OnSelected(int index) {
    if (!logic_ || !logic_->isUserCanPlay) return;
    if (index == chosen_) return Cancel();
    logic_->SetDropType(DropType::None);
    ShowChosen(index);
    if (index != shuffle) logic_->SetDropType(buyTypes[index]);  // that one is asked about first
}

void BoosterBar::UseShuffle() {
    if (logic_ && logic_->isUserCanPlay) logic_->SetDropType(DropType::Shuffle);
}

void BoosterBar::Cancel() {
    if (logic_) logic_->DropUsed(false);
    if (chosen_ >= 0) ShowChosen(-1);
}

void BoosterBar::DropUsed(DropType type, bool isSuccessful) {
    const int index = int(std::find(buyTypes.begin(), buyTypes.end(), type) - buyTypes.begin());
    if (isSuccessful && index < cellNum) {
        if (!IsFree(index)) PlayerInventory::instance()->Add(powerups[index], -1);
        ++used_[index];
    }
    ShowChosen(-1);
}

void BoosterBar::PlayerCanPlay(bool can) {
    if (logic_ && chosen_ >= 0)
        Cancel();
    else
        ShowItem();
}

void BoosterBar::OpenShop(int index) {
    if (logic_ && logic_->isUserCanPlay) GameModule::UI->OpenPanel(UIType::BuyInGamePanel, buyTypes[index]);
}

void BoosterBar::LockButtonClick(int index) {
    for (const auto& cell : boosterCells) cell->lockTextCell->SetActive(false);
    ShowLockHint(boosterCells[index]->lockTextCell, UnlockLevel(index), 2);
}

}  // namespace Match3Core
