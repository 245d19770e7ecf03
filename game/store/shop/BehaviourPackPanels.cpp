/*
 * Shows the packs that BehaviourManager has on offer: one alone in a panel, all as pages in
 * another, and an entry button with a countdown. The views keep no record of what is on offer but
 * ask the manager again, on each update in the panels and on events in the button. A purchase goes
 * to IAPManager by the row's GoogleId; its grant ends the offer in the manager, and the views
 * follow from that.
 */
#include "game/store/shop/BehaviourPackPanels.h"

#include <strings.h>

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/AnimationUtility.h"
#include "game/framework/ui/UIManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BehaviourPackView)
REGISTER(BehaviourPackPanel)
REGISTER(BehaviourPackRollShowPanel)
REGISTER(BehaviourPackEntryBtn)

namespace {

BehaviourManager& Packs() { return *BehaviourManager::instance(); }
const cfg::IAPShopItem& RowOf(GiftTriggerType trigger) {
    return IAPShopManager::instance()->ConfigDic()[BehaviourManager::RowOf(trigger)];
}

GiftTriggerType TriggerIn(const PanelData& userData) {
    // Takes a std::string or, failing that, a C string. Without a name nothing matches, and the
    // value is read as the enum or its number.
    const std::string name = userData.Get<std::string>(userData.Get<const char*>(""));
    // Case does not count, so "triplefail" finds TripleFail. The copy gives strcasecmp the
    // terminated text it needs.
    for (const GiftTriggerType trigger : BehaviourManager::PriorityOrder)
        if (strcasecmp(name.c_str(), std::string(NameOf(trigger)).c_str()) == 0) return trigger;
    return userData.Get(GiftTriggerType(userData.Get<int>()));
}

}  // namespace

// --- one pack ---

void BehaviourPackView::Show(bool isShown) {
    SetActive(isShown);
    if (!isShown) return;
    contents->Show(RowOf(trigger));
    price->text = RowOf(trigger).ButtonText;
    // The countdown takes an end time, so the time left is added to the present.
    timeLeft->Run(Clock::Now() + Packs().TimeLeft(trigger), {}, &Countdown::Hours);
}

void BehaviourPacksPanelBase::OnInit(const PanelData&) {
    buyBtn1->onClick.Add(this, [this] { Buy(GiftTriggerType::TripleFail); });
    buyBtn2->onClick.Add(this, [this] { Buy(GiftTriggerType::Online30Min); });
    // The third button sells what is first in the enum and in Views(), so the buttons cannot be
    // wired by index.
    buyBtn3->onClick.Add(this, [this] { Buy(GiftTriggerType::EnergyLack); });
    for (const auto& button : {closeBtn1, closeBtn2, closeBtn3})
        button->onClick.Add(this, &BehaviourPacksPanelBase::ClosePanel);
}

void BehaviourPacksPanelBase::Buy(GiftTriggerType trigger) {
    IAPManager::instance()->BuyAndShow(RowOf(trigger).GoogleId, {this, &BehaviourPacksPanelBase::ClosePanel});
}

bool BehaviourPacksPanelBase::ShowsEnded() const {
    // Hidden views are passed over; otherwise a pack that was never on offer would count as ended.
    return std::ranges::any_of(Views(),
                               [](const auto& view) { return view->IsActive() && !Packs().IsActive(view->trigger); });
}

void BehaviourPackPanel::OnOpen(const PanelData& userData) {
    for (const auto& view : Views()) {
        view->Show(view->trigger == TriggerIn(userData));
        if (view->IsActive()) AnimationUtility::PopupInWithScale(&view->GetObject());
    }
}

void BehaviourPackPanel::OnUpdate() {
    if (ShowsEnded()) ClosePanel();
}

PanelData BehaviourPackPanel::SampleData() {
    // Starts the offer first, since OnUpdate closes the panel when its pack is not active.
    Packs().OnEnergyInsufficient();
    return GiftTriggerType::EnergyLack;
}

// --- all of them ---

void BehaviourPackRollShowPanel::OnInit(const PanelData& userData) {
    BehaviourPacksPanelBase::OnInit(userData);
    scrollRect->UseMoveMoveCenter(false, false, false);
    scrollRect->EndDragEvent.Add(this, [this] {
        currentIndex = SnapToPage(*scrollRect, width);
        toggleTool->SetOn(currentIndex);
    });
}

void BehaviourPackRollShowPanel::OnOpen(const PanelData&) {
    // The views are switched before the pages are arranged and counted, because both depend on
    // which are shown. The check for an empty panel comes last.
    EnergyLackPanel->Show(Packs().IsGiftActive_EnergyLack());
    TripleFailPanel->Show(Packs().IsGiftActive_TripleFail());
    Online30MinPanel->Show(Packs().IsGiftActive_Online30Min());
    currentIndex = 0;
    FitPages();
    toggleTool->SetCount(int(Packs().GetActiveGifts().size()));
    toggleTool->SetOn(currentIndex);
    CheckPanelClose();
}

void BehaviourPackRollShowPanel::FitPages() {
    width = GetObject().Size().x;
    for (const auto& view : Views()) view->GetObject().SetSize(GetObject().Size());
    ArrangeNow(scrollRect->content);
    // Page n lies n widths to the left: at 1920, page 2 puts the content at -3840.
    scrollRect->content->SetAnchoredPosition({-width * float(currentIndex), 0});
}

void BehaviourPackRollShowPanel::OnUpdate() {
    // Builds the pages anew without the ended pack and returns to the first page, or closes the
    // panel if none is left.
    if (ShowsEnded()) return OnOpen({});
    // One view speaks for all three, as FitPages gives them the same size. A difference means the
    // window has changed.
    if (EnergyLackPanel->GetObject().Size() != GetObject().Size()) FitPages();
}

void BehaviourPackRollShowPanel::CheckPanelClose() {
    if (std::ranges::none_of(Views(), [](const auto& view) { return view->GetObject().IsActiveSelf(); })) ClosePanel();
}

PanelData BehaviourPackRollShowPanel::SampleData() {
    // Packs whose cooldown still runs are not started again, so the sample may show fewer than
    // three.
    for (const GiftTriggerType trigger : BehaviourManager::PriorityOrder) Packs().TryActivateGift(trigger);
    return {};
}

// --- on the home screen ---

void BehaviourPackEntryBtn::Awake() {
    MainEntryBtnBase::Awake();
    // When the first pack ends, Refresh moves on to the next: with 2 and 5 hours left, the
    // countdown runs 2 hours, then starts again with 3.
    countdownText->ended.Add(this, &BehaviourPackEntryBtn::Refresh);
    GameModule::Event->Subscribe(this, &BehaviourPackEntryBtn::OnShopChanged);
}

void BehaviourPackEntryBtn::Refresh() {
    int64_t left = 0;
    SetActive(Packs().TryGetMinActiveTimeLeft(left));
    // With no pack left the button is hidden, and no countdown starts that would end at once.
    if (left > 0) countdownText->Run(Clock::Now() + left, {}, &Countdown::Hours);
}

void BehaviourPackEntryBtn::OnButtonClick() {
    if (Packs().GetActiveGifts().empty()) return Log::Info("[BehaviourPack] 活动未开启");
    GameModule::UI->OpenPanel(UIType::BehaviourRollShowPanel);
}
