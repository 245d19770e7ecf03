/*
 * Declares the widget that draws a single cell and remembers whether it is chosen. Its public
 * parts are listed in FIELDS, while the cell's data and the mark are private state. A caller gives
 * it a cell with Init, flips the mark with OnClickSlot and reads both back through SlotInfo and
 * IsSelected. The two static lookups need no widget, so other parts of the editor use them for
 * their own pictures.
 */
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

/// One cell in the editor: what the level says of it, with all that players never see.
class LevelEditorSlot : public engine::Component {
public:
    /// A picture with one sprite for each number of layers.
    struct LayerSet {
        FIELDS(LayerSet, engine::Record, image, layers)
        engine::Ref<engine::Image> image;
        // Ordered by level, lowest first; an index past the end shows the last.
        std::vector<engine::Ref<engine::Sprite>> layers;

        void ShowLayer(int index) const;  // the nearest one that it has
    };
    struct PortalDefinition {
        FIELDS(PortalDefinition, engine::Record, container, lowColor, highColor, coloredImage, suffix, label)
        engine::Ref<engine::Object> container;
        engine::Color lowColor, highColor;  // by its number
        // This image and the label must be set wherever portalContainer is, as Init writes to them
        // even for a portal that it hides.
        engine::Ref<engine::Image> coloredImage;
        std::string suffix;
        engine::Ref<engine::Label> label;

        void Init(int index, int total) const;  // hidden below 0
    };
    FIELDS(LevelEditorSlot, engine::Component, normalGravityColor, jumpGravityColor, magicHatItemsCount,
           generatorContainer, generatorText, generatorSetupImage, upArrow, downArrow, leftArrow, rightArrow,
           coloredGravityImages, emptyContainer, fillContainer, wallContainer, wallLeft, wallRight, wallUp, wallDown,
           chipContainer, chipImage, hatContentImage, holeContainer, randomChipContainer, netContainer, iceContainer,
           basketContainer, boxContainer, chainContainer, slotColorSlateContainer, iceLayerSet, conveyorContainer,
           conveyorContainerDown, conveyorContainerUp, exitForFallingChip, moreMovesLabel, bubbleContainer,
           snowCoverContainer, basketLayerSet, boxLayerSet, chainLayerSet, bunnyLeyerSet, rockBlockLayerSet,
           snowRockLayerSet, cookiePickupLayerSet, slotColorSlateLevelSet, portalContainer, enterPortal, exitPortal,
           carpetContainer, selected)

    engine::Ref<engine::Object> emptyContainer, fillContainer, carpetContainer, slotColorSlateContainer;
    LayerSet slotColorSlateLevelSet;

    engine::Ref<engine::Object> chipContainer, holeContainer, randomChipContainer;
    // Each is hidden when PictureOf finds nothing for it.
    engine::Ref<engine::Image> chipImage, hatContentImage;
    // The first is a label; the number of the same name is in the slot's definition.
    engine::Ref<engine::Label> magicHatItemsCount, moreMovesLabel;
    // Just the set of the cell's own kind is asked, with itemLevel as index.
    LayerSet bunnyLeyerSet, rockBlockLayerSet, snowRockLayerSet, cookiePickupLayerSet;  // these show on chipImage

    engine::Ref<engine::Object> netContainer, bubbleContainer, snowCoverContainer;
    engine::Ref<engine::Object> iceContainer, basketContainer, boxContainer, chainContainer;
    // Level 1 shows the first sprite of these, and level 0 hides the container.
    LayerSet iceLayerSet, basketLayerSet, boxLayerSet, chainLayerSet;
    engine::Ref<engine::Object> wallContainer, wallLeft, wallRight, wallUp, wallDown;

    engine::Ref<engine::Object> generatorContainer, exitForFallingChip;
    engine::Ref<engine::Label> generatorText;
    // Takes the colour of the cell's row if a setup stands there, else black.
    engine::Ref<engine::Image> generatorSetupImage;
    // The red for a cell without gravity is not a field; ShowGravity has it fixed.
    engine::Color normalGravityColor, jumpGravityColor{0, 1, 0, 1};
    engine::Ref<engine::Object> upArrow, downArrow, leftArrow, rightArrow;
    // All of them get one colour, whichever arrows are shown.
    std::vector<engine::Ref<engine::Image>> coloredGravityImages;
    // The first is turned as a whole for conveyors that run sideways, so two pointers are enough
    // for four directions.
    engine::Ref<engine::Object> conveyorContainer, conveyorContainerDown, conveyorContainerUp;
    // May be missing, and then neither portal is touched.
    engine::Ref<engine::Object> portalContainer;
    PortalDefinition enterPortal, exitPortal;
    engine::Ref<engine::Object> selected;

    // Copies the definition, so the caller's may go away or change afterwards. The mark is kept.
    void Init(const LevelDefinition& level, const LevelDefinition::SlotDefinition& definition);
    void OnClickSlot();
    bool IsSelected() const { return isClick; }
    // Refers into the widget, so the next Init changes what it shows; copy it to keep it longer.
    const LevelDefinition::SlotDefinition& SlotInfo() const { return slot; }

    /// What a hat of that kind brings out; Unknown for other pieces.
    static ChipType ContentOfHat(ChipType chipType);
    /// None for what has no picture.
    static engine::Ref<engine::Sprite> PictureOf(ChipType chipType, ItemColor itemColor);

private:
    void ShowGenerator(const LevelDefinition& level) const;
    void ShowGravity() const;
    void ShowPiece() const;
    void ShowCovers() const;
    void ShowWalls() const;
    void ShowWays(const LevelDefinition& level) const;

    LevelDefinition::SlotDefinition slot;
    // Says whether the cell is chosen, not whether it is being pressed.
    bool isClick = false;
};

}  // namespace QzMatch3
