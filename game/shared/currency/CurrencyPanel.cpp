#include "game/shared/currency/CurrencyPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/format/QzFormat.h"
#include "game/shared/QzUtil.h"

REGISTER(CurrencyDisplay)
REGISTER(CurrencyPanel)
REGISTER(CurrencyCountLabel)

namespace {
int64_t Balance(CurrencyType type) { return QzPlayerSettings::instance()->walletManager.CurrencyCount(type); }
}  // namespace

void CurrencyDisplay::Init(int64_t count) {
    particleCreator.DestroyCreatedObjects();
    DisplayCount(count);
}

void CurrencyDisplay::DisplayCount(int64_t count) { QzUtil::ChangeText(countLabel, count); }

void CurrencyPanel::Begin() { GameModule::Event->Subscribe(this, &CurrencyPanel::OnGetReward); }

void CurrencyPanel::SetLabels() {
    for (const auto& display : currencyDisplays) display->Init(Balance(display->currencyType));
}

engine::Ref<CurrencyDisplay> CurrencyPanel::DisplayForCurrency(CurrencyType type) const {
    for (const auto& display : currencyDisplays)
        if (display->currencyType == type) return display;
    return {};
}

void CurrencyCountLabel::OnEnable() {
    QzUtil::ChangeText(coinsLabel, QzFormat::FormatPrice(Balance(CurrencyType::coins), false));
}
