/*
 * Ties a car's scene to the rest of the garage. On waking, the scene makes itself the current
 * Instance, through which others find its animations, props and hinges by name. It also decides
 * how a car is introduced: with a story that leads into the first task, or with just the short
 * sequence.
 */
#include "game/garage/cars/CarScene.h"

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/FirstTime.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/PartFitting.h"
#include "game/garage/story/IntroSequence.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/garage/story/StoryVideoSequence.h"
#include "game/garage/tools/PartHinge.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/QzUtil.h"

REGISTER(CarScene)

using namespace engine;

Ref<CarScene>& CarScene::Instance() {
    static PerRun<Ref<CarScene>> here;
    return *here;
}

void CarScene::Awake() {
    Instance() = this;
    QzUtil::SetLayerRecursively(&GetObject(), ObjectLayer("3DRoom"));
}

Ref<Object> CarScene::CreateObject(std::string_view layout) const {
    const Ref<Object> made = MakeFromLayout(layout, &GetObject());
    // New objects take the layer the car has at this moment, which need not be the one set in
    // Awake.
    QzUtil::SetLayerRecursively(made, carModel->GetObject().layer);
    return made;
}

bool CarScene::TryPlayIntroStory() {
    if (!FirstTime(carModel->Name() + "_play_init")) return false;
    // A player who has already passed a stage gets no story, only the introSequence if there is
    // one. The answer is then false, as it is when the introduction was played before.
    if (!introStoryTimeline || Match3StagesDB::instance()->passedStages() > 0) {
        if (introSequence) introSequence->Play();
        return false;
    }
    Start(PlayIntroStory());
    return true;
}

bool CarScene::IsCurtainRising() {
    const LoadingPanel& curtain = *LoadingPanel::Instance();
    // The second half covers a curtain that is already gone: in the main procedure with the panel
    // out of use, the wait in PlayIntroStory ends at once.
    return curtain.IsLoadOutPlaying() || (!curtain.IsInUse() && ProcedureManager::Flow().IsIn<ProcedureMain>());
}

/// It ends with the first repair.
Routine CarScene::PlayIntroStory() {
    co_await Until(IsCurtainRising);
    co_await QzMatch3::NavigationManager::instance()->GetObject<StoryDialogScreen>()->Play(
        introStoryTimeline->storyTimeline(), this);
    PartFitting& fitting = *PartFitting::Instance();
    // The tasks are asked for after the story, and with none to build the introduction simply
    // ends.
    const auto tasks = fitting.BuildableTasks();
    if (!tasks.empty()) fitting.IntantTaskSelect(tasks.front());
}

Ref<StoryVideoSequence> CarScene::FindAnimation(std::string_view name) const {
    // Empty entries in the list are skipped, and an unknown name gives an empty Ref.
    const auto found = std::ranges::find_if(animations, [&](const auto& one) { return one && one->Name() == name; });
    return found == animations.end() ? nullptr : *found;
}

Ref<Object> CarScene::FindProp(std::string_view name) const {
    const auto found = std::ranges::find_if(propTransforms, [&](const auto& one) { return one && one->name == name; });
    return found == propTransforms.end() ? nullptr : *found;
}

// --- hinges ---

void CarScene::OpenAllHinges() {
    for (const auto& hinge : carModel->hinges) hinge->DoOpen();
}
void CarScene::CloseAllHinges() {
    for (const auto& hinge : carModel->hinges) hinge->DoClose();
}
void CarScene::OpenHinge(std::string_view name) {
    for (const auto& hinge : carModel->hinges)
        if (hinge->Name() == name) hinge->DoOpen();
}
void CarScene::CloseHinge(std::string_view name) {
    for (const auto& hinge : carModel->hinges)
        if (hinge->Name() == name) hinge->DoClose();
}
