#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Plays at every hit, counts for its goal each time, and stays.
class HarpBehaviour : public ElementBehaviour {
    void Trigger(MatchState&) override {
        PlaySound("Harp");
        UpdateManager::Instance().Start([](engine::Ref<Element> harp, Hold hold) -> engine::Routine {
            for (float time = 0; time < 0.4f; time += UpdateManager::step) {
                harp->angle = 8 * std::sin(time * 45) * (1 - time / 0.4f);
                co_await engine::NextFrame();
            }
            harp->angle = 0;
            TargetTool::UpdateTargetState(*harp->board, ElementType::Harp, harp->position, ElementType::Harp);
        }(element, Hold(Match3Logic::Instance()->BlockCount, "harp")));
    }
};
BEHAVIOUR(HarpBehaviour)

}  // namespace Match3Core
