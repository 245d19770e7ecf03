#include "engine/core/Random.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/Throws.h"

namespace Match3Core {

/// Emptied by hits, it throws as many special pieces as the level puts into it.
class LuckyBagBehaviour : public LayeredBehaviour {
    void Init() override { pos = fmt::format("{}_{}", element->row, element->col); }
    void Trigger(MatchState&) override { Process({.wholeBlocks = false, .leaving = Leaving::AtTheLast}); }
    void Gone() override {
        Board& board = *element->board;
        engine::Random& chance = engine::Random::Play();
        int count = 0;
        if (const auto found = board.data.luckyBagConfigDic.find(pos); found != board.data.luckyBagConfigDic.end())
            for (const LuckyBagConfig& thing : found->second)
                count += thing.max > thing.min ? chance.Range(thing.min, thing.max) : thing.min;
        for (Cell* target : ProcessTool::GetTargetCellList(board, count))
            Throws::Throw(board, element->position, *target,
                          ElementType(chance.Range(ElementType::FlyBomb, ElementType::ColorBomb)), 0.4f);
    }
    std::string pos;  // where the level places it; it may fall
};
BEHAVIOUR(LuckyBagBehaviour)

}  // namespace Match3Core
