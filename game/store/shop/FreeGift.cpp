#include "game/store/shop/FreeGift.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/shared/format/DateUtility.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

namespace {
ShopModel& Model() { return IAPShopManager::model(); }
}  // namespace

int FreeGift::Taken() const { return DateUtility::IsNewDay(Model().*lastTaken_) ? 0 : Model().*taken_; }

int64_t FreeGift::RemainTime(int refreshMinutes) const {
    return Taken() <= 1 ? 0 : Model().*lastTaken_ + refreshMinutes * Clock::minute - Clock::Now();
}

bool FreeGift::ResetOnNewDay() {
    if (Model().*lastTaken_ == 0 || !DateUtility::IsNewDay(Model().*lastTaken_)) return false;
    Model().*taken_ = 0;
    Model().*lastTaken_ = 0;
    return true;
}

void FreeGift::Take(std::function<void()> grant) {
    const auto take = [this, grant = std::move(grant)] {
        if (Left() <= 0) return;  // several videos were asked for
        Model().*taken_ = Taken() + 1;
        // A clock that is behind must not make today look like a new day.
        Model().*lastTaken_ = std::max(Model().*lastTaken_, Clock::Now());
        grant();
    };
    if (Taken() == 0)
        take();
    else
        GameModule::Ads->ShowReward(AdsRewardType::Shop, take);
}
