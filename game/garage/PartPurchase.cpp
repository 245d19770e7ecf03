// The home screen's way from a star to a part on the car: the list of parts, the payment, and what happens without
// stars.
#include "engine/storage/Storage.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PartHinge.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"

using namespace engine;

using QzMatch3::NavigationManager;

namespace {

/// Answers whether that happens for the first time with this player.
bool FirstTime(std::string_view key) {
    Preferences& preferences = Application::Current().storage->preferences;
    const bool first = !preferences.GetInt(key);
    preferences.SetInt(key, 1);
    return first;
}

}  // namespace

std::vector<AssembleCarScreen::Task> AssembleCarScreen::BuildableTasks() const {
    std::vector<Task> tasks;
    for (const Ref<CarModelPart>& part : scene()->carModel->AvailablePartsAsTasks()) {
        const CarPartInfo& info = part->partInfo;
        if (std::ranges::all_of(info.mustBuildFirst, [](const auto& first) { return first->shouldShow(); }))
            tasks.push_back({info.displayName(), loadedCar->GetRealPrice(info.partId),
                             part->worldButtonHandles.empty() ? nullptr : part->worldButtonHandles[0]->sprite, part});
    }
    std::ranges::stable_sort(tasks, {}, [](const Task& task) { return task.part->partInfo.partId; });
    return tasks;
}

/// It says that a part can be paid; and once, so that the player comes to know the list, that one cannot.
void AssembleCarScreen::RefreshRedDot() const {
    const WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    GameModule::RedDot->Set("Root/CarTask", std::ranges::any_of(BuildableTasks(), [&](const Task& task) {
                                return wallet.CanBuyItemWithPrice(task.price, CurrencyType::diamonds) ||
                                       FirstTime("FirstTaskGuide");
                            }));
}

void AssembleCarScreen::ButtonCallback_Tasks() {
    const Ref<NavigationManager> navigation = NavigationManager::instance();
    navigation->GetObject<CompletionDialog>()->Show({
        .tasks = BuildableTasks(),
        .progress = scene()->carModel->GetProgress(),
        .onComplete = [this](const Task& task) { BuyPart(task); },
        .onCancel = [this] { InitScene(false); },
    });
    if (FirstTime("First_clickrepaire")) ProductAnalyticsTrack::IndependentEventRecord("First_clickrepaire");
}

void AssembleCarScreen::BuyPart(const Task& task) {
    if (work_ || !task.part || task.part->partInfo.isOwned()) return;
    if (QzPlayerSettings::instance()->walletManager.CanBuyItemWithPrice(task.price, CurrencyType::diamonds))
        work_ = Start(Purchase(task));
    else if (FirstTime("FirstNoMoney"))
        work_ = Start(NoMoneyGuide());
    else
        ButtonCallback_PlayButtonClick();
}

Routine AssembleCarScreen::Purchase(Task task) {
    StopTouching();
    const CarPartInfo& info = task.part->partInfo;
    std::vector<Ref<PartHinge>> toOpen, toClose;
    if (info.customizationToShowAfterPurchase) toOpen = info.customizationToShowAfterPurchase->openHingesWhileChoosing;
    for (const auto& subpart : task.part->subparts)
        if (subpart->subpartInfo.hinge) toClose.push_back(subpart->subpartInfo.hinge);
    for (const auto& hinge : toClose) hinge->DoClose();
    for (const auto& hinge : toOpen) hinge->DoOpen();
    const auto isStill = [](const Ref<PartHinge>& hinge) { return !hinge->isOn; };
    co_await Until([&] { return std::ranges::all_of(toClose, isStill) && std::ranges::all_of(toOpen, isStill); });

    if (info.animationWhenPurchased) {
        HideLoaded();
        co_await NavigationManager::instance()->GetObject<StoryDialogScreen>()->ShowStoryTimeline(
            info.animationWhenPurchased->Get<StoryTimelineBehaviour>(), scene());
        ShowLoaded();
    }
    workbench->AnimateCameraInto(info.cameraName);

    // Both in one frame, so that no power cut can part them.
    QzPlayerSettings::instance()->walletManager.BuyItem(task.price, CurrencyType::diamonds);
    info.SetOwned(true);
    ProductAnalyticsTrack::IndependentEventRecord("FixCar", float(task.price));
    co_await ShowNewPart(task.part);
}

/// The character of the car says what stars are for, and where they come from.
Routine AssembleCarScreen::NoMoneyGuide() {
    StopTouching();
    const std::vector<std::string> lines(1, "NeedStars");
    co_await NavigationManager::instance()->GetObject<TalkingDialog>()->DoShow(lines);
    InitScene(false);
    ButtonCallback_PlayButtonClick();
}

/// Before the first level the player is led through the first parts.
void AssembleCarScreen::CheckCarFixTutorial() {
    if (Match3StagesDB::instance()->passedStages() > 0 || ABTestConfig::AdsConfigV26 < 2 || BuildableTasks().empty())
        return;
    constexpr std::pair<bool GuideModel::*, const char*> occasions[] = {
        {&GuideModel::IsFirstClickTaskListBtn, "FirstClickTaskListBtnText"},
        {&GuideModel::IsSecondClickTaskListBtn, "SecondClickTaskListBtnText"},
        {&GuideModel::IsThirdClickTaskListBtn, ""}};
    for (const auto& [guide, text] : occasions)
        if (GuideManager::Once(guide))
            return GuideManager::Instance()->ShowGuide({tasksButton, {}, true, text, false}, 0.8f);
}
