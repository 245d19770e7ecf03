// No layout has one: see engine/ui/ScrollView.h.
#pragma once
#include "engine/ui/ScrollView.h"

ENUM(ScrollDir, int, Horizontal, Vertical)

/// Lets the scroll view on its object come to rest with one child in the middle. Children shrink with their distance
/// from there.
class CenterOnChild : public engine::Component, public engine::DragHandler {
    FIELDS(CenterOnChild, engine::Component, Dir, center, MoveToCenterSpeed, CenterScale, UnCenterScale, minDistance,
           maxDistance)
    ScrollDir Dir = ScrollDir::Horizontal;
    engine::Ref<engine::Object> center;  // where the middle is
    float MoveToCenterSpeed = 10;
    float CenterScale = 1, UnCenterScale = 0.9f;
    float minDistance = 0.5f, maxDistance = 15;  // from the middle, in the world: where shrinking begins and ends

    /// Starts with that child in the middle. Called again when children have come or gone.
    void Init(int index);
    engine::Ref<engine::Object> CurCenterChildItem() const;
    /// The child in the middle at its full size, all others small.
    void SetCellScale() const;

    void LateUpdate() override;
    void OnDragBegin(const engine::Touch&) override;
    void OnDrag(const engine::Touch&) override;
    void OnDragEnd(const engine::Touch&) override { isCentering_ = true; }

private:
    /// The child whose place is nearest to where the content stands; -1 without children.
    int FindClosestChildPos() const;
    float ContentPosition() const;
    void SetContentPosition(float position) const;

    engine::Ref<engine::Object> content_;
    std::vector<float> childrenPos_;  // where the content stands when each child is in the middle
    bool isCentering_ = false;
    int curCenterChildIndex_ = -1;
};
