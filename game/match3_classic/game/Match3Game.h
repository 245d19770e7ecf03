#pragma once
#include "engine/core/Event.h"
#include "game/match3_classic/actions/DestroyMatchingIslandAction.h"
#include "game/match3_classic/game/AddMovesCtrl.h"
#include "game/match3_classic/game/BoardShow.h"
#include "game/match3_classic/game/InputAffectorExport.h"
#include "game/match3_classic/game/Match3Board.h"
#include "game/match3_classic/game/TutorialSlotHighlighter.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/ExtraFallingChips.h"
#include "game/match3_classic/model/HeuristicAIPlayer.h"
#include "game/match3_classic/model/Match3Goals.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/match3_classic/screen/PowerupsDB.h"
#include "game/shared/match3/QuestCollectData.h"
#include "game/shared/sound/QzSoundSystem.h"

struct GetRewardEventArgs;
namespace engine {
class Camera;
}

namespace QzMatch3 {

class GameScreen;
class GoalsPanel;
class PlayerInput;
class ShowPotentialMatchAction;
class ShowTutorialMaskAction;
struct PlacementCompleteArguments;
struct WinScreenArguments;

struct GoalCollectParams {
    GoalBase* goal = nullptr;
    const SlotDestroyParams* destroyParams = nullptr;
};

/// Runs one board: builds it from a level, steps everything on it and says how it ends. It plays by itself, whether
/// somebody looks or not. Equal steps, seeds and moves give the same game.
class Match3Game : public engine::Managed {
public:
    using Routine = engine::Routine;
    using TutorialMatch = LevelDefinition::TutorialMatch;
    struct CreateBoardArguments {
        LevelDefinition level;
        engine::Vec3 offset;  // from the stage's play area, into which it is fitted
    };
    struct StartGameArguments {
        bool putBoosters = false;  // the player's own; those of a win streak come anyway
    };

    /// A board without a stage around it needs no Init.
    explicit Match3Game(Match3GameParams params = {});
    ~Match3Game() override;

    static constexpr float step = 1.0f / 60;

    Match3GameParams initParams;
    LevelDefinition level;
    std::unique_ptr<Match3Board> board;
    Match3Goals goals;
    ExtraFallingChips extraFallingChips;
    HeuristicAIPlayer aiPlayer;
    BoardShow show;
    static Match3Settings& settings() { return Match3Settings::InThisFrame(); }

    // --- its place in a scene; all of it is missing for a board that stands in none ---
    engine::Ref<GameScreen> gameScreen;
    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::Object> gameObject;      // a stage scrolls it
    engine::Ref<engine::Object> boardContainer;  // below it; its space is the board's
    engine::Ref<engine::Object> goMask;
    engine::Ref<PlayerInput> input;
    TutorialSlotHighlighter tutorialHighlighter;
    /// Its objects are destroyed: it lets go of them, and of whatever else could keep it.
    void LeaveScene();

    // --- its life ---
    void Init(engine::Ref<engine::Camera> camera, engine::Ref<GameScreen> screen, Match3GameParams params);
    void CreateBoard(CreateBoardArguments arguments);
    void CreateBoard(LevelDefinition definition) { CreateBoard({std::move(definition), engine::Vec3(0)}); }
    void StartGame(StartGameArguments arguments);
    void StartGame() { StartGame(StartGameArguments()); }
    /// Once a frame: makes as many steps as the time asks for.
    void Update(float frameTime);
    void StepSymulation(float deltaTime, int iteration = 0);
    /// Runs on to its first wait at once, and on with every frame.
    void StartRoutine(Routine routine);
    void SuspendGame() { board->isUpdateSuspended = true; }
    void ResumeGame() { board->isUpdateSuspended = false; }
    void SuspendGameSounds() { board->isGameSoundsSuspended = true; }
    void QuitGame();
    engine::Event<bool> ended;  // won or lost: for a board that no stage hears
    bool gameStarted = false;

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
    void TryShowSwitchNotPossible(const SwitchSlotsArguments& arguments) {
        TryShowSwitchNotPossible(arguments.pos1, arguments.pos2);
    }
    bool isInputActive = false;  // a finger is on the board

