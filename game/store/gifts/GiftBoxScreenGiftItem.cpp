/*
 * Shows one gift by picking the style that fits it. `Init` hides the optional widgets, then
 * applies the first entry of `giftStyles` that `IsApplicable` accepts, which switches objects,
 * sets the picture and writes the amount.
 */
#include "game/store/gifts/GiftBoxScreenGiftItem.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"
#include "game/store/Texts.h"

using namespace QzMatch3;

REGISTER(GiftBoxScreenGiftItem)

bool GiftBoxScreenGiftItem::GiftTypeStyle::IsApplicable(const Gift& gift) const {
    // The powerup or booster is compared only for a gift of that kind; a style for coins fits
    // whatever its other two fields hold.
    return giftType == gift.giftType && (giftType != GiftType::Powerup || powerupType == gift.powerupType) &&
           (giftType != GiftType::Booster || boosterType == gift.boosterType);
}

void GiftBoxScreenGiftItem::GiftTypeStyle::Apply(const Gift& gift, int ratio) const {
    style.Apply();
    if (imageRepresentation) {
        const auto* chip =
            Match3Settings::instance().GetChipDisplaySettings(chipTypeUsedForRepresentation, ItemColor::Uncolored);
        // Without settings for the chip the picture keeps the sprite it had.
        if (chip) imageRepresentation->sprite = chip->displaySprite;
    }
    // Energy is counted in hours, the rest in pieces: at a ratio of 3, two hours become 6 and two
    // hammers "x6".
    QzUtil::ChangeText(label, giftType == GiftType::Energy ? Worded("{0}hr", ratio * gift.hours)
                                                           : fmt::format("x{0}", ratio * gift.amount));
}

void GiftBoxScreenGiftItem::Init(const Gift& gift, int ratio) {
    QzUtil::Hide(widgetsToHide);
    SetActive(true);
    for (const GiftTypeStyle& style : giftStyles)
        if (style.IsApplicable(gift)) return style.Apply(gift, ratio);
    engine::Log::Error("NO APPLICABLE STYLE!!!");
}
