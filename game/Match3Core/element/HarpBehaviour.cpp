#include "engine/animation/Skeleton.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ItemUtility.h"

namespace Match3Core {

/// Plays at every hit, counts for its goal each time, and stays.
class HarpBehaviour : public ElementBehaviour {
    void InitRenderObj(const engine::Ref<engine::Object>&) override {
        effect = element->StandByBomb->FindBelow("Note")->Get<engine::SpriteRenderer>()->sprite;
        InitIdleSkeleton();
    }
    void InitIdleSkeleton() { PlayAnimation("play1", false, 1); }
    void Trigger(MatchState&) override {
        const engine::Ref<Element> harp = element;
        RenderManager::AddMessageToRenderList(RenderMessageType::ProcessHarp, [this, harp] {
            if (harp) ProcessRender();
        });
        HoldTurn(0.4f, [harp, effect = effect] {
            TargetTool::UpdateTargetState(*harp->board, ElementType::Harp, harp->position, effect);
        });
    }
    void ProcessRender() {
        PlaySound("Harp");
        SetSkeletonAni();
    }
    void SetSkeletonAni() {
        if (skeletonAnim) ItemUtility::PlayOneShotToLoopSkeleton(skeletonAnim, "play2", "play1", 1);
    }

    engine::Ref<engine::Sprite> effect;  // what flies to its goal
};
BEHAVIOUR(HarpBehaviour)

}  // namespace Match3Core
