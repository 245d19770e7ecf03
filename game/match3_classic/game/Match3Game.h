#pragma once
#include "engine/core/Event.h"
#include "game/match3_classic/game/BoardShow.h"
#include "game/match3_classic/game/InputAffectorExport.h"
#include "game/match3_classic/game/Match3Board.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/ExtraFallingChips.h"
#include "game/match3_classic/model/HeuristicAIPlayer.h"
#include "game/match3_classic/model/Match3Goals.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/match3/QuestCollectData.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

/// What is destroyed as one match.
struct IslandDestroyArguments {
    Slots allSlots;
    SlotDestroyParams slotDestroyParams;
    Slot* slotWherePowerupIsCreated = nullptr;
    ChipType powerupToCreate = ChipType::Unknown;
    int matchComboIndex = 0;
};
struct GoalCollectParams {
    GoalBase* goal = nullptr;
    const SlotDestroyParams* destroyParams = nullptr;
};

/// Runs one board: builds it from a level, steps everything on it and says how it ends. It plays by itself, whether
/// somebody looks or not. Equal steps, seeds and moves give the same game.
class Match3Game : public engine::Managed {
public:
    explicit Match3Game(Match3GameParams params = {});
    ~Match3Game() override;

    static constexpr float step = 1.0f / 60;

    const Match3GameParams initParams;
    LevelDefinition level;
    std::unique_ptr<Match3Board> board;
    Match3Goals goals;
    ExtraFallingChips extraFallingChips;
    HeuristicAIPlayer aiPlayer;
    QuestCollectData collectData;
    BoardShow show;
    Match3Settings& settings() const { return *settings_; }

    // --- its life ---
    void CreateBoard(LevelDefinition level);
    void StartGame();
    /// Makes as many steps as the time asks for.
    void Update(float frameTime);
    void StepSymulation(float deltaTime, int iteration = 0);
    void SuspendGame() { board->isUpdateSuspended = true; }
    void ResumeGame() { board->isUpdateSuspended = false; }
    void QuitGame() { board->isGameEnded = board->isInteractionSuspended = true; }
    void ContinueGameAfterAddMoves(int movesCount);
    engine::Event<bool> ended;          // won or lost
    void RecolorBoard();                // every plain chip gets a new colour, so that there are moves
    std::function<int()> movesOfStage;  // what is left, where several boards share their moves
    int MovesRemaining() const;

    // --- moves; false when they are not possible now ---
    bool TapOnSlot(IntVector2 position, std::shared_ptr<SwapParams> swapParams = {});
    bool TrySwitchSlots(const SwitchSlotsArguments& arguments);
    bool TrySwitchSlots(IntVector2 pos1, IntVector2 pos2, bool instant) {
        return TrySwitchSlots({pos1, pos2, instant});
    }
    bool TrySwitchSlots(const Slot* slot1, const Slot* slot2, bool instant) {
        return slot1 && slot2 && TrySwitchSlots(slot1->position, slot2->position, instant);
    }
    void TryShowSwitchNotPossible(IntVector2 pos1, IntVector2 pos2);
    engine::Ref<class PlayerInput> input;
    bool isInputActive = false;  // a finger is on the board

    // --- how it stands ---
    bool isHudEnabled() const { return !initParams.isHudDissabled; }
    bool isUserInteractionSuspended() const { return isConveyorSuspended() || board->powerupAnimationsInProgress > 0; }
    bool isConveyorSuspended() const;
    bool isOutOfMoves() const { return MovesRemaining() < 1; }
    bool isAnySlotMoving() const;
    bool isBoardFullySettled() const;

    // --- slots and places; a slot is one unit wide, the board stands around the origin ---
    Slot* GetSlot(IntVector2 position) const { return board->GetSlot(position); }
    Slots GetAllPlayingSlots() const;
    Slot* FirstSlotOnDirection(IntVector2 from, IntVector2 direction) const;  // `from` itself counts
    Slot* LastSlotOnDirection(Slot* origin, IntVector2 direction) const;
    int SlotsDistanceToEndOfBoard(IntVector2 position, IntVector2 direction) const;
    engine::Vec2 LocalPositionOfCenter(IntVector2 position) const { return position.ToVector2() - BoardCenter(); }
    IntVector2 ClosestBoardPositionFromLocalPosition(engine::Vec2 position) const;
    void AddLockToAllSlots(Lock& lock) const;

