#include "game/store/shop/PurchasePopUpController.h"

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/Pass.h"

using namespace engine;

namespace {

struct PassOffer {
    IAPItemIndex pass;
    UIType panel;
};
constexpr PassOffer offers[] = {{IAPItemIndex::Week, UIType::WeekPurchasePopUp},
                                {IAPItemIndex::BattlePass, UIType::BattlePassPurchasePopUp},
                                {IAPItemIndex::Month, UIType::MonthPurchasePopUp}};

bool CanOffer(IAPItemIndex index) {
    const Pass* pass = Pass::Of(index);
    return pass && Match3StagesDB::instance()->passedStages() > pass->UnlockLevel() && pass->CanBuy();
}

}  // namespace

void PurchasePopUpController::ShowPurchasePopUp() {
    Preferences& stored = Application::Current().storage->preferences;
    const Date now = Date::Of(Clock::Now());
    const std::string today = fmt::format("{:04}-{:02}-{:02}", now.year, now.month, now.day);
    if (!stored.Has("PlayerFirstTimeDay")) stored.SetString("PlayerFirstTimeDay", today);
    if (stored.GetString("PlayerFirstTimeDay") == today || stored.GetString("PlayerPrefsTodayKey") == today) return;
    if (ABTestConfig::NewbieType > 1) return;

    const int last = stored.GetInt("TodayShowPopUpNumKey", -1);
    for (int i = 1; i <= 3; ++i) {
        const int next = (last + i) % 3;
        if (!CanOffer(offers[next].pass)) continue;
        PopupQueueData::AddDataToQueue({offers[next].panel});
        stored.SetInt("TodayShowPopUpNumKey", next);
        stored.SetString("PlayerPrefsTodayKey", today);
        return;
    }
}
