#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/navigation/NavigationManager.h"

class CarModelPart;

/// The parts that the car can get next, each with its price in stars, and how far the car has come.
class CompletionDialog : public QzMatch3::UILayer {
    FIELDS(CompletionDialog, QzMatch3::UILayer, tasksPool, rect, returnToCurrentCar, progressBar, progressText,
           ButtonCallback_OnBack, BackToCurrentCar)
public:
    struct InitArguments {
        struct Task {
            std::string name;
            int price = 0;  // stars
            engine::Ref<engine::Sprite> picture;
            engine::Ref<CarModelPart> part;
        };
        std::vector<Task> tasks;
        int progress = 0;  // percent
        std::function<void(const Task&)> onComplete;
        std::function<void()> onCancel;
    };

    ComponentPool tasksPool;
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Object> returnToCurrentCar;  // for a finished car, while another one needs work
    engine::Ref<engine::Slider> progressBar;
    engine::Ref<engine::Label> progressText;

    void Show(InitArguments arguments);
    void ButtonCallback_OnBack();
    void BackToCurrentCar();

    void OnGoBack(QzMatch3::NavigationManager& navigation) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine ShowTutorial();

    InitArguments initArguments;
};

/// One of them.
class CompletionDialogTask : public engine::Component {
    FIELDS(CompletionDialogTask, engine::Component, headerLabel, priceLabel, picture, ButtonCallback_OnPress)
public:
    engine::Ref<engine::Label> headerLabel, priceLabel;
    engine::Ref<engine::Image> picture;
    std::function<void()> onComplete;

    void ButtonCallback_OnPress() { onComplete(); }
};