    // --- the powerups that the player owns ---
    /// Lets the player place it, and answers true then; offers it when there is none.
    bool Callback_ShowActivatePowerup(const PowerupsDB::PowerupDefinition& powerup);
    void Callback_OnPlacePowerup(const PlacementCompleteArguments& completeArguments);
    void Callback_OnBuyPowerupComplete(bool success);

    // --- how it stands ---
    bool isHudEnabled() const { return !initParams.isHudDissabled; }
    bool isStepping() const { return gameStarted && !board->isUpdateSuspended && !board->isShufflingBoard; }
    bool isUserInteractionSuspended() const;
    bool isBubblesSuspended() const { return board->isGameEnded || board->isInteractionSuspended; }
    bool isConveyorSuspended() const;
    bool isConveyorMoving() const;
    int MovesRemaining() const;  // the boards of a stage share theirs
    bool isOutOfMoves() const { return MovesRemaining() < 1; }
    bool isAnySlotMoving() const;
    bool isBoardFullySettled() const;
    /// About how many cells of progress the level still asks for.
    int TotalSlotsGoalsRemainingCount() const;

    // --- slots and places; the board stands around the origin of its space ---
    static constexpr engine::Vec2 slotPhysicalSize{1, 1};
    Slot* GetSlot(IntVector2 position) const { return board->GetSlot(position); }
    Slots GetAllPlayingSlots() const;
    Slot* FirstSlotOnDirection(IntVector2 from, IntVector2 direction) const;  // `from` itself counts
    Slot* LastSlotOnDirection(Slot* origin, IntVector2 direction) const;
    int SlotsDistanceToEndOfBoard(IntVector2 position, IntVector2 direction) const;
    engine::Vec2 bottomLeft() const { return (IntVector2{1, 1} - board->size).ToVector2() * slotPhysicalSize * 0.5f; }
    engine::Vec2 LocalPositionOfCenter(IntVector2 position) const {
        return bottomLeft() + position.ToVector2() * slotPhysicalSize;
    }
    IntVector2 ClosestBoardPositionFromLocalPosition(engine::Vec2 position) const;
    IntVector2 BoardPositionFromLocalPosition(engine::Vec2 position) const;       // the centre below and left of it
    IntVector2 BoardPositionFromLocalPositionRound(engine::Vec2 position) const;  // halves go to the even cell
    engine::Vec2 WorldToBoardPosition(engine::Vec3 worldPoint) const;
    engine::Vec3 LocalToWorldPosition(engine::Vec2 localPoint) const;
    float boardContainerScale() const { return boardContainer ? boardContainer->LocalScale().x : 1; }
    /// Where a part of the display is seen; above the board when there is none.
    engine::Vec2 LocalPositionOf(const engine::Ref<engine::Object>& widget) const;
    void AddLockToAllSlots(Lock& lock) const;

    // --- areas; slots column by column from the left, each from the bottom ---
    Slots GetArea(IntVector2 center, int radius) const;       // a square
    Slots GetCrossArea(IntVector2 center, int radius) const;  // a diamond
    Slots GetCross(IntVector2 center, int radius) const;      // the square, and its columns and rows all over the board
    Slots GetBombArea(IntVector2 center, int radius) const { return GetCrossArea(center, radius); }
    /// What half a rocket reaches from there, the nearest first; `from` itself counts.
    Slots GetRocketPath(IntVector2 from, IntVector2 direction) const;
    /// Both halves, along a direction.
    Slots GetLine(IntVector2 center, IntVector2 direction) const;
    Slots GetHorizontalLine(IntVector2 center) const { return GetLine(center, IntVector2::right); }
    Slots GetVerticalLine(IntVector2 center) const { return GetLine(center, IntVector2::up); }
    static constexpr int SeekingMissleCrossRadius = 1;
    Slots GetSeekingMissleArea(IntVector2 center) const { return GetCrossArea(center, SeekingMissleCrossRadius); }
    Slots GetAreaOfEffect(ChipType chipType, IntVector2 center) const;
    Slots SlotsInDiscoBallDestroy(ItemColor itemColor, bool replaceWithBombs) const;  // row by row
    /// The same slots in the order in which they are stepped.
    Slots SlotsThatCanParticipateInDiscoBallAffectedArea(ItemColor itemColor, bool replaceWithBombs) const;
    ItemColor BestItemColorForDiscoBomb(bool replaceWithBombs) const;  // the commonest

