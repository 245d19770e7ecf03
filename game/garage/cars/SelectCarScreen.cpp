#include "game/garage/cars/SelectCarScreen.h"

#include "engine/core/Tween.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/garage/story/Speaker.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(SelectCarButton)
REGISTER(CarInfoPanel)
REGISTER(SelectCarScreen)

using namespace engine;
using QzMatch3::NavigationManager;

namespace {
constexpr Color asItIs, silhouette{0.16f, 0.13f, 0.27f, 1};

/// Part of the car's parts that are fitted.
float ProgressOf(const CarsDB::Car& car) {
    const auto& parts = car.carParts.parts;
    const auto owned = std::ranges::count_if(
        parts, [room = car.roomAccessor()](const auto& part) { return room.IsOwned(part.partName); });
    return parts.empty() ? 0 : float(owned) / float(parts.size());
}

}  // namespace

// --- the cards ---

void SelectCarButton::Init(const CarsDB::Car& car) {
    characterImage->sprite = Speaker::PictureOf(NameOf(car.character));
    characterImage->color = car.isLocked() ? silhouette : asItIs;
    characterNameText->SetKey(car.isLocked() ? "???" : std::string(NameOf(car.character)));
    QzUtil::SetActive(done, car.isPassed());
    QzUtil::SetActive(lock, car.isLocked());
    Select(false);
}

void SelectCarButton::Select(bool on) {
    QzUtil::SetActive(selected, on);
    Tween::Scale(this, on ? 1.08f : 1).Over(0.15f).Ease(Ease::OutBack);
}

// --- the chosen car ---

void CarInfoPanel::Show(const CarsDB::Car& car) {
    const int before = std::exchange(carIndex_, CarsDB::instance()->IndexOf(&car));
    StopRoutines();
    if (before < 0 || before == carIndex_) {
        rect->SetAnchoredPosition({0, 0});
        return Init();
    }
    Start(Slide(before < carIndex_ ? -1 : 1));
}

Routine CarInfoPanel::Slide(float way) {
    constexpr float distance = 1900;
    co_await Tween::MoveAnchored(rect, {way * distance, 0}).Over(0.15f).Ease(Ease::InQuad);
    Init();
    rect->SetAnchoredPosition({-way * distance, 0});
    co_await Tween::MoveAnchored(rect, {0, 0}).Over(0.25f).Ease(Ease::OutBack, 0.8f);
}

void CarInfoPanel::Init() {
    const CarsDB::Car& car = CarsDB::instance()->carsList.at(size_t(carIndex_));
    const bool locked = car.isLocked(), passed = car.isPassed();
    title->SetKey(locked ? "ComingSoon" : car.displayName);
    description->SetKey(locked ? "CarLocked" : car.description);
    episodeText->text = fmt::format(fmt::runtime(GameModule::Localization->GetTextContent("Episode")), carIndex_ + 1);
    carImage->sprite = car.cardSprite;
    carImage->color = locked ? silhouette : asItIs;
    const float part = ProgressOf(car);
    progress->value = part;
    progressText->text = fmt::format("{}%", int(part * 100));
    QzUtil::SetActive(progress, !locked && !passed);
    QzUtil::SetActive(done, passed);
    QzUtil::SetActive(lock, locked);
    QzUtil::SetActive(viewButton, !locked);
}

void CarInfoPanel::OnViewButtonClick() {
    QzSoundSystem::Play(SFXType::FlyIn);
    RoomsBackend::instance()->SetSelectedRoomIndex(carIndex_);
    LoadingPanel::Instance()->PlaySwitchAnim(0.2f,
                                             [] { NavigationManager::instance()->Pop(true); });  // the garage loads it
}

// --- the screen ---

void SelectCarScreen::Show(CarsDB::Car*, CarsDB::Car* unlockedCar) {
    NavigationManager::instance()->Push(Ref<Component>(this));
    QzSoundSystem::Play(SFXType::TipOpen);
    CarsDB& cars = *CarsDB::instance();
    cards.Clear();
    for (const CarsDB::Car& car : cars.carsList) {
        const Ref<SelectCarButton> card = cards.Next<SelectCarButton>();
        card->Init(car);
        card->onClick = [this, &car] { Choose(car); };
    }
    cards.HideNotUsed();
    CarsDB::Car* target = unlockedCar ? unlockedCar : cars.Active();
    if (target->isPassed() && cars.FixingCar()) target = cars.FixingCar();
    ArrangeNow(cards.parent);
    Choose(*target);
}

void SelectCarScreen::Choose(const CarsDB::Car& car) {
    const auto chosen = size_t(CarsDB::instance()->IndexOf(&car));
    for (size_t i = 0; i < cards.usedObjects.size(); ++i)
        cards.usedObjects[i]->Get<SelectCarButton>()->Select(i == chosen);
    scrollRect->ScrollTo(*cards.usedObjects[chosen]);
    carInfo->Show(car);
}

void SelectCarScreen::OnCloseClicked() { OnGoBack(*NavigationManager::instance()); }
