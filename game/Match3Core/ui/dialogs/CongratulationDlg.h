#pragma once

#include <map>

#include "game/Match3Core/ui/BaseDialog.h"
#include "game/Match3Core/ui/WellDone.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// A banner that slides in, stays for a moment or until it is tapped, and slides out.
class SlidingBanner : public BaseDialog {
    FIELDS(SlidingBanner, BaseDialog, BG)

public:
    engine::Ref<engine::Object> BG;

    using BaseDialog::Close;
    /// Slides out, or is gone at once.
    void Close(bool isAnim) override;
    void PressEsc() override;

    void Awake() override;
    void Update() override;

protected:
    engine::Tween SlideIn();
    void CloseAfter(float seconds);
    virtual void Gone(bool hasSlid) = 0;
    virtual bool IsTapped() const;

    bool isCanCheck = false;  // a tap closes it

private:
    engine::Vec2 pos{0};  // where it waits, out of sight
};

/// The goals are met: the show begins.
class CongratulationDlg : public SlidingBanner {
    FIELDS(CongratulationDlg, SlidingBanner, wellDoneContainer)

public:
    engine::Ref<WellDoneContainer> wellDoneContainer;

    void Show(const PanelData& obj) override;

protected:
    void Gone(bool hasSlid) override;
    bool IsTapped() const override;
};

/// A goal of the notice.
class TargetNoitceItem : public engine::Component {
    FIELDS(TargetNoitceItem, engine::Component, targetImage, targetText)

public:
    engine::Ref<engine::Image> targetImage;
    engine::Ref<engine::Label> targetText;

    void PopIn(int goal, int count);
};

/// Tells the goals of a level, given as the goal table, and then lets the level start.
class TargetNoticeDlg : public SlidingBanner {
    FIELDS(TargetNoticeDlg, SlidingBanner, targetItem, GridTrans)

public:
    engine::Ref<engine::Object> targetItem, GridTrans;
    float dlgStayTime = 1;

    void Show(const PanelData& obj) override;
    void Enter(std::map<int, int> targetDic);
    using SlidingBanner::Close;
    void Close(bool isAnim) override;

    void Awake() override;

protected:
    void Gone(bool hasSlid) override;

private:
    ComponentPool items_;
};

}  // namespace Match3Core
