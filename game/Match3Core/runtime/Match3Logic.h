#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

/// A level being played: its boards, the turn, the player's moves. It needs no picture; LevelScene shows one.
class Match3Logic : public engine::Managed {
public:
    /// Throws std::invalid_argument when the level cannot be played.
    explicit Match3Logic(LevelData level);
    ~Match3Logic() override;
    /// The level in play; null between levels.
    static Match3Logic* Instance();

    /// One frame: the board's clock and the turn.
    void Update(float seconds);

    LevelData levelData;
    UpdateManager updates;
    std::vector<std::unique_ptr<Board>> boardArray;
    Board* currentBoard = nullptr;
    int currMap = 0;

    /// Effects under way. The turn ends once nothing moves and nobody holds it for 0.4 s.
    Holds BlockCount;

    // --- the turn ---
    bool isUserCanPlay = false;
    bool isFinish = false;     // the goals are met
    bool isFinishing = false;  // leftover moves turn into bombs
    bool isShufflingBoard = false, isAreaMoving = false, isMapMoving = false;
    bool isGuiding = false;    // a tutorial waits for a certain move
    bool isCanDoubleActiveBomb = true;
    bool isMoveCountReduce = false;  // this turn took a move
    bool isDestroyAnyThing = false, isDestroyWhiteCloud = false, isDestroyBlackCloud = false, isDestroyJuice = false;
    bool canDropJewel = true;
    bool BombToGold = false;   // exploding special pieces pay coins
    bool BombAutoBomb = false; // special pieces go off by themselves
    int currentWhiteCloudNum = 0, currentBlackCloudNum = 0, currentJuiceNum = 0;
    int RemoveNum = 0;         // pieces removed in this turn
    int matchNum = 0;          // matches of this turn
    int DropUseNum = 0;        // boosters used
    int continueNum = 0;       // continues bought
    int BeeLevel = 1;          // how many targets flying bombs take each

    int TotleMoveCount() const { return totleMoveCount_; }
    void SetTotleMoveCount(int moves);  // may lose the level
    engine::Event<int> movesLeftChanged;

    DropType dropType() const { return dropType_; }
    void SetDropType(DropType type);
    /// Books a used booster, or gives it back.
    void DropUsed(DropType type, bool isSuccessful);
    engine::Event<DropType, bool> dropUsed;

    void AddRoundEnd(const engine::Ref<engine::Managed>& hook);  // an IRoundEnd
    void RemoveRoundEnd(const engine::Ref<engine::Managed>& hook);

    /// Colour weights of new pieces.
    const std::vector<int>& GetProbabilityList() const;

    /// Won: the progress is recorded. The end of the show follows with MessageDispatcher::GameEnd.
    engine::Event<> levelWon;
    engine::Event<> movesUsedUp;

private:
    int totleMoveCount_ = 0;
    DropType dropType_ = DropType::None;
};

}  // namespace Match3Core
