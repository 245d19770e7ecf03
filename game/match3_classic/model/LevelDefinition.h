#pragma once
#include "engine/core/Fields.h"
#include "game/persistence/economy/BoosterConfig.h"
#include "game/shared/match3/ChipType.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

ENUM(SlotType, int, Empty, PlayingSpace)
ENUM(GoalType, int, CollectItems)
ENUM(SuggestMoveType, int, Normal, BombsFirst, HorizontalVerticalMissleFirst, SeekingMissleFirst, PreferBombs,
     MatchesWithoutPowerupCreate, GoodOnFirstAndLast2)
ENUM(ShowPotentialMatchSetting, int, ShowFast, AllowToThink, AllowToThinkIncrease, MediumSpeed, FastMedium)
ENUM(Orientation, int, Horizontal, Vertical)
ENUM(ButtonType, int, None, PowerUpButton, DiceUI)
ENUM(ForceTutorialType, int, None, BoardGuide, GoalGuide, PowerupGuide, PowerupOpenClickMask)
ENUM(DialogPosType, int, Top, Center, Bottom)

/// What is to be collected; a count below 1 means all that are there at the start.
struct GoalConfig {
    FIELDS(GoalConfig, engine::Record, goalType, chipType, itemColor, collectCount)
    GoalType goalType = GoalType::CollectItems;
    ChipType chipType = ChipType::Chip;
    ItemColor itemColor = ItemColor::Red;
    int collectCount = 0;

    bool isCollectAllPresentAtStart() const { return collectCount < 1; }
    /// They can be counted together. Only plain chips are told apart by colour.
    bool IsCompatible(const GoalConfig& other) const {
        return goalType == other.goalType && chipType == other.chipType &&
               (chipType != ChipType::Chip || itemColor == other.itemColor);
    }
};
struct GoalsDefinition {
    FIELDS(GoalsDefinition, engine::Record, movesCount, goals)
    int movesCount = 0;
    std::vector<GoalConfig> goals;
};

/// One line of a table from which new chips are drawn.
struct ChipSetting {
    FIELDS(ChipSetting, engine::Record, chipType, itemColor, weight)
    ChipType chipType = ChipType::Chip;
    ItemColor itemColor = ItemColor::Red;
    float weight = 1;
};
/// The first chips of a generator, in their order.
struct GeneratorSetup {
    struct GeneratorChipSetup {
        FIELDS(GeneratorChipSetup, engine::Record, itemColor)
        ItemColor itemColor = ItemColor::Red;
    };
    FIELDS(GeneratorSetup, engine::Record, position, chips)
    IntVector2 position;
    std::vector<GeneratorChipSetup> chips;
};
/// A table of their own for some generators: `weight` percent of their chips come from it.
struct GeneratorSlotSettings {
    FIELDS(GeneratorSlotSettings, engine::Record, weight, hasIce, iceLevel, chipSettings)
    float weight = 0;
    bool hasIce = false;
    int iceLevel = 0;
    std::vector<ChipSetting> chipSettings;
};
/// When further falling pickups come, one entry each.
struct ExtraFallingElements {
    struct ExtraFallingElement {
        FIELDS(ExtraFallingElement, engine::Record, minMovesBeforeActive, minCreatedChipsBeforeReactivate)
        int minMovesBeforeActive = 0, minCreatedChipsBeforeReactivate = 0;
    };
    FIELDS(ExtraFallingElements, engine::Record, fallingElementsList)
    std::vector<ExtraFallingElement> fallingElementsList;
};

/// A designer's description of one board: its cells, its goals and what enters. In data the cells are drawn (see
/// LevelDrawing.h); the rest are the members below.
class LevelDefinition {
public:
    struct Size {
        FIELDS(Size, engine::Record, width, height)
        int width = 12, height = 12;
    };

    /// How a cell brings in new chips.
    struct GeneratorSettings {
        FIELDS(GeneratorSettings, engine::Record, isGeneratorOn, generateOnlyBunnies, maxFallingElementsToGenerate,
               chipTag, slotGeneratorSetupIndex)
        bool isGeneratorOn = false, generateOnlyBunnies = false;
        int maxFallingElementsToGenerate = 0;
        int chipTag = 0;                   // of the falling pickups it makes
        int slotGeneratorSetupIndex = -1;  // its table in generatorSlotSettings
        bool operator==(const GeneratorSettings&) const = default;
    };
    /// Where the pieces of a cell go.
    struct GravitySettings {
        FIELDS(GravitySettings, engine::Record, up, down, left, right, canJumpWithGravity)
        bool up = false, down = true, left = false, right = false;
        bool canJumpWithGravity = false;  // over gaps

