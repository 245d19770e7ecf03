/*
 * Turns one cell of the level into what its widget shows. Init copies the definition into `slot`,
 * and then the Show methods read that copy, each switching, colouring or labelling its own parts;
 * the generator and the portals need the whole level besides. A widget is used again for other
 * cells, so parts must be switched off as well as on. Being chosen is separate: isClick changes in
 * OnClickSlot alone and outlives Init.
 */
#include "game/match3_classic/editor/LevelEditorSlot.h"

#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(LevelEditorSlot)

using engine::Color;

void LevelEditorSlot::LayerSet::ShowLayer(int index) const {
    // With 3 layers, 5 shows the last sprite and -1 the first. Without an image or layers nothing
    // changes, so a sprite set earlier stays.
    if (image && !layers.empty()) image->sprite = layers[size_t(std::clamp(index, 0, int(layers.size()) - 1))];
}

void LevelEditorSlot::PortalDefinition::Init(int index, int total) const {
    QzUtil::SetActive(container, index >= 0);
    // Number 3 of 4 gives 0.75 of the way from lowColor to highColor. A total of 0, which ShowWays
    // passes for cells without portals, gives lowColor instead of a division by zero.
    const float part = total != 0 ? glm::clamp(float(index) / float(total), 0.f, 1.f) : 0;
    coloredImage->color = engine::Lerp(lowColor, highColor, part);
    label->text = fmt::format("{0} - {1}", index, suffix);
}

ChipType LevelEditorSlot::ContentOfHat(ChipType chipType) {
    switch (chipType) {
        case ChipType::MagicHat: return ChipType::BunnyChip;
        case ChipType::MagicHatBomb: return ChipType::Bomb;
        case ChipType::MagicHatSeekingMissle: return ChipType::SeekingMissle;
        case ChipType::MagicHatRocket: return ChipType::VerticalRocket;
        default: return ChipType::Unknown;
    }
}

engine::Ref<engine::Sprite> LevelEditorSlot::PictureOf(ChipType chipType, ItemColor itemColor) {
    // The settings have the booster's picture, which becomes either rocket.
    if (chipType == ChipType::VerticalRocket) return engine::Assets::Get<engine::Sprite>("match3/VerticalBomb");
    // These two are shown as the plain chip of their colour.
    const bool isChip = chipType == ChipType::RandomChip || chipType == ChipType::MonsterChip;
    const auto* display =
        Match3Settings::instance().GetChipDisplaySettings(isChip ? ChipType::Chip : chipType, itemColor);
    return display ? display->displaySprite : nullptr;
}

void LevelEditorSlot::Init(const LevelDefinition& level, const LevelDefinition::SlotDefinition& definition) {
    // Must come first, since the methods below read `slot` and not the parameter.
    slot = definition;
    QzUtil::SetActive(emptyContainer, slot.slotType == SlotType::Empty);
    QzUtil::SetActive(fillContainer, slot.slotType == SlotType::PlayingSpace);
    ShowGenerator(level);
    ShowGravity();
    ShowPiece();
    ShowCovers();
    ShowWalls();
    ShowWays(level);
    // The mark belongs to the widget and not to the cell, so a redraw keeps it on whichever cell
    // the widget shows now.
    QzUtil::SetActive(selected, isClick);
}

void LevelEditorSlot::OnClickSlot() {
    isClick = !isClick;
    QzUtil::SetActive(selected, isClick);
}

void LevelEditorSlot::ShowGenerator(const LevelDefinition& level) const {
    const bool hasSetup = std::ranges::count(level.generatorSetups, slot.position, &GeneratorSetup::position) > 0;
    // Black when no setup stands on this cell; otherwise the colour of its row, the same that the
    // setup's chips use.
    generatorSetupImage->color = hasSetup ? QzUtil::colorProvider.GetColor(slot.position.y) : Color(0, 0, 0, 1);
    QzUtil::SetActive(generatorContainer, slot.generatorSettings.isGeneratorOn);

    const int index = slot.generatorSettings.slotGeneratorSetupIndex;
    // An index without settings in the level adds no number to the text.
    const bool hasTable = level.GetGeneratorSlotSettings(index);
    const std::string name = slot.generatorSettings.generateOnlyBunnies ? "BUNNIES GEN" : "GEN";
    generatorText->text = hasTable ? fmt::format("{} - {}", name, index) : name;
    generatorText->color = hasTable ? Color(0, 1, 1, 1) : Color();
}

/// Plain falling is not worth an arrow. Where nothing falls, red ones warn.
void LevelEditorSlot::ShowGravity() const {
    const auto& gravity = slot.gravitySettings;
    const bool none = gravity.noGravity(), isPlayed = slot.slotType == SlotType::PlayingSpace;
    // Falling down alone leaves every arrow hidden. Down and left on a playing cell show both
    // arrows, and down with jumping shows the down arrow in jumpGravityColor.
    const bool isSpecial = gravity.up || gravity.left || gravity.right || gravity.canJumpWithGravity;
    // Without gravity all four arrows show, even on a cell that is not played.
    QzUtil::SetActive(downArrow, none || (gravity.down && isSpecial));
    QzUtil::SetActive(upArrow, none || (isPlayed && gravity.up));
    QzUtil::SetActive(leftArrow, none || (isPlayed && gravity.left));
    QzUtil::SetActive(rightArrow, none || (isPlayed && gravity.right));
    const Color color = none ? Color(1, 0, 0, 1) : gravity.canJumpWithGravity ? jumpGravityColor : normalGravityColor;
    for (const auto& image : coloredGravityImages) image->color = color;
}

