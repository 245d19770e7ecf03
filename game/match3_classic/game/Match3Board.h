#pragma once
#include "game/match3_classic/game/Match3GameParams.h"
#include "game/match3_classic/model/BoardAction.h"
#include "game/match3_classic/model/BoardRandom.h"
#include "game/match3_classic/model/Bubbles.h"
#include "game/match3_classic/model/BurriedElements.h"
#include "game/match3_classic/model/CarpetSpread.h"
#include "game/match3_classic/model/Matches.h"
#include "game/match3_classic/model/MonsterElements.h"
#include "game/match3_classic/model/PopulateBoard.h"
#include "game/match3_classic/model/PotentialMatches.h"
#include "game/match3_classic/model/PowerupMoves.h"
#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

/// A piece that is about to come.
struct ChipCreateParams {
    ChipType chipType = ChipType::Unknown;
    ItemColor itemColor = ItemColor::Unknown;
    bool hasIce = false;
    int iceLevel = 0;
};

/// The state of one board: its slots, what goes on there, what was found, and the counters of the game on it.
class Match3Board {
public:
    Match3Board(IntVector2 size, LevelDefinition::ChipGenerationSettings generationSettings);
    Match3Board(const Match3Board&) = delete;

    // --- slots; row 0 is the bottom row ---
    const IntVector2 size;
    int Index(IntVector2 position) const { return position.x + size.x * position.y; }
    IntVector2 PositionFromIndex(int index) const {
        return size.x ? IntVector2{index % size.x, index / size.x} : IntVector2{index, 0};
    }
    bool IsInBoard(IntVector2 p) const { return p.x >= 0 && p.y >= 0 && p.x < size.x && p.y < size.y; }
    bool IsOutOfBoard(IntVector2 position) const { return !IsInBoard(position); }
    int DistanceOutsideBoard(IntVector2 position) const;
    Slot* GetSlot(IntVector2 position) const {
        return IsInBoard(position) ? slots[size_t(Index(position))].get() : nullptr;
    }  // null for a hole
    void SetSlot(IntVector2 position, std::unique_ptr<Slot> slot) { slots[size_t(Index(position))] = std::move(slot); }
    std::vector<std::unique_ptr<Slot>> slots;
    Slots sortedSlotsUpdateList;  // those nearest to the end of a fall first

    // --- what goes on ---
    ActionManager actionManager;                // the board is at work as long as there is one
    ActionManager nonChangeStateActionMenager;  // what only shows something: hints, lessons
    std::vector<std::unique_ptr<BoardComponent>> boardComponents;
    void Add(std::unique_ptr<BoardComponent> component) { boardComponents.push_back(std::move(component)); }
    BubblesBoardComponent* bubblesBoardComponent = nullptr;  // one of them
    BurriedElements burriedElements;
    MonsterElements monsterElements;
    CarpetSpread carpet;

    // --- what was found in this step ---
    FindMatches findMatches, findMatchesOutside;  // the second one is for trials
    PotentialMatches potentialMatches;
    PowerupCombines powerupCombines;
    PowerupActivations powerupActivations;
    int currentMatchesCount = 0;

    // --- new pieces ---
    PopulateBoard populateBoard;
    std::vector<ItemColor> availableColors;
    const LevelDefinition::ChipGenerationSettings generationSettings;
    BoardRandom randomProvider;
    int generatedChipsCount = 0;
    int RandomRange(int min, int max) { return randomProvider.Range(min, max); }
    float RandomRange(float min, float max) { return randomProvider.Range(min, max); }
    /// Colours that came twice in a row are passed over where others are left.
    ItemColor RandomColor(ItemColor colorToIgnore = ItemColor::Unknown) { return RandomChip(colorToIgnore).itemColor; }
    ChipCreateParams RandomChip(ItemColor colorToIgnore);
    /// From a generator's own table; Unknown when the level's is to be taken.
    ChipCreateParams RandomChip(const GeneratorSlotSettings* settings);

    // --- time and moves ---
    int64_t currentFrameIndex = 0;
    float currentTime = 0, currentDeltaTime = 0;
    int userMovesCount = 0, lastSettledMove = 0;
    float lastTimeWhenUserMadeMove = 0;
    int64_t lastFrameWhenUserMadeMove = 0;
    int additionalMoves = 0, collectedAdditionalMoves = 0;
    int totalAdditionalMoves() const { return additionalMoves + collectedAdditionalMoves; }
    int userScore = 0;
    int64_t currentCoins = 0;
    GameStats gameStats;

    /// Matches since the last move; each call counts one.
    void AddMatch();
    void ResetMatchesInBoard() { matchesInBoard = {userMovesCount, 1}; }
    int currentMoveMatches() const { return matchesInBoard.matchesCount; }
    /// Batches of matches that followed one another closely.
    struct TimedCounter {
        float timeLeft = 0;
        int eventCount = 0;
        void OnUserMadeMove() { *this = {15, 0}; }
        void OnEvent() { *this = {15, eventCount + 1}; }
        void Update(float deltaTime) {
            if ((timeLeft -= deltaTime) <= 0) *this = {};
        }
    } matchCounter;

    // --- how it stands ---
    bool isGameEnded = false;
    bool isBoardSettled = false;
    bool isShufflingBoard = false;
    bool isEndConditionReached = false, ignoreEndConditions = false;
    bool isInteractionSuspended = false, isUpdateSuspended = false, isGameSoundsSuspended = false;
    bool isPowerupSelectionActive = false;  // the player chooses where a powerup goes
    int powerupAnimationsInProgress = 0;
    bool isInteractionSuspendedBecausePowerupAnimation() const { return powerupAnimationsInProgress > 0; }
    bool isDirtyInCurrentFrame = false;  // a slot has changed in this step
    bool isAnyConveyorMoveSuspended = false;
    int moveCountWhenConveyorTookAction = 0;
    bool hasMoreMoves = false;
    int powerupTutorialIndex = 0;

private:
    const ChipSetting& PickByWeight(const std::vector<ChipSetting>& settings, ItemColor colorToIgnore);
    struct MatchesInBoard {
        int currentMove = 0, matchesCount = 0;
    } matchesInBoard;
};

}  // namespace QzMatch3
