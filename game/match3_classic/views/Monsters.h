#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/BoardBrush.h"

namespace QzMatch3 {

/// Monsters as large as their cells, with the number of chips that they still want. They gulp at each.
class Monsters {
public:
    void Update(const Match3Game& game, float deltaTime);
    void Draw(const BoardBrush& brush, const Match3Game& game) const;

private:
    struct MonsterElementBehaviour {
        int eaten = 0;
        float sinceMeal = 10;
    };
    std::vector<MonsterElementBehaviour> views_;  // as the game's
};

}  // namespace QzMatch3
