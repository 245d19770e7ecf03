/*
 * Keeps a small animation state beside each monster of the board, matched by index. Update sizes
 * that list and notices meals, so it has to run before Draw, which reads both lists side by side.
 */
#include "game/match3_classic/views/Monsters.h"

#include "game/match3_classic/views/ClassicLooks.h"

namespace QzMatch3 {

void Monsters::Update(const Match3Game& game, float deltaTime) {
    const auto& pieces = game.board->monsterElements.pieces;
    views_.resize(pieces.size());
    for (size_t i = 0; i < views_.size(); ++i) {
        views_[i].sinceMeal += deltaTime;
        // The exchange stores the new count and yields the old one, so a rise from 2 to 3 restarts
        // the gulp once and an equal count leaves it running.
        if (std::exchange(views_[i].eaten, pieces[i].collectedCount) < pieces[i].collectedCount)
            views_[i].sinceMeal = 0;
    }
}

void Monsters::Draw(const BoardBrush& brush, const Match3Game& game) const {
    const auto& pieces = game.board->monsterElements.pieces;
    for (size_t i = 0; i < views_.size(); ++i) {
        const auto& monster = pieces[i];
        const ClassicLooks::Picture& sprite =
            ClassicLooks::Get().PictureOf({ChipType::MonsterBlocker, monster.element.itemColor});
        if (monster.isCollected() || !sprite) continue;
        // A swing that dies away within about a second; sinceMeal starts at 10, where nothing of
        // it is left. What it adds to the width it takes from the height.
        const float since = views_[i].sinceMeal, gulp = 0.16f * std::exp(-6 * since) * std::sin(since * 22);
        const float breath = 0.012f * std::sin(game.board->currentTime * 2.4f + float(i));
        const engine::Vec2 size = monster.element.size.ToVector2(), place = monster.transform.Place();
        brush.Draw(*sprite, place, BoardOrder::Monsters,
                   {.scale = size * engine::Vec2(1 + gulp - breath, 1 - gulp + breath)});
        const int left = monster.element.numberToCollect - monster.collectedCount;
        brush.Write(std::to_string(left), place - engine::Vec2(0, 0.3f * size.y), 0.5f * std::min(size.x, size.y),
                    BoardOrder::Monsters + 1);
    }
}

}  // namespace QzMatch3
