#include "game/garage/cars/SelectCarPanel.h"

#include "engine/ui/CanvasGroup.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/SelectCarScreen.h"
#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

REGISTER(SelectCarProgress)
REGISTER(CarInfoPanel)
REGISTER(SelectCarPanel)

using namespace engine;

namespace {
std::string WithNumber(const char* key, int number) {
    return fmt::format(fmt::runtime(GameModule::Localization->GetTextContent(key)), number);
}
}  // namespace

void SelectCarProgress::SetProgress(int progress) {
    progressFill->Set(float(progress) / 100);
    progressText->text = WithNumber("PercentCompleted", progress);
}

void CarInfoPanel::Init(const CarsDB::Car* shown, int carIndex) {
    car = shown;
    if (!car) return ComingSoonPanel();
    const bool isPassed = car->isPassed(), isLocked = !isPassed && car->isLocked();
    title->SetKey(car->carTitle);
    description->SetKey(car->carDescription);
    QzUtil::Show(carImage);
    carImage->sprite = car->cardSprite;
    carImage->color = isLocked ? silhouette : Color();
    const ProgressWidget& state = isPassed   ? doneProgressWidget
                                  : isLocked ? lockProgressWidget
                                             : inFixingProgressWidget;
    QzUtil::Hide(progressWidgetsToHide);
    QzUtil::Show(state.widget);
    state.episodeText->text = WithNumber("Episode", carIndex);
    QzUtil::SetActive(viewButton, !isLocked);
    if (!isPassed && !isLocked) UpdateCarFixProgress();
}

void CarInfoPanel::ComingSoonPanel() {
    QzUtil::Hide(progressWidgetsToHide);
    QzUtil::Show(comingSoon);
    QzUtil::Hide(carImage);
    QzUtil::Hide(viewButton);
    title->SetKey("ComingSoon");
    description->SetKey(" ");
}

void CarInfoPanel::UpdateCarFixProgress() {
    if (car->isSceneLoaded()) car->SetFixProgress(car->sceneBehaviour->carModel->GetProgress());
    inFixingProgressWidget.widget->GetInChildren<SelectCarProgress>(true)->SetProgress(car->FixProgress());
}

void CarInfoPanel::OnViewButtonClick() {
    if (car) ViewCar(*car, *this, true);
}

void SelectCarPanel::ChangeSelectedPanel(const CarsDB::Car* car, int selectedCarIndex) {
    std::exchange(slide_, {}).Complete();
    if (currentCarIndex == selectedCarIndex) return selectedPanel->Init(car, selectedCarIndex);
    if (currentCarIndex == 0) selectedPanel->Get<CanvasGroup>()->SetAlpha(0);  // nobody has filled it yet
    const float offset = std::exchange(currentCarIndex, selectedCarIndex) < selectedCarIndex ? 500 : -500;
    const float height = unselectedPanel->GetObject().AnchoredPosition().y;
    unselectedPanel->SetActive(true);
    unselectedPanel->Init(car, selectedCarIndex);
    unselectedPanel->GetObject().SetAnchoredPosition({offset, height});
    slide_ = Tween::Sequence()
                 .Append(Tween::Fade(selectedPanel->Get<CanvasGroup>(), 0).Over(animTime))
                 .Join(Tween::Fade(unselectedPanel->Get<CanvasGroup>(), 1).Over(animTime))
                 .Join(Tween::MoveAnchored(selectedPanel, {-offset, height}).Over(animTime))
                 .Join(Tween::MoveAnchored(unselectedPanel, {0, height}).Over(animTime))
                 .With(this)
                 .OnComplete([this] { SwitchSelectedPanel(); });
}

void SelectCarPanel::SwitchSelectedPanel() {
    std::swap(selectedPanel, unselectedPanel);
    unselectedPanel->SetActive(false);
}

void SelectCarPanel::ChangeSelectedButton(const Ref<SelectCarButton>& btn) {
    if (selectedCarButton && !(selectedCarButton == btn)) selectedCarButton->ResetButton();
    selectedCarButton = btn;
}
