#include "game/store/shop/OfferView.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/shared/format/QzFormat.h"
#include "game/shared/QzUtil.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(OfferView)

namespace {

/// What a label stands on goes with its text.
void Write(const Ref<Label>& label, const std::string& text) {
    if (!label) return;
    label->SetKey(text);
    label->GetObject().Parent()->SetActive(!text.empty());
}

bool IsLimited(const Offer& offer) {
    const auto& ids = ShopManager::limitedIds;
    return offer.table == OfferTable::Shop && std::find(std::begin(ids), std::end(ids), offer.id) != std::end(ids);
}

}  // namespace

void OfferView::Show(int newId) {
    id = newId;
    Refresh();
}

bool OfferView::NeedShowItemView() const {
    const auto offer = Offer::Of(table, id);
    return offer && offer->CanBuy();
}

void OfferView::Refresh() {
    if (!id) return;  // nothing was chosen yet
    const auto offer = Offer::Of(table, id);
    if (!offer) return Log::Error("{} sells row {}, which does not exist.", Name(), id);
    price->SetKey(offer->Price());
    if (timeLeft) {
        timeLeft->GetObject().Parent()->SetActive(IsLimited(*offer));
        if (IsLimited(*offer)) timeLeft->Run(Clock::Now() + GameModule::ShopManager->GetIAPLimitRemainTime());
    }
    if (std::exchange(shownId_, id) == id) return;

    Write(title, offer->title);
    Write(off, offer->off);
    Write(words, offer->pass ? fmt::format("{}Words", NameOf(*offer->pass)) : "");
    QzUtil::SetActive(onlyOnce,
                      id == (table == OfferTable::Shop ? ShopManager::starterSaleId : IAPShopManager::starterId));
    if (!offer->icon.empty()) QzUtil::SetSprite(picture, Assets::Get<Sprite>(offer->icon));
    cells_.Reset(thing, things);
    int64_t sum = 0;
    for (const Reward& reward : offer->Rewards()) {
        if (reward.RewardType == RewardType::Coins) {
            sum += reward.Amount;
        } else if (thing) {
            cells_.Next<RewardItemView>()->SetItemInfo(reward);
        }
    }
    Write(coins, sum ? QzFormat::FormatPrice(sum, false) : "");
}

void OfferView::Buy() {
    const auto offer = Offer::Of(table, id);
    if (!offer) return;
    ProductAnalyticsTrack::IndependentEventRecord(place + offer->productId);
    offer->Buy([self = Ref<OfferView>(this)] {
        if (self) self->bought();
    });
}
