/*
 * Draws the progress towards the first gift box not yet given, and opens that box on a click.
 * `Init` reads everything anew from `GiftsDefinitionDB`, so it serves each refresh; with no box
 * left it hides the whole container.
 */
#include "game/store/gifts/GiftBoxDisplay.h"

#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"
#include "game/store/gifts/GiftBoxScreen.h"
#include "game/store/gifts/GiftsDefinitionDB.h"

REGISTER(GiftBoxDisplay)

void GiftBoxDisplay::Init() {
    const auto* box = GiftsDefinitionDB::instance()->currentGift();
    QzUtil::SetActive(mainContainer, box != nullptr);
    if (!box) return;
    const auto [passed, needed] = box->stagesPassedDescriptor();
    QzUtil::SetFill(fillSprite, box->progress());
    QzUtil::ChangeText(countLabel, fmt::format("{0}/{1}", passed, needed));
    QzUtil::SetActive(buttonContainer, box->isAvailableToCollect());
}

void GiftBoxDisplay::ButtonCallback_OnClick() {
    const auto* box = GiftsDefinitionDB::instance()->currentGift();
    // A click before the box is ready merely redraws.
    if (!box || !box->isAvailableToCollect()) return Init();
    // `box` points into the table's list, so its gifts can still be read below when the claim has
    // made another box the current one.
    box->ClaimGifts();
    QzMatch3::NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show(
        {.title = "Gift Box", .giftsDefinition = box->gifts});
}