void LevelEditorSlot::ShowPiece() const {
    const ChipType kind = slot.chipType;
    QzUtil::SetActive(chipContainer, slot.slotType == SlotType::PlayingSpace);
    // The general picture goes first, since the layer sets below may replace it. Whether the image
    // is shown is settled after both, by the sprite that is left.
    chipImage->sprite = PictureOf(kind, slot.itemColor);
    hatContentImage->sprite = PictureOf(ContentOfHat(kind), ItemColor::Unknown);
    // For pieces itemLevel is the index itself, counted from 0, unlike the levels in ShowCovers.
    if (kind == ChipType::BunnyChip) bunnyLeyerSet.ShowLayer(slot.itemLevel);
    if (kind == ChipType::RockBlocker) rockBlockLayerSet.ShowLayer(slot.itemLevel);
    if (kind == ChipType::SnowRockBlocker) snowRockLayerSet.ShowLayer(slot.itemLevel);
    if (kind == ChipType::CookiePickup) cookiePickupLayerSet.ShowLayer(slot.itemLevel);
    QzUtil::SetActive(chipImage, bool(chipImage->sprite));
    QzUtil::SetActive(hatContentImage, bool(hatContentImage->sprite));
    QzUtil::SetActive(holeContainer, slot.hasHoleInSlot());
    QzUtil::SetActive(randomChipContainer, kind == ChipType::RandomChip);

    moreMovesLabel->text = std::to_string(slot.moreMovesCount());
    QzUtil::SetActive(moreMovesLabel, kind == ChipType::MoreMovesChip);
    magicHatItemsCount->text = std::to_string(slot.magicHatItemsCount);
    // The number is shown for hats whose content has a picture, except the one that holds bunnies.
    QzUtil::SetActive(magicHatItemsCount, hatContentImage->sprite && kind != ChipType::MagicHat);
}

void LevelEditorSlot::ShowCovers() const {
    QzUtil::SetActive(carpetContainer, slot.hasCarpet);
    QzUtil::SetActive(bubbleContainer, slot.hasBubbles);
    QzUtil::SetActive(snowCoverContainer, slot.hasSnowCover());
    QzUtil::SetActive(netContainer, slot.hasNet());
    const auto layered = [](const engine::Ref<engine::Object>& container, const LayerSet& set, int level) {
        QzUtil::SetActive(container, level > 0);
        // Levels count from 1, so level 3 shows sprite 2. Level 0 asks for -1, which ShowLayer
        // turns into the first sprite of a hidden container.
        set.ShowLayer(level - 1);
    };
    layered(slotColorSlateContainer, slotColorSlateLevelSet, slot.colorSlateLevel);
    // iceLevel is heeded just when hasIce() says so; otherwise it counts as 0.
    layered(iceContainer, iceLayerSet, slot.hasIce() ? slot.iceLevel : 0);
    layered(boxContainer, boxLayerSet, slot.boxLevel);
    layered(basketContainer, basketLayerSet, slot.basketLevel);
    layered(chainContainer, chainLayerSet, slot.chainLevel);
}

void LevelEditorSlot::ShowWalls() const {
    const auto& walls = slot.wallSettings;
    QzUtil::SetActive(wallContainer, walls.up || walls.down || walls.left || walls.right);
    QzUtil::SetActive(wallUp, walls.up);
    QzUtil::SetActive(wallDown, walls.down);
    QzUtil::SetActive(wallLeft, walls.left);
    QzUtil::SetActive(wallRight, walls.right);
}

void LevelEditorSlot::ShowWays(const LevelDefinition& level) const {
    QzUtil::SetActive(exitForFallingChip, slot.isExitForFallingChip);
    QzUtil::SetActive(conveyorContainer, slot.isPartOfConveyor);
    const IntVector2 way = slot.conveyorDirection;
    const bool isDown = way == IntVector2::down || way == IntVector2::right;  // turned, down points to the right
    // Both pointers stay hidden while the direction is not set. Up and left share the other one.
    QzUtil::SetActive(conveyorContainerDown, slot.isConveyorDirectionSet() && isDown);
    QzUtil::SetActive(conveyorContainerUp, slot.isConveyorDirectionSet() && !isDown);
    conveyorContainer->SetLocalAngles({0, 0, way.x != 0 ? 90 : 0});

    if (!portalContainer) return;
    // The level's count is asked for just when the cell has a portal. Init still runs for both
    // ends, because it is what hides them.
    const int total = slot.isPortalEntrance() || slot.isPortalExit() ? level.portalIndexCount() : 0;
    enterPortal.Init(slot.portalEntranceIndex, total);
    exitPortal.Init(slot.portalExitIndex, total);
    // Right is asked first, so it wins when gravity goes both ways.
    portalContainer->SetLocalAngles({0, 0, slot.gravitySettings.right ? 90 : slot.gravitySettings.left ? 270 : 0});
}

}  // namespace QzMatch3
