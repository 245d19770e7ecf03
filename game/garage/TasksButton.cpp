#include "game/garage/TasksButton.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/garage/FirstTime.h"
#include "game/garage/model/CarModelPart.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/QzUtil.h"

REGISTER(TasksButton)

namespace {
constexpr const char* dotPath = "Root/CarTask";
}

engine::Ref<TasksButton>& TasksButton::Instance() {
    static engine::PerRun<engine::Ref<TasksButton>> button;
    return *button;
}

void TasksButton::Awake() {
    Instance() = this;
    GameModule::RedDot->SetRedDotNodeCallBack(dotPath, {this, &TasksButton::OnRedDotChange});
    redDot->SetDotState(GameModule::RedDot->GetRedDotCount(dotPath) > 0);
}

void TasksButton::OnRedDotChange(const RedDotNode& node) { redDot->SetDotState(node.rdCount > 0); }

void TasksButton::Show(const std::vector<CompletionDialog::InitArguments::Task>& tasks) {
    const WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    bool dot = false;
    tooDear_ = never;
    for (const auto& task : tasks) {
        // Once also for a part that is too dear, so that the player comes to know the list.
        dot = wallet.CanBuyItemWithPrice(task.price, CurrencyType::diamonds) || FirstTime("FirstTaskGuide");
        if (dot) break;
        tooDear_ = std::min(tooDear_, task.price);
    }
    GameModule::RedDot->Set(dotPath, dot);
    HideAnimation();
}

/// Stars may also come out of a pack or a letter, at home.
void TasksButton::Update() {
    if (!QzPlayerSettings::instance()->walletManager.CanBuyItemWithPrice(tooDear_, CurrencyType::diamonds)) return;
    tooDear_ = never;
    GameModule::RedDot->Set(dotPath, 1);
}

void TasksButton::HideAnimation() { QzUtil::Hide(animationTransform); }