        bool noGravity() const { return !(up || down || left || right); }
        bool operator==(const GravitySettings&) const = default;
    };
    struct WallSettings {
        FIELDS(WallSettings, engine::Record, up, down, left, right)
        bool up = false, down = false, left = false, right = false;

        bool operator==(const WallSettings&) const = default;

        // --- the game itself calls none of these ---
        bool isWallActive() const { return up || down || left || right; }
        bool noWall() const { return !isWallActive(); }
    };

    struct SlotDefinition {
        FIELDS(SlotDefinition, engine::Record, generatorSettings, gravitySettings, wallSettings, slotType, chipType,
               chipTag, itemColor, netLevel, magicHatItemsCount, boxLevel, hasBubbles, holeBlocker, snowCoverLevel,
               basketLevel, iceLevel, hasCarpet, chainLevel, itemLevel, isPartOfConveyor, portalEntranceIndex,
               portalExitIndex, conveyorDirection, isExitForFallingChip, colorSlateLevel, colorSlateColor,
               colorSlateSpriteName)
        IntVector2 position;
        GeneratorSettings generatorSettings;
        GravitySettings gravitySettings;
        WallSettings wallSettings;
        SlotType slotType = SlotType::Empty;
        ChipType chipType = ChipType::RandomChip;
        int chipTag = 0;
        ItemColor itemColor = ItemColor::Unknown;
        int netLevel = 0;
        int magicHatItemsCount = 0;
        int boxLevel = 0;
        bool hasBubbles = false;
        bool holeBlocker = false;
        int snowCoverLevel = 0;
        int basketLevel = 0;
        int iceLevel = 0;
        bool hasCarpet = false;
        int chainLevel = 0;
        int itemLevel = 0;  // layers of a rock, a character or a more-moves piece
        bool isPartOfConveyor = false;
        int portalEntranceIndex = -1, portalExitIndex = -1;
        IntVector2 conveyorDirection;
        bool isExitForFallingChip = false;
        int colorSlateLevel = 0;
        engine::Color colorSlateColor{0, 0, 0, 0};
        std::string colorSlateSpriteName;

        bool isPortalEntrance() const { return portalEntranceIndex >= 0; }
        bool isPortalExit() const { return portalExitIndex >= 0; }
        bool hasHoleInSlot() const { return chipType == ChipType::EmptyConveyorSpace || holeBlocker; }
        bool hasSnowCover() const { return snowCoverLevel > 0; }
        bool hasChain() const { return chainLevel > 0; }
        bool hasBox() const { return boxLevel > 0; }
        bool hasBasket() const { return basketLevel > 0; }
        bool hasNet() const { return netLevel > 0; }
        bool hasIce() const { return iceLevel >= 1 && chipType != ChipType::EmptyChipSlot; }
        int moreMovesCount() const { return chipType == ChipType::MoreMovesChip ? itemLevel + 1 : 0; }
        bool needsToBeGenerated() const {
            return chipType == ChipType::RandomChip ||
                   (chipType == ChipType::MonsterChip && itemColor == ItemColor::RandomColor);
        }
        bool isConveyorDirectionSet() const { return conveyorDirection != IntVector2::zero && isPartOfConveyor; }
        bool IsMonsterInSlot(const LevelDefinition& level) const {
            return level.monsterElements.HasElementsUnderPosition(position);
        }
        bool isMoveSuspended(const LevelDefinition& level) const;
        bool isFormingMatchesSuspended(const LevelDefinition& level) const;
        bool operator==(const SlotDefinition&) const = default;

        // --- the game itself calls none of these ---
        bool hasColorSlate() const { return colorSlateLevel > 0; }
    };

    struct ChipGenerationSettings {
        FIELDS(ChipGenerationSettings, engine::Record, chipSettings)
        std::vector<ChipSetting> chipSettings;
        bool isConfigured() const { return !chipSettings.empty(); }
    };

    /// A rectangle of cells that grows to the right of and down from its position.
    struct BurriedElement {
        FIELDS(BurriedElement, engine::Record, position, size, orientation)
        IntVector2 position, size{1, 1};
        Orientation orientation = Orientation::Horizontal;

