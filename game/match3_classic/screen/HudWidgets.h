#pragma once
#include "engine/ui/Label.h"
#include "game/shared/currency/CurrencyPrefabAnimation.h"
#include "game/shared/math/QzMath.h"
#include "game/shared/view/VisualStyleSet.h"

// Small things that a scene may put beside its board.

namespace QzMatch3 {

/// A button that lets the way out pop up, and puts it away again.
class GameScreenMenu : public engine::Component {
    FIELDS(GameScreenMenu, engine::Component, exitButtonInAnimation, exitButtonOutAnimation, backgroundButton,
           ButtonCallback_OnMenuButtonClicked)
public:
    enum class State { Open, Closed };
    engine::Ref<CurrencyPrefabAnimation> exitButtonInAnimation, exitButtonOutAnimation;
    engine::Ref<engine::Object> backgroundButton;  // catches taps beside the open menu
    State state = State::Closed;

    void Show();
    void Hide();
    void ButtonCallback_OnMenuButtonClicked();

    void OnEnable() override;
};

/// The player's lives, and the time until the next one or until endless ones end.
class LivesCountDisplay : public engine::Component {
    FIELDS(LivesCountDisplay, engine::Component, widgetsToHide, livesCountStyle, infiniteEnergyCountStyle,
           fullLivesCountStyle, livesText, heartsLivesText, regenerationIntervalSeconds)
public:
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet livesCountStyle, infiniteEnergyCountStyle, fullLivesCountStyle;
    engine::Ref<engine::Label> livesText, heartsLivesText;
    float regenerationIntervalSeconds = 1;

    void UpdateVisualy();

    void OnEnable() override { UpdateVisualy(); }
    void Update() override;

private:
    float time_ = 0;
};

/// Gives some coins at each press.
class PlayButton : public engine::Component {
    FIELDS(PlayButton, engine::Component, coins, OnClick)
public:
    QzMath::FloatRange coins;

    void OnClick();
};

}  // namespace QzMatch3
