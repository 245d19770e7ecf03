#pragma once
#include <map>
#include <vector>

#include "game/Match3Core/levels/DemoConfig.h"

namespace Match3Core {

/// Pieces that a level starts with.
struct Combo {
    int type = 0;
    int num = 0;
};

/// The designer's tuning and the start bombs of a win streak: `Single<PlayGameData>()`.
class PlayGameData {
public:
    PlayGameData();

    engine::Ref<DemoConfig> gameConfig;

    /// How much hitting a piece is worth to whoever looks for targets; -1 for kinds without an entry.
    static const std::map<int, int>& WeightDic();
    /// Colour weights while a level is finishing.
    inline static const std::vector<int> ProbabilityList{1, 0, 1, 1, 1, 1, 0};

    std::vector<Combo> GetComboReward(int comboNum) const;
    /// The kinds of boosters (numbers of BoosterType) that so many wins in a row bring.
    static std::vector<int> GetBoostersForComboLevel(int comboLevel);
    /// The piece that a booster puts on the board, or -1.
    static int ConvertBoosterToElementType(int boosterType);
};

}  // namespace Match3Core
