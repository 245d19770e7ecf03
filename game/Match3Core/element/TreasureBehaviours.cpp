#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// The first hit opens a chest, the second breaks it. Left alone, an open one closes again at the end of the next turn.
class NullTreasureBehaviour : public LayeredBehaviour {
protected:
    virtual bool HasPearl() const { return false; }

    void Trigger(MatchState& hit) override {
        const Message message = HasPearl() ? Message::ProcessTreasure : Message::ProcessNullTreasure;
        if (element->removed || !Process({}, message, &NullTreasureBehaviour::ProcessRender)) return;
        element->isCanClose = false;
        if (HasPearl() && IsCanDestroy() && !TargetTool::isCollectFinish(ElementType::Treasure_0))
            TargetTool::UpdateTargetState(*hit.board, ElementType::Treasure_0, 0, element);
    }
    void Gone() override {}

    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        const auto chest = ViewOf<StandByTreasureItem>(*element);
        const bool isOpen = elementLevel == 1;
        chest->Play(isOpen ? "open2" : "close2", false);
        chest->PeralActive(isOpen && HasPearl());
    }
    void ProcessRender(const Hit& hit) {
        const auto chest = ViewOf<StandByTreasureItem>(*element);
        if (IsCanDestroy() || !chest) return Break(hit, "JewelryBoxBroken", hit.effectType);
        PlaySound("JewelryBoxOpen ");
        chest->Play("open1", false);
        if (HasPearl()) chest->ShowPearl();
    }
    void ShowUpgrade() override {
        const auto chest = ViewOf<StandByTreasureItem>(*element);
        if (!chest) return;
        chest->Play("close1", false);
        if (HasPearl()) chest->HidePearl();
    }
};
BEHAVIOUR(NullTreasureBehaviour)

/// One with a pearl, which flies to its goal.
class TreasureBehaviour : public NullTreasureBehaviour {
    bool HasPearl() const override { return true; }
};
BEHAVIOUR(TreasureBehaviour)

}  // namespace Match3Core
