#include "game/store/shop/ShopExposurePanel.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/shared/QzUtil.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"
#include "game/store/Texts.h"

using namespace engine;

REGISTER(ShopExposureItemView)
REGISTER(ShopExposurePanel)

namespace {

using Rows = IAPShopManager;
constexpr float secondsPerPage = 5;
constexpr int firstTipId = 100;

int PassedStages() { return Match3StagesDB::instance()->passedStages(); }

bool IsOffered(int id) {
    const WeeklyMonthBonusManager& cards = *GameModule::WeeklyMonthBonusManager.Get();
    switch (id) {
        case Rows::weekId:
            return cards.IsWeekUnlockLevel() && cards.GetWeekState().state == WeekMonthState::NoPurchased;
        case Rows::monthId:
            return cards.IsMonthUnlockLevel() && cards.GetMonthState().state == WeekMonthState::NoPurchased;
        case Rows::battlePassId: return GameModule::ShopManager->CanBuyPassShopItem(IAPItemIndex::BattlePass);
        default: return IAPShopManager::instance()->CanBuyIAPItem(id);
    }
}

}  // namespace

// --- a card ---

void ShopExposureItemView::Init(int id) {
    configId = id;
    const cfg::IAPShopItem& config = IAPShopManager::instance()->ConfigDic()[id];
    QzUtil::SetActive(battlePassLook, id == Rows::battlePassId);
    QzUtil::SetActive(weeklyLook, id == Rows::weekId);
    QzUtil::SetActive(monthlyLook, id == Rows::monthId);
    QzUtil::SetActive(starterLook, id == Rows::starterId);
    QzUtil::SetActive(onlyonceText, id == Rows::starterId);
    WriteOrHide(tittleGroup, tittleText, config.Tittle);
    QzUtil::SetSprite(picture, Assets::Get<Sprite>(config.IconPath));
    contents->Show(config);
    buyButtonText->text = config.ButtonText;
    buyButton->onClick.Clear();
    buyButton->onClick.Add(this, &ShopExposureItemView::Buy);
}

void ShopExposureItemView::SetBattlePassParam(int index) {
    QzUtil::SetActive(extraMovesBadge, index == 0 || index == 2);
    QzUtil::SetActive(extraLivesBadge, index == 1 || index == 2);
}

void ShopExposureItemView::Buy() {
    const std::string& productId = IAPShopManager::instance()->ConfigDic()[configId].GoogleId;
    ProductAnalyticsTrack::IndependentEventRecord("2" + productId);
    IAPManager::instance()->BuyAndShow(productId, {this, &ShopExposureItemView::OnBought});
}

void ShopExposureItemView::OnBought() {
    if (configId == Rows::weekId) GameModule::Event->Fire(ShowWeeklyEventArgs::Create());
    if (configId == Rows::monthId) GameModule::Event->Fire(ShowMonthlyEventArgs::Create());
    if (const auto panel = GetInParents<ShopExposurePanel>()) panel->Refresh();
}

// --- what is offered ---

void ShopExposurePanel::Init(ShopExposurePanelType type, std::function<void()> action) {
    emptyAction = std::move(action);
    if (!isInit) {
        switch (type) {
            case ShopExposurePanelType::PreGameDialog: battlepassType = 2; break;
            case ShopExposurePanelType::Continue: battlepassType = 0; break;
            case ShopExposurePanelType::BuyBoosterDialog: break;
            case ShopExposurePanelType::RefillLive: battlepassType = 1; break;
            default: throw std::out_of_range("type");
        }
        if (type == ShopExposurePanelType::PreGameDialog)
            configIds = {Rows::starterId, Rows::battlePassId};
        else
            configIds = {Random::Effects().Range(Rows::starterId, Rows::monthId + 1), 4, 5};
        for (const int id : configIds) itemsDic[id] = Clone(card, scrollRect->content);
        isInit = true;
        GameModule::Event->Subscribe(this, &ShopExposurePanel::OnShopChanged);
    }
    Refresh();
}

void ShopExposurePanel::Check() {
    needshowItemIds.clear();
    std::ranges::copy_if(configIds, std::back_inserter(needshowItemIds), IsOffered);
}

bool ShopExposurePanel::NeedShow() {
    if (PassedStages() < UnlockLevels::UnlessReduced(UnlockLevels::Table().shopOffers)) return false;
    Check();
    return !needshowItemIds.empty();
}

void ShopExposurePanel::Refresh() {
    const size_t before = needshowItemIds.size();
    Check();
    if (before > 0 && needshowItemIds.empty()) QzUtil::Call(emptyAction);
    for (const auto& [id, view] : itemsDic) {
        view->SetActive(std::ranges::count(needshowItemIds, id) > 0);
        view->Init(id);
        if (id == Rows::starterId) view->SetBattlePassParam(battlepassType);
    }
    toggleTool->SetCount(int(needshowItemIds.size()));
    if (before != needshowItemIds.size()) ShowPage(0, 0);
}

/// An order may also arrive when its buyer has stopped waiting.
void ShopExposurePanel::OnShopChanged(ShopPanelRreshEventArgs&) {
    const bool showsTips = !needshowItemIds.empty() && needshowItemIds.front() >= firstTipId;
    if (IsActive() && !showsTips) Refresh();
}

void ShopExposurePanel::SetBattlePassParam(int type) {
    battlepassType = type;
    if (itemsDic.contains(Rows::starterId)) itemsDic[Rows::starterId]->SetBattlePassParam(type);
}

void ShopExposurePanel::SetNeedshowItemIdsAndItemsDic(const std::vector<std::pair<int, Ref<Object>>>& pages) {
    needshowItemIds.clear();
    for (const auto& [index, page] : pages) needshowItemIds.push_back(firstTipId + index);
    toggleTool->SetCount(int(pages.size()));
    startPageJumpNum = int(pages.size()) < PassedStages() ? 0 : std::max(0, PassedStages() - 1);  // the newest tip
}

// --- pages ---

void ShopExposurePanel::Begin() {
    scrollRect->UseMoveMoveCenter(false, false, false);  // the wheel turns a page, too
    scrollRect->BeginDragEvent.Add(this, [this] {
        onDrag = true;
        turning_.Kill();
    });
    scrollRect->EndDragEvent.Add(this, &ShopExposurePanel::OnEndDrag);
}

void ShopExposurePanel::OnEnable() {
    onDrag = false;
    ShowPage(std::exchange(startPageJumpNum, 0), 0);
}

void ShopExposurePanel::ShowPage(int index, float seconds) {
    currentIndex = index;
    scorllTimer = secondsPerPage;
    toggleTool->SetOn(index);
    turning_.Kill();
    turning_ = Tween::MoveAnchored(scrollRect->content, {-width * float(index), 0}).Over(seconds).Ease(Ease::InOutSine);
}

void ShopExposurePanel::Update() {
    const int pages = int(needshowItemIds.size());
    if (scorllTimer <= 0 && !onDrag && pages > 1) ShowPage((currentIndex + 1) % pages, 0.5f);
    scorllTimer -= Time::Delta();
}

void ShopExposurePanel::OnEndDrag() {
    currentIndex = SnapToPage(*scrollRect, width);
    toggleTool->SetOn(currentIndex);
    scorllTimer = secondsPerPage;
    onDrag = false;
}
