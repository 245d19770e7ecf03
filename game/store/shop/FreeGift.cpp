#include "game/store/shop/FreeGift.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/shared/timing/TimeSpan.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

namespace {
ShopModel& Model() { return IAPShopManager::model(); }
}  // namespace

int FreeGift::Taken() const { return TimeSpan::IsNewDay(Model().*lastTaken_) ? 0 : Model().*taken_; }

int64_t FreeGift::RemainTime(int refreshMinutes) const {
    return Taken() <= 1 ? 0 : TimeSpan{Model().*lastTaken_, refreshMinutes * Clock::minute}.Left();
}

void FreeGift::Take(std::function<void()> grant) {
    const auto take = [this, grant = std::move(grant)] {
        if (Left() <= 0) return;  // several videos were asked for
        const int before = Taken();
        Model().*taken_ = before + 1;
        // A clock that is behind must not make today look like a new day when it is right again.
        Model().*lastTaken_ = before ? std::max(Model().*lastTaken_, Clock::Now()) : Clock::Now();
        grant();
    };
    if (Taken() == 0)
        take();
    else
        GameModule::Ads->ShowReward(AdsRewardType::Shop, take);
}
