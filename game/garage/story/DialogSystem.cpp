#include "game/garage/story/DialogSystem.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/navigation/NavigationManager.h"

using namespace engine;

namespace {
constexpr int seasonCar = 3;  // its place in the catalogue

bool IsSeasonDue() {
    const Ref<CarsDB> cars = CarsDB::instance();
    const auto& seen = GameModelManager::GetGameModel().dialogModel;
    return cars && cars->IndexOf(cars->Active()) == seasonCar && !(seen && seen->isFirstOpenSeasonLevel);
}

/// The player stands before the car and nothing else goes on.
bool IsGarageQuiet() {
    const Ref<AssembleCarScreen> garage = AssembleCarScreen::Instance();
    return garage && garage->IsActive() && garage->IsLoadedActive() && !garage->IsGuiding() &&
           ProcedureManager::Flow().IsIn<ProcedureMain>() && GameModule::UI->IsClose(UIGroupType::Normal);
}
}  // namespace

/// It counts as shown before it begins: a player who leaves meanwhile does not see it again.
Routine DialogSystem::Once(bool DialogModel::* shown, const char* story) {
    auto& seen = GameModelManager::GetGameModel().dialogModel;
    if (!seen) seen = std::make_shared<DialogModel>();
    if (std::exchange((*seen).*shown, true)) co_return;
    GameModelManager::Save();
    const Ref<AssembleCarScreen> garage = AssembleCarScreen::Instance();
    const bool atHome = garage && garage->IsActive() && garage->IsLoadedActive();
    if (atHome) garage->OnPlayIntroSequence();
    if (const auto screen = QzMatch3::NavigationManager::instance()->GetObject<StoryDialogScreen>())
        co_await screen->ShowStoryTimeline(Assets::Get<StoryTimeline>(story));
    if (atHome) garage->Init();
}

Routine DialogSystem::CheckSeasonLevelDialog(Ref<Control> entryButton) {
    if (!IsSeasonDue()) co_return;
    co_await Until(IsGarageQuiet);
    if (!IsSeasonDue()) co_return;
    co_await Once(&DialogModel::isFirstOpenSeasonLevel, "SeasonLevel");
    AssembleCarScreen::Instance()->RefreshMainBtn();
    GuideManager::Instance()->ShowGuide({entryButton}, 0.5f);
}
