#pragma once
#include "engine/ui/Graphic.h"
#include "game/framework/ui/PanelBase.h"

/// A dark frame around a rectangular hole.
class HollowMask : public engine::MeshGraphic {
    FIELDS(HollowMask, engine::MeshGraphic, inner_trans, realtimeRefresh, IsAcross)
public:
    engine::Ref<engine::Object> inner_trans;  // the hole; without one all is dark
    bool realtimeRefresh = false;             // follows it when it moves
    bool IsAcross = true;                     // touches pass through it

    /// Fits the hole to a rectangle whose middle is at a place of the window.
    void SetMask(const engine::Object& targetRect, engine::Vec2 targetPos);
    void CalcBounds();
    engine::Rect Hole() const { return {inner_lb, inner_rt - inner_lb}; }

    bool IsTouchedAt(engine::Vec2 local) const override { return !(inner_trans && IsAcross && Hole().Contains(local)); }
    void Awake() override;
    void Update() override;

protected:
    void Build(engine::Mesh& mesh) override;

private:
    engine::Vec2 inner_lb{0}, inner_rt{0};
};

/// Darkens the screen around one object and points at it. It closes when the object is gone.
class HollowPanel : public CommonPanelBase {
    FIELDS(HollowPanel, CommonPanelBase, hollowMask, fingerTrans)
public:
    struct GuideData {
        bool isAcross = true;
        bool useUiCamera = true;  // a camera draws the target
        engine::Ref<engine::Object> targetRect;
    };
    static void OpenHollowMask(bool isAcross, const engine::Ref<engine::Object>& targetHollow, bool useUiCamera = true);
    static void CloseHollowMask();

    engine::Ref<HollowMask> hollowMask;
    engine::Ref<engine::Object> fingerTrans;

    void OnInit(const PanelData& userData) override;
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    void OnPause() override {}
    void LateUpdate() override;
    PanelData SampleData() override;

private:
    void Place();
    GuideData guide_;
};
