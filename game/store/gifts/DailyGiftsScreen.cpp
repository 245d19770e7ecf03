/*
 * Lays out the week around today's gift as six small cards and a big one, and turns a tap into
 * that gift. `Init` runs at each `OnEnable` and places the cards anew from `GiftsDefinitionDB`. A
 * tap closes the calendar; if today's gift still waits, it also opens `GiftBoxScreen` with it and
 * counts the day as taken.
 */
#include "game/store/gifts/DailyGiftsScreen.h"

#include "game/shared/QzUtil.h"
#include "game/store/gifts/GiftBoxScreen.h"
#include "game/store/gifts/GiftsDefinitionDB.h"
#include "game/store/Texts.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(DailyGiftsScreenGiftCard)
REGISTER(DailyGiftsScreen)

namespace {
constexpr int daysShown = 7;

GiftsDefinitionDB::DailyGifts& Days() { return GiftsDefinitionDB::instance()->dailyGifts; }

/// Of the week that today's gift belongs to.
int FirstDayShown() {
    // The integer division rounds down to the start of a week: index 9 gives 9 / 7 * 7 = 7, so the
    // cards run from index 7 to 13 and read "Day 8" to "Day 14".
    const auto* today = Days().currentDailyGift();
    return today ? today->index / daysShown * daysShown : 0;
}
}  // namespace

void DailyGiftsScreenGiftCard::Init(int index, float giftScale, bool isSelected) {
    QzUtil::Hide(widgetsToHide);
    QzUtil::ChangeText(label, Worded("Day {0}", index + 1));
    QzUtil::SetScale(gift, Vec3(giftScale));
    if (isSelected) selectedStyle.Apply();
    QzUtil::SetAlpha(canvasGroup, isSelected ? 1 : alphaWenNotSelected);
}

void DailyGiftsScreen::Init() {
    const Vec2 small = smallGiftPanels.prefabSizeDelta(), big = bigGiftPanels.prefabSizeDelta();
    const Vec2 room = GetObject().Size() * screenSizePercent;
    const float gap = float(padding), width = 3 * small.x + big.x + 3 * gap;
    // Takes the tighter of width and height, and the 1 keeps a small calendar from being blown up.
    // A calendar 1200 wide with room for 900 is scaled to 0.75, unless its height asks for less.
    scalingTransform->SetLocalScale(std::min({room.x / width, room.y / big.y, 1.f}));

    const auto place = [first = FirstDayShown()](ComponentPool& pool, int day, float x, float y) {
        const auto card = pool.Next<DailyGiftsScreenGiftCard>();
        card->Init(first + day, 1, Days().IsSelected(first + day));
        card->GetObject().SetLocalPosition({x, y, 0});
    };
    smallGiftPanels.Clear();
    bigGiftPanels.Clear();
    for (int day = 0; day < daysShown - 1; ++day) {
        // Three columns and two rows: day 4 lands in column 1, row 1. The row is subtracted below,
        // so the second row lies lower.
        const float column = float(day % 3), row = float(day / 3);
        place(smallGiftPanels, day, -width / 2 + (column + 0.5f) * small.x + (column - 1) * gap,
              (0.5f - row) * small.y - (row - 1) * gap);
    }
    place(bigGiftPanels, daysShown - 1, -width / 2 + 3 * small.x + 2 * gap + big.x / 2, 0);
    // Has to follow the last `place`, since cards not asked for by then count as unused.
    smallGiftPanels.HideNotUsed();
    bigGiftPanels.HideNotUsed();
}

/// Midnight may come while it is open.
void DailyGiftsScreen::Update() {
    if (hint) hint->SetKey(Days().IsTakenToday() ? "ComeBackTomorrow" : "TapToOpen");
}

void DailyGiftsScreen::ButtonCallback_OnBackgroundClick() {
    const Ref<NavigationManager> screens = NavigationManager::instance();
    const auto* today = Days().currentDailyGift();
    // With an empty gift list, or after today's gift was taken, the tap just leaves the screen.
    if (!today || Days().IsTakenToday()) return screens->Pop(true);
    screens->Pop(false);
    // Nothing is granted here. `isGranted` stays false, so the box screen grants the gifts itself
    // when it is enabled.
    screens->GetObject<GiftBoxScreen>()->Show({.title = Worded("Day {0} gift", today->index + 1),
                                               .onComplete = [] { NavigationManager::instance()->Pop(true); },
                                               .giftsDefinition = today->gifts});
    // From here on `IsTakenToday` holds, so another tap today gives nothing.
    Days().OnClaimedDailyCoins();
}
