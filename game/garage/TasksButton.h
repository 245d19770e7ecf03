#pragma once
#include "engine/ui/Button.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/garage/CompletionDialog.h"

struct RedDotNode;

/// The way to the list of parts. Its red dot says that one can be paid.
class TasksButton : public engine::Component {
    FIELDS(TasksButton, engine::Component, animationTransform, redDot)
public:
    engine::Ref<engine::Object> animationTransform;  // calls for attention
    engine::Ref<RedDotItem> redDot;

    static engine::Ref<TasksButton>& Instance();
    /// With the parts that can be built now.
    void Show(const std::vector<CompletionDialog::InitArguments::Task>& tasks);
    void HideAnimation();
    void OnRedDotChange(const RedDotNode& node);

    void Awake() override;
    void Update() override;

private:
    static constexpr int never = std::numeric_limits<int>::max();

    int tooDear_ = never;  // the lowest price that the player could not pay
};
