#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/navigation/NavigationManager.h"

class CarModelPart;
class CompletionDialogTask;

/// The parts that the car can get next, each with its price in stars, and how far the car has come.
class CompletionDialog : public QzMatch3::UILayer {
    FIELDS(CompletionDialog, QzMatch3::UILayer, tasksPool, rect, returnToCurrentCar, progressImage, progressText,
           padding, ButtonCallback_OnBack)
public:
    struct InitArguments {
        struct Task {
            std::string name;
            int price = 0;  // stars
            engine::Ref<CarModelPart> part;
        };
        bool showModal = false;
        std::vector<Task> tasks;
        int progress = 0;  // percent
        // Both take the dialog off the stack.
        std::function<void(const Task&)> onComplete;
        std::function<void()> onCancel;
    };

    ComponentPool tasksPool;
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Object> returnToCurrentCar;  // for a finished car
    engine::Ref<engine::Slider> progressImage;
    engine::Ref<engine::Label> progressText;
    float padding = 0;  // between two rows

    void Show(InitArguments init);
    void Init(const InitArguments& init);
    void CompleteDialogTask_OnPressed(CompletionDialogTask& row);
    void ButtonCallback_OnBack();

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
    CompletionDialog::InitArguments::Task task;

    void Init(const CompletionDialog::InitArguments::Task& shown, std::function<void(CompletionDialogTask&)> onPressed);
    void ButtonCallback_OnPress() {
        if (onComplete) onComplete(*this);
    }

private:
    std::function<void(CompletionDialogTask&)> onComplete;
};
