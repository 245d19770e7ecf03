#pragma once
#include "engine/animation/Animator.h"
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

/// One stage of a plant, which grows in.
class GrowingElementPot : public engine::Component {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, startScale, endScale, scaleCurve, scaleDuration)
        engine::Vec3 startScale{0}, endScale{1};
        engine::Curve scaleCurve;
        float scaleDuration = 0;
    };
    FIELDS(GrowingElementPot, engine::Component, scaleTransform, flowerTransform)
    engine::Ref<engine::Object> scaleTransform, flowerTransform;

    void SetActve(bool active);
    engine::Vec3 WorldPositionForFlower() const { return flowerTransform->Position(); }
    void AnimateIn(std::function<void()> callback);
    void StopAnimation();

private:
    engine::Routine DoAnimateIn(std::function<void()> callback);
};

/// The view of a plant pot: each hit grows the next stage, and after the last it begins again.
class GrowingElementBehaviour : public PieceBehaviour {
    FIELDS(GrowingElementBehaviour, PieceBehaviour, growingElements, animator)
public:
    std::vector<engine::Ref<GrowingElementPot>> growingElements;
    engine::Ref<engine::Animator> animator;

    void SetLevel(int level);
    const engine::Ref<GrowingElementPot>& GetElementPot(int index) const;
    engine::Vec3 WorldPositionForElement(int index) const { return GetElementPot(index)->WorldPositionForFlower(); }
    /// When that stage has grown in, the pot shows `currentLevel`.
    void StartAnimationFor(int elementIndex, int currentLevel);
    void StopAllAnimations();

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override { shownLevel_.reset(); }

private:
    engine::Routine PlayAnim(int currentLevel);

    std::optional<int> shownLevel_;
};

}  // namespace QzMatch3
