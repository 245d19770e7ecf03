#pragma once
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/Match3Core/levels/tutorial/GuideMask.h"

/// Darkens the screen around one object, wherever that goes, and points at it. It closes when the object is gone.
class HollowPanel : public CommonPanelBase {
    FIELDS(HollowPanel, CommonPanelBase, hollowMask, inner, finger, card, tipText)
public:
    struct Target {
        engine::Ref<engine::Object> object;
        bool isAcross = true;   // touches reach it
        std::string text = {};  // a key, said by the mechanic; she stays away when there is none
        bool closesIn = false;  // the light shrinks onto the object
    };
    static void OpenHollowMask(Target target);
    static void CloseHollowMask();

    engine::Ref<Match3Core::GuideMask> hollowMask;
    engine::Ref<engine::Object> inner;  // lies over the object and keeps touches from it
    engine::Ref<engine::Object> finger, card;
    engine::Ref<engine::Label> tipText;

    void OnOpen(const PanelData& userData) override;
    void LateUpdate() override;
    PanelData SampleData() override;

private:
    engine::Rect Hole() const;

    Target target_;
    float wide_ = 0;  // 1: the light fills the screen
};
