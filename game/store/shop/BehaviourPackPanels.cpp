#include "game/store/shop/BehaviourPackPanels.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BehaviourPackCard)
REGISTER(BehaviourPackPanel)
REGISTER(BehaviourPackRollShowPanel)
REGISTER(BehaviourPackEntryBtn)

void BehaviourPackCard::Begin() {
    offer->bought.Add(this, [this] {
        BehaviourManager::instance()->DeactivateNow(trigger_);
        GetInParents<PanelBase>()->ClosePanel();
    });
}

void BehaviourPackCard::Show(GiftTriggerType trigger) {
    trigger_ = trigger;
    const std::string name(NameOf(trigger));
    reason->SetKey("Pack" + name);
    words->SetKey("Pack" + name + "Words");
    timeLeft->Run(Clock::Now() + BehaviourManager::instance()->TimeLeft(trigger), {}, &Countdown::Hours);
    offer->Show(BehaviourManager::RowOf(trigger));
}

PanelData BehaviourPackPanel::SampleData() {
    BehaviourManager::instance()->TryActivateGift(GiftTriggerType::EnergyLack);
    return GiftTriggerType::EnergyLack;
}

void BehaviourPackRollShowPanel::Open(const PanelData&) {
    const auto& cards = carousel->pages->content->Children();
    bool isAny = false;
    for (const GiftTriggerType trigger : MembersOf<GiftTriggerType>()) {
        const Ref<BehaviourPackCard> card = cards[size_t(trigger)]->Get<BehaviourPackCard>();
        const bool isActive = BehaviourManager::instance()->IsActive(trigger);
        card->SetActive(isActive);
        if (isActive) card->Show(trigger);
        isAny |= isActive;
    }
    if (!isAny) return ClosePanel();
    carousel->Show();
}

PanelData BehaviourPackRollShowPanel::SampleData() {
    for (const GiftTriggerType trigger : MembersOf<GiftTriggerType>())
        BehaviourManager::instance()->TryActivateGift(trigger);
    return {};
}

void BehaviourPackEntryBtn::Awake() {
    MainEntryBtnBase::Awake();
    countdownText->ended.Add(this, &BehaviourPackEntryBtn::Refresh);
    GameModule::Event->Subscribe(this, &BehaviourPackEntryBtn::OnShopChanged);
}

void BehaviourPackEntryBtn::Refresh() {
    const int64_t left = BehaviourManager::instance()->MinActiveTimeLeft();
    SetActive(left > 0);
    if (left > 0) countdownText->Run(Clock::Now() + left, {}, &Countdown::Hours);
}

void BehaviourPackEntryBtn::OnClick() { GameModule::UI->OpenPanel(UIType::BehaviourRollShowPanel); }
