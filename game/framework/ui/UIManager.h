#pragma once
#include <map>
#include <vector>

#include "engine/core/Time.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/ui/PanelBase.h"

/// Opens and closes panels. They stand in groups, one above the other; in a group, a new panel pauses those below it
/// and only the top one closes. A closed panel is kept for its next opening.
class UIManager : public FrameworkModule {
    FIELDS(UIManager, engine::Component)

    /// Does nothing when it is open already. Throws when there is no such panel.
    void OpenPanel(UIType uiType, const PanelData& userData = {});
    /// Does nothing unless the panel is on top of its group.
    void ClosePanel(UIType uiType);
    void ClosePanels(UIGroupType groupType);
    void CloseAllPanels();

    /// Opens a panel by its name, filled with its own sample data. Answers false when no panel has that name.
    bool OpenSample(std::string_view name);

    /// What the back key does while a panel is open: the topmost one decides. Answers whether there is one.
    bool GoBack();
    /// The back key of this frame went to a panel; screens leave it alone.
    bool HasTakenBackKey() const { return backKeyFrame == engine::Time::Frame(); }

    engine::Ref<PanelBase> GetPanel(UIType uiType) const;  // open ones only
    template <class T> engine::Ref<T> GetPanel(UIType uiType) const { return GetPanel(uiType).template As<T>(); }
    bool IsOpen(UIType uiType) const { return bool(GetPanel(uiType)); }
    bool IsClose(UIType uiType) const { return !IsOpen(uiType); }
    bool IsClose(UIGroupType groupType) const;
    bool HasBlurredOpenedPanel() const;
    /// The place of a panel in a queue of popups; lower ones come first.
    static int GetPriority(UIType uiType);

    int Priority() const override { return ModulePriority::UI; }
    void OnInit() override { Initialize(); }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    struct UIPanelInfo {
        engine::Ref<PanelBase> Panel;
        bool IsPaused = false;
        int Order = 0;
    };
    struct UIGroup {
        engine::Ref<engine::Object> Canvas;
        int MaxOrder = 0;
        std::vector<UIPanelInfo> UIPanels;  // the top one last
    };

    void Initialize();
    void Open(UIType uiType, const PanelData* userData);  // null: its sample data
    engine::Ref<PanelBase> CreatePanel(UIType uiType);
    UIGroup* GroupOf(UIType uiType);

    std::map<UIGroupType, UIGroup> uiGroupDic;
    std::map<UIType, engine::Ref<PanelBase>> panelCaches;  // closed ones
    int64_t backKeyFrame = -1;
};
