#include "game/garage/MainEntryButtons.h"
#include "game/shared/QzUtil.h"
#include "game/store/gifts/DailyGiftsScreen.h"
#include "game/store/gifts/GiftsDefinitionDB.h"

using namespace engine;
using QzMatch3::NavigationManager;

/// The way from the home screen to the calendar. Its badge says that today's gift waits.
class DailyGiftsEntryButton : public MainEntryBtnBase {
    FIELDS(DailyGiftsEntryButton, MainEntryBtnBase, badge)
public:
    Ref<Object> badge;

    void Refresh() override { QzUtil::SetActive(badge, !GiftsDefinitionDB::instance()->dailyGifts.IsTakenToday()); }
    void OnClick() override {
        NavigationManager::instance()->Push(NavigationManager::instance()->GetObject<DailyGiftsScreen>());
    }
    void OnEnable() override { Refresh(); }  // also when the player comes back from there
};
REGISTER(DailyGiftsEntryButton)
