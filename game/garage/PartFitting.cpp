// The home screen's way from a paid part to the finished car: fitting it, what is said about it, and the car's
// completion.
#include "game/framework/ads/AdsManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/SelectCarScreen.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/garage/tools/CarSprayTool.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/garage/tools/PartHinge.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/shared/QzUtil.h"

using namespace engine;

using QzMatch3::NavigationManager;

namespace {
constexpr int carReward = 111001;

Routine Say(std::vector<std::string> lines) {
    const auto talker = NavigationManager::instance()->GetObject<TalkingDialog>();
    if (talker && !lines.empty()) co_await talker->DoShow(lines);
}
}  // namespace

Routine AssembleCarScreen::ShowNewPart(Ref<CarModelPart> part) {
    const Ref<CarModel> car = scene()->carModel;
    const CarPartInfo& info = part->partInfo;
    workbench->slider->StopSlider();
    if (workbench->slider->isExploded()) co_await workbench->slider->Unexplode();
    car->RefreshVisibilityOnParts();
    info.SetSelectedVariation(0);

    if (!isFastFix || !part->paintTransformations.empty()) {
        for (const auto& hinge : info.hingesToTurnOffBeforePurchase) hinge->DoClose();
        if (part->paintTransformations.empty()) {
            part->ShowSubpartsIfRemoving();
            co_await part->AnimateIn(workbench);
        } else {
            co_await ShowCarSpray(part);
        }
        const auto* look = info.customizationToShowAfterPurchase
                               ? car->modelInfo.GetVariantGroup(info.customizationToShowAfterPurchase->groupName)
                               : nullptr;
        if (look) co_await workbench->ChooseVariant(*look);
        for (const auto& hinge : info.hingesToTurnOnAfterPurchase) hinge->DoOpen();
        MakeFromLayout("effects/Confetti", &GetObject());
        const std::vector<std::string> lines(1, info.hasSomethingToSay() ? info.thingToSay : "GreatJob");
        co_await Say(lines);
        scene()->camera->SetStandardSettings();
        ProductAnalyticsTrack::IndependentEventRecord(
            fmt::format("Car{}:{}", RoomsBackend::instance()->selectedRoomIndex() + 1, info.name));
        co_await car->DoShowChange();
    }
    if (ABTestConfig::AdsConfigType == 5 && !car->GetProgressState().isPassed()) GameModule::Ads->ShowInterstitial();
    InitScene(isFastFix);
    CheckCarFixTutorial();
}

Routine AssembleCarScreen::ShowCarSpray(Ref<CarModelPart> part) {
    part->HideSubparts();
    QzUtil::Hide(part->paintTransformations);
    co_await Say(part->partInfo.toSayBefore);
    for (const auto& paint : part->paintTransformations) {
        bool isSprayingDone = false;
        QzUtil::Show(paint);
        workbench->sprayTool->Init(paint, [&] { isSprayingDone = true; });
        co_await Until([&] { return isSprayingDone; });
        QzUtil::Hide(paint);
        QzUtil::Hide(workbench->sprayTool);
    }
    part->SetActiveIfOwned();
}

// --- the finished car ---

Routine AssembleCarScreen::ShowSummary() {
    OnPlayIntroSequence();
    scene()->camera->SetStandardSettings();
    co_await Until([] { return ProcedureManager::Flow().IsIn<ProcedureMain>(); });
    GameModule::UI->OpenPanel(UIType::CarSummaryPanel);
}

void AssembleCarScreen::OpenShowCarScene() {
    if (scene() && !scene()->carModel->isPassed()) work_ = Start(CompleteRoom());
}

Routine AssembleCarScreen::CompleteRoom() {
    // Both in one frame: the reward belongs to the finished car.
    scene()->carModel->SetPassed(true);
    if (ABTestConfig::AdsConfigV26 != 3) GameModule::RewardManager->SaveReward(carReward);
    RefreshMainBtn();
    const int index = RoomsBackend::instance()->selectedRoomIndex();
    ProductAnalyticsTrack::IndependentEventRecord(fmt::format("Car{}:Completed", index + 1));

    if (const auto story = scene()->carCompleteStoryTimeline)
        co_await NavigationManager::instance()->GetObject<StoryDialogScreen>()->ShowStoryTimeline(story, scene());
    else if (index != 0)
        scene()->CloseAllHinges();
    ProcedureManager::Flow().SetData(ProcedureData::ShowCar, ShowCarData{[car = loadedCar] {
                                         NavigationManager::instance()->GetObject<SelectCarScreen>()->Show(
                                             car, CarsDB::instance()->NextCar(car));
                                     }});
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::Main, SceneType::ShowCar, [this] {
                                                         World::Current().LoadScene("ShowCar");
                                                         ShowLights(false);
                                                         QzUtil::Hide(scene());
                                                     }});
}
