#pragma once
#include <map>
#include <vector>

#include "game/framework/core/FrameworkModule.h"
#include "game/framework/ui/UIGroup.h"

/// Opens and closes panels. They stand in groups, one above the other; in a group, a new panel pauses those below it
/// and only the top one closes. A closed panel is kept for its next opening.
class UIManager : public FrameworkModule {
    FIELDS(UIManager, engine::Component)

    /// Does nothing when it is open already. Throws when there is no such panel.
    void OpenPanel(UIType uiType, const PanelData& userData = {});
    /// Does nothing unless the panel is on top of its group.
    void ClosePanel(UIType uiType);
    void ClosePanels(UIGroupType groupType);

    /// Opens a panel by its name, filled with its own sample data. Answers false when no panel has that name.
    bool OpenSample(std::string_view name);

    engine::Ref<PanelBase> GetPanel(UIType uiType) const;  // open ones only
    template <class T> engine::Ref<T> GetPanel(UIType uiType) const { return GetPanel(uiType).template As<T>(); }
    bool IsOpen(UIType uiType) const { return bool(GetPanel(uiType)); }
    bool IsClose(UIType uiType) const { return !IsOpen(uiType); }
    bool IsClose(UIGroupType groupType) const;
    std::vector<UIType> OpenedPanels() const;  // from front to back
    const UIGroup* GetUIGroup(UIGroupType groupType) const;

    /// The name of a panel's layout, in "panels/".
    static std::string GetUIPath(UIType uiType) { return std::string(engine::NameOf(uiType)); }
    /// Makes the groups, once.
    void Initialize();
    /// The place of a panel in a queue of popups; lower ones come first.
    static int GetPriority(UIType uiType);

    int Priority() const override { return ModulePriority::UI; }
    void OnInit() override { Initialize(); }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

    // --- the game itself calls none of these ---
    void CloseAllPanels();
    bool HasBlurredOpenedPanel() const;

private:
    static constexpr float width = 1920, height = 1080;

    void Open(UIType uiType, const PanelData* userData);  // null: its sample data
    engine::Ref<PanelBase> CreatePanel(UIType uiType);
    void InitPanel(PanelBase& panel);
    const UIPanelInfo* GetPanelInfo(UIType uiType) const;  // of an open one

    std::map<UIGroupType, UIGroup> uiGroupDic;
    std::map<UIType, UIPanelInfo> panelCaches;  // of all that were made; the groups point to the open ones
    engine::Ref<engine::Object> rootTrans;
    bool isGroupInit = false;
    std::vector<UIPanelInfo*> updated;  // panels may open and close others; this keeps its room from frame to frame
};
