#include "game/persistence/economy/CurrencyBar.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/format/DateUtility.h"

REGISTER(CurrencyBar)
REGISTER(DoubleRewardUI)

void CurrencyBar::OnEnable() { GameModule::Event->Subscribe(this, &CurrencyBar::OnGetReward); }

void CurrencyBar::OnDisable() { GameModule::Event->Unsubscribe(this, &CurrencyBar::OnGetReward); }

void CurrencyBar::OnGetReward(GetRewardEventArgs&) {
    coinText->text = std::to_string(QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins));
}

void DoubleRewardUI::Update() {
    TimeText->text = DateUtility::GetLeftMinutesString(PlayerInventory::instance()->GetDoubleLeftTicks());
}
