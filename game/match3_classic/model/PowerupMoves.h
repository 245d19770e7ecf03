#pragma once
#include <vector>

#include "game/match3_classic/model/ActionScore.h"
#include "game/match3_classic/model/Slots.h"
#include "game/shared/match3/ChipType.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

/// The taps and swaps that set off one powerup.
class PowerupActivations {
public:
    struct PowerupActivation {
        Slot* powerupSlot = nullptr;
        ChipType powerupType = ChipType::Unknown;
        Slot* exchangeSlot = nullptr;  // where it is swapped to; none for a tap

        bool isTap() const { return !exchangeSlot; }
        bool isSwipe() const { return exchangeSlot; }
        ActionScore GetActionScore(Match3Game& game, const Match3Goals& goals) const;
    };

    void Fill(const Match3Game& game);
    std::vector<PowerupActivation> powerups;

    /// What a powerup that is not there yet could do in that slot.
    static std::vector<PowerupActivation> CreatePotentialActivations(ChipType chipType, Slot& slot);
};

/// The swaps that mix two powerups, or a disco ball and a colour.
class PowerupCombines {
public:
    enum class CombineType {
        Unknown,
        DoubleSeekingMissle,
        DoubleRocket,
        DoubleBomb,
        DoubleDiscoBall,
        DiscoBallColor,
        DiscoBallSeekingMissle,
        DiscoBallRocket,
        DiscoBallBomb,
        RocketSeekingMissle,
        RocketBomb,
        BombSeekingMissle
    };
    /// What two pieces make when they are swapped into each other, in either order.
    static CombineType CombineTypeOf(ChipType one, ChipType other);

    struct PowerupCombine {
        Slot* powerupSlot = nullptr;   // what is dragged
        Slot* exchangeSlot = nullptr;  // onto what; the effect is centred here

        CombineType combineType() const;
        ActionScore GetActionScore(Match3Game& game, Match3Goals& goals) const;
        /// The slots that it hits; some may be hit more than once.
        Slots AffectedSlots(Match3Game& game, Match3Goals& goals) const;
    };

    void Fill(const Match3Game& game);
    std::vector<PowerupCombine> combines;
    std::vector<const PowerupCombine*> FilterCombines(CombineType combineType) const;
};

}  // namespace QzMatch3
