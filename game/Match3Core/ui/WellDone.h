#pragma once
#include <functional>

#include "engine/core/Tween.h"
#include "engine/ui/Label.h"
#include "game/shared/navigation/NavigationManager.h"

namespace Match3Core {

/// The celebration of something won, for two seconds; during a win streak its bar fills by a step.
class WellDoneContainer : public engine::Component {
    FIELDS(WellDoneContainer, engine::Component, streakPart, barList, rewardList)
public:
    engine::Ref<engine::Object> streakPart;
    std::vector<engine::Ref<engine::Object>> barList, rewardList;  // one for each step of the streak

    void Show(std::function<void()> onComplete = {});
    void Hide();

private:
    void StreakUIInit();
    std::function<void()> onComplete_;
};

/// The same as a whole screen with a text.
class WellDoneScreen : public engine::Component {
    FIELDS(WellDoneScreen, engine::Component, container, mainTextLabel)
public:
    struct InitArguments {
        std::string mainText;
        std::function<void()> onComplete;
    };
    engine::Ref<WellDoneContainer> container;
    engine::Ref<engine::Label> mainTextLabel;

    void Show(InitArguments arguments);
    void OnEnable() override;

private:
    InitArguments initArguments;
};

}  // namespace Match3Core
