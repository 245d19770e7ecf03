/*
 * Describes a gift in the opened box as a component with a list of styles, each tying a kind of
 * gift to the objects, picture and label that present it. The styles are filled in as fields, and
 * `Init` chooses among them for each gift it is given.
 */
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/persistence/economy/Gift.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/view/VisualStyleSet.h"

/// One gift in the row of an opened box.
class GiftBoxScreenGiftItem : public engine::Component {
public:
    /// How one kind of gift looks.
    struct GiftTypeStyle {
        FIELDS(GiftTypeStyle, engine::Record, giftType, powerupType, boosterType, chipTypeUsedForRepresentation,
               imageRepresentation, style, label)
        GiftType giftType = GiftType::Coins;
        // Read only when `giftType` is `Powerup`, as `boosterType` is only for `Booster`.
        PowerupType powerupType = PowerupType::Hammer;
        BoosterType boosterType = BoosterType::BombBooster;
        QzMatch3::ChipType chipTypeUsedForRepresentation{};
        engine::Ref<engine::Image> imageRepresentation;  // shows that chip; may be missing
        VisualStyleSet style;
        engine::Ref<engine::Label> label;

        bool IsApplicable(const Gift& gift) const;
        void Apply(const Gift& gift, int ratio) const;
    };
    FIELDS(GiftBoxScreenGiftItem, engine::Component, widgetsToHide, giftStyles)
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    // The order counts: the first style that fits is taken.
    std::vector<GiftTypeStyle> giftStyles;

    // `ratio` multiplies the written number and grants nothing. Items are reused, so each call
    // first hides what an earlier gift may have shown.
    void Init(const Gift& gift, int ratio);
};
