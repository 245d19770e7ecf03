/*
 * Fills the row of car cards and ties them to the info panel above them in the hierarchy. Show
 * pushes the layer and runs Init, which clones the first card until each car has one, fills them
 * all, then lets GetCurrentCar turn the panel to a car. A tap goes through Choose, which hands the
 * car and then the card itself to the shared SelectCarPanel. Card order must match catalogue
 * order, because sibling positions serve as car indexes.
 */
#include "game/garage/cars/SelectCarScreen.h"

#include "engine/core/Tween.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(SelectCarButton)
REGISTER(GetCurrentCar)
REGISTER(SelectCarScreen)

using namespace engine;
using QzMatch3::NavigationManager;

namespace {
constexpr float pressedScale = 0.95f, chosenScale = 1.05f;
}

// --- the cards ---

void SelectCarButton::Init(const CarsDB::Car& shown) {
    // The card for coming cars keeps a null car, which ChangePanel passes on as it is.
    if (isComingSoon) return;
    car = &shown;
    const bool isLocked = car->isLocked();
    bg->sprite = isLocked ? lockedSprite : unlockedSprite;
    characterNameText->SetKey(isLocked ? "" : car->characterName);
    if (isLocked) characterNameText->text.clear();
    characterImage->sprite = isLocked ? car->lockedCharacterSprite : car->characterSprite;
    characterImage->color = isLocked ? silhouette : Color();
    QzUtil::SetActive(done, car->isPassed());
    QzUtil::SetActive(lock, isLocked);
}

// The panel counts from 1, so the first card, sibling 0, passes 1.
void SelectCarButton::ChangePanel() {
    if (!_selectCarPanel) return Log::Info("_selectCarPanel is null");
    _selectCarPanel->ChangeSelectedPanel(car, GetObject().SiblingIndex() + 1);
}

// A scale tween left from ResetButton would overwrite the pressed size, so it is killed first.
void SelectCarButton::OnTouchDown(const Touch&) {
    Tween::KillAll(this);
    GetObject().SetLocalScale(pressedScale);
}

/// Also when the finger went on to move the row.
void SelectCarButton::OnTouchUp(const Touch&) {
    GetObject().SetLocalScale(_selectCarPanel && _selectCarPanel->selectedCarButton == this ? chosenScale : 1);
}

// Tapping the card already selected does not change the panel again, only its scale.
void SelectCarButton::Choose() {
    if (!_selectCarPanel || !(_selectCarPanel->selectedCarButton == this)) ChangePanel();
    if (_selectCarPanel) _selectCarPanel->ChangeSelectedButton(this);
    Tween::KillAll(this);
    GetObject().SetLocalScale(chosenScale);
    Tween::Scale(characterImage, chosenScale).Over(0.1f);
}

void SelectCarButton::ResetButton() {
    Tween::Scale(this, 1).Over(0.1f);
    Tween::Scale(characterImage, 1).Over(0.1f);
}

// Arranging comes before scrolling, so that newly cloned cards have their places. Index 3 leaves
// the scroll alone, index 4 moves it to the end.
void GetCurrentCar::ShowTargetCarPanel(const CarsDB::Car* targetCar) {
    CarsDB& cars = *CarsDB::instance();
    if (!targetCar) targetCar = cars.InWork();
    const int index = cars.IndexOf(targetCar);
    content->Children().at(size_t(index))->Get<SelectCarButton>()->ChangePanel();
    ArrangeNow(content);
    if (index > 3) scrollRect->SetScrolledPart({1, 0});
}

// --- the screen ---

void SelectCarScreen::Show(std::optional<ChangeCarArguments> changeCarArguments) {
    if (GetObject().IsActiveSelf()) return;
    NavigationManager::instance()->Push(Ref<Component>(this));
    QzSoundSystem::Play(SFXType::TipOpen);
    Init(changeCarArguments);
}

void SelectCarScreen::Init(const std::optional<ChangeCarArguments>& changeRoomArguments) {
    const auto& carsList = CarsDB::instance()->CarGroup();
    if (buttonList.empty()) {
        buttonList.push_back(carContent);
        while (buttonList.size() < carsList.size()) buttonList.push_back(Clone(carContent, contentTrans));
        // Clones were added at the end, so this card moves behind them and the cars keep siblings
        // 0, 1, 2 and so on.
        commingSoonTrans->SetSiblingIndex(-1);
    }
    // Runs on every opening, since cars may have been unlocked or passed since the last one.
    for (size_t i = 0; i < buttonList.size(); ++i) buttonList[i]->Init(carsList[i]);
    // No arguments shows the car in work, and arguments with a car show that one. Arguments
    // without a car end on the coming-soon card, by the step below.
    getCurrentCar->ShowTargetCarPanel(changeRoomArguments ? changeRoomArguments->unlockedCar : nullptr);
    if (changeRoomArguments && !changeRoomArguments->unlockedCar)
        commingSoonTrans->Get<SelectCarButton>()->ChangePanel();
}

void SelectCarScreen::OnCloseClicked() { NavigationManager::instance()->Pop(true); }