        IntVector2 oppositeCornerPosition() const;
        bool ContainsPosition(IntVector2 at) const;
    };
    /// It eats chips of its colour.
    struct MonsterElement {
        FIELDS(MonsterElement, engine::Record, position, size, itemColor, numberToCollect)
        IntVector2 position, size{1, 1};
        ItemColor itemColor = ItemColor::Red;
        int numberToCollect = 0;

        IntVector2 oppositeCornerPosition() const;
        bool ContainsPosition(IntVector2 at) const;
    };
    template <class Element> struct Elements {
        FIELDS(Elements, engine::Record, elements)
        std::vector<Element> elements;

        bool HasElementsUnderPosition(IntVector2 position) const {
            for (const Element& element : elements)
                if (element.ContainsPosition(position)) return true;
            return false;
        }

        // --- the game itself calls none of these ---
        /// LevelEdits moves each by itself, as some stay and some fall off the board.
        void MoveByOffset(IntVector2 offset) {
            for (Element& element : elements) element.position = element.position + offset;
        }
        int CountAllElements() const {
            int cells = 0;
            for (const Element& element : elements) cells += element.size.x * element.size.y;
            return cells;
        }
    };
    using BurriedElements = Elements<BurriedElement>;
    using MonsterElements = Elements<MonsterElement>;

    struct PowerUpTutorial {
        FIELDS(PowerUpTutorial, engine::Record, powerupType, buttonType)
        PowerupType powerupType = PowerupType::Hammer;
        ButtonType buttonType = ButtonType::None;
    };
    struct ForceTutorialInfo {
        FIELDS(ForceTutorialInfo, engine::Record, tutorialType, tutorialDescription, highlightSlot, litColor,
               slotMaskSize, dialogPosType)
        ForceTutorialType tutorialType = ForceTutorialType::None;
        std::string tutorialDescription;
        std::vector<IntVector2> highlightSlot;
        ItemColor litColor = ItemColor::Unknown;  // pieces of this colour are lit as well, wherever they lie
        engine::Vec2 slotMaskSize{0};
        DialogPosType dialogPosType = DialogPosType::Top;
    };
    /// A move that is taught.
    struct TutorialMatch {
        FIELDS(TutorialMatch, engine::Record, isEnabled, matchingSlots, slotToSwipe, exchangeSlot, powerupTutorial,
               isPowerUp, isForceTutorial, forceTutorialInfo)
        bool isEnabled = false;
        std::vector<IntVector2> matchingSlots;
        IntVector2 slotToSwipe, exchangeSlot;
        PowerUpTutorial powerupTutorial;
        bool isPowerUp = false, isForceTutorial = false;
        ForceTutorialInfo forceTutorialInfo;

        bool Contains(IntVector2 position) const;

        // --- the game itself calls none of these ---
        void OffsetAllSlots(IntVector2 offset);
    };

    /// Made of the cells' numbers; the cells belong to the level.
    struct Portal {
        const SlotDefinition* entranceSlot = nullptr;
        const SlotDefinition* exitSlot = nullptr;

        bool isValid() const { return entranceSlot && exitSlot; }
        bool HasEntranceIndex(int index) const { return entranceSlot && entranceSlot->portalEntranceIndex == index; }
        bool HasExitIndex(int index) const { return exitSlot && exitSlot->portalExitIndex == index; }
    };

    /// A straight run of a belt.
    struct ConveyorBeltLinearSegment {
        std::vector<const SlotDefinition*> slotList;  // in the order of travel

        const SlotDefinition& enterSlot() const { return *slotList.front(); }
        const SlotDefinition& exitSlot() const { return *slotList.back(); }
        IntVector2 direction() const { return enterSlot().conveyorDirection; }
        IntVector2 exitPosition() const { return exitSlot().position + direction(); }
        bool ContainsPosition(IntVector2 position) const;
    };
    struct ConveyorBelt {
        std::vector<const SlotDefinition*> slots;  // in the order of travel
        std::vector<ConveyorBeltLinearSegment> segmentList;
        bool isLoop = false;

        const ConveyorBeltLinearSegment& firstSegment() const { return segmentList.front(); }
        const ConveyorBeltLinearSegment& lastSegment() const { return segmentList.back(); }
        IntVector2 firstPosition() const { return firstSegment().enterSlot().position; }