    // --- areas; slots column by column from the left, each from the bottom ---
    Slots GetArea(IntVector2 center, int radius) const;       // a square
    Slots GetCrossArea(IntVector2 center, int radius) const;  // a diamond
    Slots GetCross(IntVector2 center, int radius) const;      // the square, and its columns and rows all over the board
    Slots GetBombArea(IntVector2 center, int radius) const { return GetCrossArea(center, radius); }
    Slots GetHorizontalLine(IntVector2 center) const;
    Slots GetVerticalLine(IntVector2 center) const;
    static constexpr int SeekingMissleCrossRadius = 1;
    Slots GetSeekingMissleArea(IntVector2 center) const { return GetCrossArea(center, SeekingMissleCrossRadius); }
    Slots GetAreaOfEffect(ChipType chipType, IntVector2 center) const;
    Slots SlotsInDiscoBallDestroy(ItemColor itemColor, bool replaceWithBombs) const;
    ItemColor BestItemColorForDiscoBomb(bool replaceWithBombs) const;  // the commonest

    // --- pieces; each is put into its slot ---
    engine::Ref<Chip> CreateChipInSlot(Slot& slot, ChipType chipType, ItemColor itemColor);
    engine::Ref<Chip> CreatePowerupInSlot(Slot& slot, ChipType chipType) {
        return CreateChipInSlot(slot, chipType, ItemColor::Unknown);
    }
    engine::Ref<Chip> CreateCharacterInSlot(Slot& slot, ChipType chipType, int itemLevel);
    engine::Ref<Chip> CreateFallingElement(Slot& slot, ChipType chipType) {
        return CreatePowerupInSlot(slot, chipType);
    }
    void AddIceToSlot(Slot& slot, int iceLevel);

    // --- matches ---
    void ProcessMatches(const Matches& matches, std::shared_ptr<SwapParams> swapParams = {});
    /// The end of a match: its slots are destroyed, those beside them feel it, and a powerup may come of it.
    void FinishDestroySlots(IslandDestroyArguments& arguments);
    void ApplySlotGravityForAllSlots();
    /// Looks for all moves that are possible now; each step does.
    void FindMoves();
    bool preventAutomatchesIfPossible() const;
    bool strictAsPossibleToprevent() const;
    /// A new chip should make no match by itself.
    bool IsPreventAutomatedMachesIfPossible();
    int RandomRange(int min, int max) { return board->RandomRange(min, max); }

    // --- what reaches the player ---
    /// For quests and the season battle.
    void AddCollectChip(const Chip& chip);
    engine::Event<const QuestCollectData::ChipItem&> chipCollected;  // so many of that kind and colour by now
    void OnUserMadeMove();
    engine::Event<> userMadeMove, moveSettled;  // a move counts; the board is still after it
    engine::Event<GoalBase&> goalCollected;     // one piece more for that goal
    void OnPickupGoal(const GoalCollectParams& collected);
    void OnCollectedMoreMoves(int count) { board->collectedAdditionalMoves += count; }
    void OnCollectCoin() { ++board->currentCoins; }
    void OnScoreAdded(int score) { board->userScore += score; }
    void Play(SFXType sound, int variation = 0) const;

private:
    engine::Vec2 BoardCenter() const { return (board->size - IntVector2{1, 1}).ToVector2() * 0.5f; }
    void BuildSlot(const LevelDefinition::SlotDefinition& definition);
    void BuildPiece(Slot& slot, const LevelDefinition::SlotDefinition& definition);
    void BuildCovers(Slot& slot, const LevelDefinition::SlotDefinition& definition);
    void LinkSlots();
    std::vector<ItemColor> ColorsOfLevel() const;
    bool ProcessIsland(Island& island, const std::shared_ptr<SwapParams>& swapParams);
    Slot* SlotForPowerup(const Island& island, const SwapParams* swapParams) const;
    bool IsWaitingForNeighbour(const Island& island) const;
    void CheckEndGameConditions();
    void EndGame(bool isWin);
    void ShuffleBoard();
    engine::Routine DoShuffleBoardAnimation();
    bool Recolor(bool generateFlowerChips);

    engine::Ref<Match3Settings> settings_;
    engine::Routine shuffleBoardAnimation_;
    bool gameStarted_ = false;
    float rest_ = 0;
};

}  // namespace QzMatch3
