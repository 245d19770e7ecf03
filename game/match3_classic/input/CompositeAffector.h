#pragma once
#include "game/match3_classic/input/ChipAffectors.h"

namespace QzMatch3 {

/// Shows what a move will do, put together from the parts that concern its pieces. One at a time.
class CompositeAffector {
public:
    /// A tap sets that powerup off.
    void ShowTap(Match3Game& game, Slot& slot);
    /// The pieces of two slots change places, with these matches; either may be none.
    void ShowSwap(Match3Game& game, Slot& first, Slot& second, const Island* atSecond, const Island* atFirst);

    /// It has been seen long enough for the move to be made.
    bool canFinish() const { return time_ >= minAffectorDuration_; }
    /// The move is made although the finger is still down.
    bool wantsToEnd() const;
    void Update(float deltaTime);
    void Clear();

private:
    void AddPowerup(Match3Game& game, Slot& slot, const Slot& place);
    void AddMix(Match3Game& game, Slot& first, Slot& second);
    template <class T, class... Args> void Add(Args&&... args) {
        chipAffectors_.push_back(std::make_unique<T>(std::forward<Args>(args)...));
    }

    std::vector<std::unique_ptr<ChipAffectorBase>> chipAffectors_;
    float time_ = 0, minAffectorDuration_ = 0;
    bool isMix_ = false;
};

}  // namespace QzMatch3
