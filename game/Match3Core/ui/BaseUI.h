#pragma once

#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace Match3Core {

struct UIConfig {
    static constexpr int BaseUISortingOrder = 0, DialogSortingOrder = 200;
    static constexpr const char *SORTING_LAYER_BOARD = "Board", *SORTING_LAYER_UI = "UI";
};

/// A sound of the board's, by its clip's name; also when no board is shown.
void PlayScreenSound(const char* name);

/// Base of the screens around the board: their buttons click like the board's.
class BaseUI : public engine::Component {
    FIELDS(BaseUI, engine::Component)

public:
    void Begin() override { WireClickSound(); }

protected:
    void WireClickSound();
};

/// The interface of a scene as a whole. No scene has one: what stands around a level is UIMainGamePanel.
class BaseUIManager : public BaseUI {
    FIELDS(BaseUIManager, BaseUI, ShowUI, HideUI)

public:
    void ShowUI() { SetActive(true); }
    void HideUI() { SetActive(false); }

    void Awake() override;
    void Begin() override {}
};

}  // namespace Match3Core