        // --- the game itself calls none of these ---
        IntVector2 lastPosition() const { return lastSegment().exitSlot().position; }
    };
    /// Those that can run; a belt that runs into another, or over a place without a cell, is reported and left out.
    class ConveyorBelts {
    public:
        std::vector<ConveyorBeltLinearSegment> linearSegmentsList;
        std::vector<ConveyorBelt> conveyorBeltList;

        void Init(const LevelDefinition& level);
        bool IsPartOfConveyor(IntVector2 position) const;

    private:
        using Segment = ConveyorBeltLinearSegment;
        void CreateConveyorBeltsFromSegments();
        const Segment* SegmentPriorTo(const Segment& segment) const;  // the first that ends in it, or null
        const Segment* SegmentAfter(const Segment& segment) const;    // the one that it ends in, or null
        const Segment& HeadOf(const Segment& segment) const;
    };

    FIELDS(LevelDefinition, engine::Record, name, nextLevelName, prevLevelName, lockLevelForEditing, versionIndex,
           description, notes, tags, suggestMoveType, suggestMoveSetting, numChips, generationSettings,
           isPowerupPlacementSuspended, tutorialMatches, isPreventingGeneratorChipMatching,
           useChanceToNotPreventChipMatching, chanceToNotPreventChipMatching, burriedElements, monsterElements, goals,
           extraFallingElements, generatorSetups, generatorSlotSettings)

    std::string name;
    std::string nextLevelName, prevLevelName;  // for designers, as the next four
    bool lockLevelForEditing = false;
    std::string description, notes, tags;
    int64_t versionIndex = 0;  // counts the editor's changes
    Size size;
    SuggestMoveType suggestMoveType = SuggestMoveType::Normal;
    ShowPotentialMatchSetting suggestMoveSetting = ShowPotentialMatchSetting::ShowFast;
    int numChips = 5;  // the first so many colours, unless generationSettings names others
    ChipGenerationSettings generationSettings;
    bool isPowerupPlacementSuspended = false;    // the player's boosters are not placed on this board
    std::vector<TutorialMatch> tutorialMatches;  // the entry n is taught after n moves
    bool isPreventingGeneratorChipMatching = false;
    bool useChanceToNotPreventChipMatching = false;
    float chanceToNotPreventChipMatching = 50;  // percent
    std::vector<SlotDefinition> slots;          // x + width * y
    BurriedElements burriedElements;
    MonsterElements monsterElements;
    GoalsDefinition goals;
    ExtraFallingElements extraFallingElements;
    std::vector<GeneratorSetup> generatorSetups;
    std::vector<GeneratorSlotSettings> generatorSlotSettings;

    /// A copy to play on: without what only designers need.
    LevelDefinition Clone() const;

    SlotDefinition* GetSlot(IntVector2 position);
    const SlotDefinition* GetSlot(IntVector2 position) const {
        return const_cast<LevelDefinition*>(this)->GetSlot(position);
    }
    void SetSlot(IntVector2 position, SlotDefinition slot) {
        slots[size_t(position.x + size.width * position.y)] = std::move(slot);
    }
    /// Adds the cells that the size asks for, and numbers them all.
    void EnsureSizeAndInit();
    const GeneratorSlotSettings* GetGeneratorSlotSettings(int index) const;
    int colorCount() const { return std::clamp(numChips, 1, int(ItemColor::Gray) + 1); }  // there are no more
    int portalIndexCount() const;
    std::vector<Portal> GetAllPortals() const;
    ConveyorBelts GetConveyorBelts() const;
    /// Makes single cells of all buried elements.
    void ExchangeBurriedElementsForSmallOnes();

    // --- the game itself calls none of these ---
    /// How many pieces of that kind the level begins with. Goals are counted on its board, by Match3Goals.
    int CountChips(ChipType chipType) const;
};

}  // namespace QzMatch3

/// Levels are read and written with their cells drawn.
template <> struct engine::Mapping<QzMatch3::LevelDefinition> {
    static void Read(QzMatch3::LevelDefinition& to, const Data& data, Reading& reading);
    static Data Write(const QzMatch3::LevelDefinition& from);
    static void Copy(QzMatch3::LevelDefinition& to, const QzMatch3::LevelDefinition& from, const Copies&) { to = from; }
};
