#pragma once
#include "engine/ui/Button.h"

/// A way from the home screen into a feature. It shows itself exactly while the feature wants to be seen; `Refresh`
/// says so anew and may be called at any time.
class MainEntryBtnBase : public engine::Component {
    FIELDS(MainEntryBtnBase, engine::Component, btn)
public:
    engine::Ref<engine::Button> btn;  // the one beside it when not set

    virtual void Refresh() = 0;
    virtual void OnClick() = 0;

    void Awake() override;
};

/// The entry buttons on one side of the home screen, which think again after every level and in every minute.
class MainButtonGroup : public engine::Component {
    FIELDS(MainButtonGroup, engine::Component, needRefreshBtns)
public:
    std::vector<engine::Ref<MainEntryBtnBase>> needRefreshBtns;  // none: all below it

    void Refresh();
    void Awake() override;
};
