#pragma once
#include <any>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/ui/BackKey.h"
#include "game/framework/ui/UIType.h"

/// What a panel is opened with: a value of any type, or nothing.
class PanelData {
public:
    PanelData() = default;
    PanelData(std::nullptr_t) {}
    template <class T>
        requires(!std::is_same_v<std::decay_t<T>, PanelData>)
    PanelData(T&& value) : value_(std::forward<T>(value)) {}

    template <class T> bool Is() const { return value_.type() == typeid(T); }
    /// The value, or `otherwise` when the panel was opened with something else.
    template <class T> T Get(T otherwise = {}) const {
        const T* value = std::any_cast<T>(&value_);
        return value ? *value : otherwise;
    }
    explicit operator bool() const { return value_.has_value(); }

private:
    std::any value_;
};

struct UIPanelInfo;

/// What the UI manager asks of a panel.
class IPanel {
public:
    virtual ~IPanel() = default;
    virtual void OnInit(const PanelData& userData) {}  // once
    virtual void OnOpen(const PanelData& userData) = 0;
    virtual void OnClose() = 0;   // hides the object, now or after its animation
    virtual void OnPause() = 0;   // another panel opened above it in its group
    virtual void OnResume() = 0;  // it is on top again
};

/// Base of every panel. The UI manager makes it when it is first opened and keeps it when it closes.
class PanelBase : public engine::Component, public IPanel, public engine::BackKeyHandler {
    FIELDS(PanelBase, engine::Component, uiGroupType, uiType, NeedBlurBack)

    UIGroupType uiGroupType = UIGroupType::Normal;
    bool NeedBlurBack = true;

    // The manager sets these.
    UIType uiType = {};
    ::UIPanelInfo* UIPanelInfo = nullptr;  // its record there
    bool IsOpened = false;

    virtual void OnUpdate() {}  // every frame while it is open

    /// The back key was pressed while this panel was in front.
    virtual void OnGoBack() {}
    bool TakeBackKey() final;

    /// What it shows when it is opened by itself, to be looked at (`--screen NAME`).
    virtual PanelData SampleData() { return {}; }

    /// Closes this panel if it is on top of its group.
    void ClosePanel();
};

/// Appears and goes at once.
class CommonPanelBase : public PanelBase {
    FIELDS(CommonPanelBase, PanelBase)
    void OnOpen(const PanelData& userData) override {}
    void OnClose() override { SetActive(false); }
    void OnPause() override { SetActive(false); }
    void OnResume() override { SetActive(true); }
};

/// Base of popups: `Open` fills them before they come in, `Close` runs when they have gone out and hides them.
/// A close button calls `OnClickCloseBtn`.
class PopupPanel : public PanelBase {
    FIELDS(PopupPanel, PanelBase, rect, closeBtn, OnClickCloseBtn)

    engine::Ref<engine::Object> rect;      // what moves; the panel itself when not set
    engine::Ref<engine::Object> closeBtn;  // may be missing

    virtual void Open(const PanelData& userData) {}
    virtual void Close() { SetActive(false); }
    virtual void OnClickCloseBtn() { ClosePanel(); }
    void OnInit(const PanelData& userData) override;
    void OnGoBack() override;  // like the close button, where there is one

protected:
    void Fade(float alpha);
};

ENUM(PopupDirection, int, Up, Bottom, Left, Right)

/// Slides in from one side and out to one.
class CommonPopupPanelBase : public PopupPanel {
    FIELDS(CommonPopupPanelBase, PopupPanel, popupInDirection, popupOutDirection)

    PopupDirection popupInDirection = PopupDirection::Up;
    PopupDirection popupOutDirection = PopupDirection::Bottom;
    engine::Event<> onAnimationFinish;  // once, when it has come in

    void OnInit(const PanelData& userData) override;

    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    void OnPause() override;
    void OnResume() override;
    void OnClickCloseBtn() override;

    // --- the game itself calls none of these ---
    /// True from an opening on; false again once it has come in for the first time, which is what guides wait for.
    bool IsOpenAnimEnd() const { return isOpenAnimEnd; }

private:
    void SlideIn();
    bool isOpenAnimEnd = false;
};

/// Bounces in and shrinks out.
class ScalePopupPanelBase : public PopupPanel {
    FIELDS(ScalePopupPanelBase, PopupPanel)
    void OnOpen(const PanelData& userData) override;
    void OnClose() override;
    void OnPause() override { SetActive(false); }
    void OnResume() override;
};
