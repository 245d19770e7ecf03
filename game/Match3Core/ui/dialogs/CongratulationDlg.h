#pragma once
#include "game/Match3Core/ui/BaseDialog.h"
#include "game/Match3Core/ui/WellDone.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// A banner that slides in, stays for a moment or until it is tapped, and slides out.
class SlidingBanner : public BaseDialog {
    FIELDS(SlidingBanner, BaseDialog, BG)
public:
    engine::Ref<engine::Object> BG;

    void Awake() override;
    void Update() override;
    void PressEsc() override { Leave(); }

protected:
    void Enter(float stays);
    virtual void Gone() {}  // after it has slid out

private:
    void Leave();
    engine::Vec2 pos{0};  // where it waits, out of sight
    bool isCanCheck = false;
};

/// The goals are met: the show begins.
class CongratulationDlg : public SlidingBanner {
    FIELDS(CongratulationDlg, SlidingBanner, wellDoneContainer)
public:
    engine::Ref<WellDoneContainer> wellDoneContainer;
    void Show(const PanelData& data) override;

protected:
    void Gone() override;
};

/// Tells the goals of a level, given as the goal table.
class TargetNoticeDlg : public SlidingBanner {
    FIELDS(TargetNoticeDlg, SlidingBanner, targetItem, GridTrans)
public:
    engine::Ref<engine::Object> targetItem, GridTrans;
    void Show(const PanelData& data) override;

protected:
    void Gone() override;

private:
    ComponentPool items_;
};

}  // namespace Match3Core
