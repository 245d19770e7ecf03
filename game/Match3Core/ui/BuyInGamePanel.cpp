#include "game/Match3Core/ui/BuyInGamePanel.h"

#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/MessageDispatcher.h"
#include "game/Match3Core/ui/BoosterOffers.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(BuyInGamePanel)

void BuyInGamePanel::Open(const PanelData& userData) {
    Match3Logic* logic = Match3Logic::Instance();
    blocked_ = logic && logic->isUserCanPlay;
    if (blocked_) logic->EnableOrDeEnablePlayerControll(false);
    Show(userData);
}

void BuyInGamePanel::Show(const PanelData& obj) {
    const DropType type = obj.Get(DropType::None);
    const BoosterOffer* offer = BoosterOffer::Find(type);
    if (offer) {
        buyIndex = type;
        coinCostNumber = offer->Price();
        itemImage->sprite = offer->Picture();
        titleText->SetKeyString(offer->title);
        itemDescriptionText->SetKeyString(std::string(offer->title) + "Details");
    }
    buyCount->text = fmt::format("x{}", buyItemNumber);
    coinCost->text = std::to_string(coinCostNumber);
    OnUpdate();
}

void BuyInGamePanel::OnUpdate() {
    buyBtn->interactable = buyIndex != DropType::None && UserDataManager::Instance()->GetCoin() >= coinCostNumber;
}

void BuyInGamePanel::BuyBtnCLick() {
    const BoosterOffer* offer = BoosterOffer::Find(buyIndex);
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    if (!IsOpened || !offer || !wallet.CanBuyItemWithPrice(coinCostNumber, CurrencyType::coins)) return;
    wallet.BuyItem(coinCostNumber, CurrencyType::coins);
    offer->Give(buyItemNumber);

    UserDataManager& player = *UserDataManager::Instance();
    if (buyIndex <= DropType::RandomRocket) player.GetService().boosterPurchaseData[int(buyIndex) - 1] += buyItemNumber;
    player.Save();
    player.NoteFewCoins();
    ClosePanel();
    MessageDispatcher::SendMessage(MessageDispatcherType::ProcessPurchaseSuccess);
}

void BuyInGamePanel::OnClose() {
    Match3Logic* logic = Match3Logic::Instance();
    if (std::exchange(blocked_, false) && logic) logic->EnableOrDeEnablePlayerControll(true);
    QzSoundSystem::Play(SFXType::TipClose);
    ScalePopupPanelBase::OnClose();
}

}  // namespace Match3Core
