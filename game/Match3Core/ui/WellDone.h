#pragma once

#include <functional>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/shared/navigation/NavigationManager.h"

namespace Match3Core {

/// The celebration of something won, for two seconds; during a win streak its bar fills by a step.
class WellDoneContainer : public engine::Component {
    FIELDS(WellDoneContainer, engine::Component, streakPart, barList, rewardList, engineList)

public:
    engine::Ref<engine::Object> streakPart;
    std::vector<engine::Ref<engine::Image>> barList;  // these three have an entry for each step of the streak
    std::vector<engine::Ref<engine::Object>> rewardList, engineList;

    void Show(std::function<void()> onComplete = {});
    void Hide();

    void Awake() override;

private:
    void StreakUIInit();

    std::function<void()> onComplete_;
    engine::Vec2 streakInitPos{0};
    engine::Ref<engine::RunningRoutine> timer_;
};

/// The same as a whole screen with a text. Whoever shows it takes it off the stack again.
class WellDoneScreen : public engine::Component {
    FIELDS(WellDoneScreen, engine::Component, container, mainTextLabel)

public:
    struct InitArguments {
        std::string mainText;
        std::function<void()> onComplete;
        int animType = 0;
    };

    engine::Ref<WellDoneContainer> container;
    engine::Ref<engine::Label> mainTextLabel;

    void Show(InitArguments arguments);
    void OnEnable() override;

private:
    InitArguments initArguments;
};

}  // namespace Match3Core