    // --- matches ---
    void ProcessMatches(const Matches& matches, std::shared_ptr<SwapParams> swapParams = {});
    /// The end of a match: its slots are destroyed, those beside them feel it, and a powerup may come of it.
    void FinishDestroySlots(DestroyMatchingIslandAction::InitArguments& arguments);
    void ApplySlotGravityForAllSlots();
    /// Looks for all moves that are possible now; each step does.
    void FindMoves();
    bool preventAutomatchesIfPossible() const;
    bool strictAsPossibleToprevent() const;
    /// A new chip should make no match by itself.
    bool IsPreventAutomatedMachesIfPossible();
    int RandomRange(int min, int max) { return board->RandomRange(min, max); }
    float RandomRange(float min, float max) { return board->RandomRange(min, max); }

    // --- what reaches the player ---
    QuestCollectData collectData;
    /// For quests and the season battle.
    void AddCollectChip(const Chip& chip, int num = 1);
    void OnUserMadeMove();
    void OnSlotSetDirty(const Slot&) {
        if (board) board->isDirtyInCurrentFrame = true;  // none while it is taken down
    }
    void OnPickupGoal(const GoalCollectParams& goalCollect);
    void OnCollectedMoreMoves(int count);
    void OnCollectCoin();
    void OnScoreAdded(int score);
    void HighlightAllGoals();  // what the goals ask for stirs
    void TryHighlightGoals();  // only for those that are nearly reached
    void HighlightGoal(const GoalBase* goal);
    void Play(SFXType sound, int variation = 0) const;
    void Vibrate() const;
    void ShakeCamera(const Match3Settings::CameraShakeSettings& shakeSettings) { show.shakes(shakeSettings); }
    void ShakeCamera() { ShakeCamera(settings().generalSettings.shakeSettings); }
    void SetHasBounceOnAllChips(bool hasBounce) { show.hasBounce = hasBounce; }
    engine::Ref<GoalsPanel> goalsPanel() const;

    // --- hints and lessons ---
    const engine::Ref<ShowPotentialMatchAction> showMatchAction;
    void StopHint();
    bool isTutorialActive() const { return bool(tutorialAction); }
    const TutorialMatch* TaughtStep() const;  // null between lessons
    bool isPowerUpTutorialActive() const;
    /// A powerup's button was pressed, or it was placed: the lesson about it goes on. For StartRoutine.
    Routine UpdateTutorialClick(bool isBoardSettled, PowerupType powerupType);

    // --- boosters at the beginning; each answers the place in the series that comes next ---
    int PutBoosters(const std::vector<BoosterConfig>& activeBoosters, int startIndex);
    int PutTimedBoosters(int startIndex);
    void PutBoosters(StartGameArguments arguments);  // all of them, as soon as the board is ready; once

    // --- going on after the last move ---
    AddMovesCtrl addMovesCtrl;
    int AdsOutMovesMaxCount = 2;
    std::vector<BuyMovesPricesConfig::OfferConfig> moveOffersBought;
    int timesBoughtMoves() const { return int(moveOffersBought.size()); }
    bool CanAddMoves() const { return addMovesCtrl.CanAddMoves(); }
    bool CanWatchAdsAddMove() const { return addMovesCtrl.AdsRetryCount() > 0; }
    // These two use one up; false when none is left.
    bool CanAdsAddMove();
    bool CanCoinAddMoves();
    std::string GetAdsRemainingMoveCount() const;  // for the video's button
    void ContinueGameAfterAddMoves(int movesCount);
    void ContinueGameAfterOffer(const BuyMovesPricesConfig::OfferConfig& offer);
    void Leave1Move();

