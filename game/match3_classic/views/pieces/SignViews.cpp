/*
 * Sets up signs from lists made by a designer or from the display settings of chips. Feather and
 * saucer run their Init on every Follow, so it has to give the same result when repeated; slate
 * and generator have no Follow and are filled by a call to Init.
 */
#include "game/match3_classic/views/pieces/SignViews.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(ChipFeatherBehaviour)
REGISTER(FlyingSaucerBehaviour)
REGISTER(SlotColorSlateBehaviour)
REGISTER(SpecialGeneratorBehaviour)

void ChipFeatherBehaviour::Init(ItemColor itemColor) {
    // Every entry of this colour is painted; renderers of other entries keep the colour they have.
    for (const FeatherColor& one : colors)
        if (one.itemColor == itemColor && one.spriteRenderer) one.spriteRenderer->color = one.color;
}

void FlyingSaucerBehaviour::Init(ChipType chipType, ItemColor itemColor) {
    for (const VisualStyle& style : visualStyles)
        QzUtil::SetActive(style.visualItems, style.IsApplicable(chipType, itemColor));
    const auto* display = Match3Settings::instance().GetChipDisplaySettings(chipType, itemColor);
    // Without display settings the icon keeps the sprite it had.
    if (iconSprite && display) iconSprite->sprite = display->displaySprite;
}

void SlotColorSlateBehaviour::Init(const std::string& spriteName) {
    // A name that is not in the list hides all sprites.
    for (const NamedSprite& one : sprites) QzUtil::SetActive(one.sprite, one.spriteName == spriteName);
}

void SpecialGeneratorBehaviour::Init(const GeneratorSlotSettings& settings) {
    const auto& chips = settings.chipSettings;
    for (size_t i = 0; i < chips.size(); ++i) {
        const auto* display = Match3Settings::instance().GetChipDisplaySettings(chips[i].chipType, chips[i].itemColor);
        if (!display || !display->displaySprite) {
            engine::Log::Info("MISSING DISPLAY FOR {}", engine::NameOf(chips[i].chipType));
            continue;
        }
        const auto icon = pool.Next<engine::SpriteRenderer>();
        if (!icon) continue;
        // Each chip gets an equal share of the width: 0.9 for three is 0.3 each, with middles at
        // -0.3, 0 and 0.3. A chip skipped above still counts, so its place stays empty.
        const float share = availableSize / float(chips.size());
        icon->GetObject().SetLocalPosition({-availableSize / 2 + share * (float(i) + 0.5f), 0, 0});
        // Fitted by width alone: a sprite 1.2 wide in a share of 0.3 is scaled to 0.25, and its
        // height follows.
        icon->GetObject().SetLocalScale(share / display->displaySprite->Bounds().size.x);
        icon->sprite = display->displaySprite;
    }
}

}  // namespace QzMatch3