    // --- animations of the whole board; each takes the place of the one before ---
    /// Every move that is left becomes a powerup, and all powerups go off, for coins. A tap ends it.
    void StartWinAnimation(std::shared_ptr<WinScreenArguments> winScreenArguments, std::function<void()> onComplete);
    void StartWinScreenBoardAnimation();  // out of the window
    static int CoinsPerChipType(ChipType chipType, int coinsPerPowerup);
    /// Every plain chip gets a new colour, so that there are moves. False when no colours give one.
    bool RecolorBoard();

    // --- the game itself calls none of these ---
    int64_t startTimestampTicks = 0, endTimestampTicks = 0;
    int64_t timePlayed() const;
    int64_t totalTimePlayed() const { return endTimestampTicks - startTimestampTicks; }
    bool hasPlayedAnyMoves() const { return board->userMovesCount > 0; }
    int totalCoinsSpent() const;
    /// An action's locks go with it.
    void RemoveLockFromAllSlots(Lock& lock) const;
    void ClearSlotLocks() const;
    /// Those of a win streak alone; the game places them by PutBoosters(StartGameArguments).
    void PutWinBoosters();
    /// A board stands still when its stage begins; GameScreen moves the stage on to the next one.
    void StartInAnimation();

private:
    // building
    void FitIntoPlayArea(engine::Vec3 offset);
    void BuildSlot(const LevelDefinition::SlotDefinition& definition);
    void LinkSlots();
    std::vector<ItemColor> ColorsOfLevel() const;

    // a step
    struct Belts {
        bool isMoving, wantsToMove;
    };
    Belts UpdateBoardComponents(float deltaTime);
    bool ProcessIsland(Island& island, const std::shared_ptr<SwapParams>& swapParams);
    Slot* SlotForPowerup(const Island& island, const SwapParams* swapParams) const;
    bool IsWaitingForNeighbour(const Island& island) const;
    bool hasPossibleMoves() const;
    void OnMoveSettled();
    void UpdateHint();
    void ReadDeveloperKeys();
    void CheckEndGameConditions();
    void EndGame(bool isWin);

    // lessons
    struct TutorialMatchProgress {
        const TutorialMatch* tutorialMatch;
        bool isStarted = false;
    };
    void UpdateTutorialMatches(bool isBoardSettled);
    TutorialMatchProgress& GetOrCreateTutorialMatchProgress(const TutorialMatch& tutorialMatch);
    bool CanTeach(const TutorialMatch& match) const;
    void StartTutorialAction(size_t index);
    Routine WaitPowerupSettled(const TutorialMatch* match);
    void OnTutorialMiddle() { board->isInteractionSuspended = true; }
    void OnTutorialEnd();
    void OnLastTutorialEnd();
    bool IsLastLesson(size_t index) const;
    void PassOver(size_t index);

    // boosters
    Routine PutBoostersAnim(StartGameArguments arguments);
    Routine DoStreakAnim();
    void PutBooster(ChipType powerup, float initialDelay, bool isLast = false);
    void PutBoostersCallback() { HighlightAllGoals(); }
    void GetRewardRrefreshUI(GetRewardEventArgs& e);

    // animations
    void ShuffleBoard();
    void UpdateBoardShuffle() { shuffleBoardAnimation.Step(); }
    bool Recolor(bool generateFlowerChips);
    Routine DoShuffleBoardAnimation();
    Routine DoStartInAnimation();
    Routine DoWinAnimation(std::shared_ptr<WinScreenArguments> winScreenArguments, std::function<void()> onComplete);
    Routine DoWinScreenBoardOutAnimation();
    Routine Pose(float duration, std::function<void(float)> pose);
    void UpdateAnimation(float deltaTime);

    StartGameArguments startGameArguments;
    bool areBoostersPut_ = false;
    int movesSettledCount = 0;
    bool isWonByKey_ = false;  // a developer's
    engine::Ref<ShowTutorialMaskAction> tutorialAction;
    std::vector<TutorialMatchProgress> tutorialMatchProgressList;
    Routine shuffleBoardAnimation, animationEnum;
    float animationDelta_ = 0;
    std::list<Routine> routines_;
    float rest_ = 0;  // of the frames' time: less than a step
};

}  // namespace QzMatch3
