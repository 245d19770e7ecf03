// Unused, as the header says.
#include "game/garage/cars/CarBrowser.h"

#include "game/garage/model/Through.h"
#include "game/shared/QzUtil.h"

REGISTER(SelectCarScreenButton)
REGISTER(ScrollableSelectCarScreenButton)
REGISTER(ScrollableSelectCarScreen)

using namespace engine;

void CarCard::ShowState() {
    // A car that is locked and not passed matches neither branch and gets no style here. Each kind
    // of card adds its own locked look after this call.
    QzUtil::Hide(widgetsToHide);
    if (car->isPassed())
        completeStyle.Apply();
    else if (car->isOpen())
        unLockStyle.Apply();
    mainImage->sprite = car->cardSprite;
    titleLabel->SetKey(car->displayName);
    descriptionLabel->SetKey(car->description);
}

void CarCard::Open(bool behindCurtain) const {
    Log::Info("OPEN ROOM {}", car->name);
    ViewCar(*car, *this, behindCurtain);
}

void SelectCarScreenButton::OnEnable() {
    // The cast turns the default carIndex of -1 into a huge number, so the same comparison turns
    // away unset and too large indexes. The card then waits for somebody to call Init.
    if (const auto& cars = CarsDB::instance()->carsList; size_t(carIndex) < cars.size()) Init(cars[size_t(carIndex)]);
}

void SelectCarScreenButton::Init(const CarsDB::Car& shown) {
    // The card keeps a pointer into carsList, not a copy, so that list must not be rebuilt while a
    // card shows it.
    car = &shown;
    ShowState();
    if (!car->isPassed() && car->isLocked()) lockStyle.Apply();
}

void SelectCarScreenButton::Callback_OnClick() {
    // car is still null on a card that was never initialised.
    if (car && !car->isLocked()) Open(true);
}

void ScrollableSelectCarScreenButton::Init(const CarsDB::Car& shown) {
    car = &shown;
    ShowState();
    const bool isLocked = !car->isPassed() && car->isLocked();
    QzUtil::SetActive(mainImage, !isLocked);
    QzUtil::SetActive(lockImage, isLocked);
    lockImage->sprite = car->lockSprite;
}

void ScrollableSelectCarScreen::Show() { QzMatch3::NavigationManager::instance()->Push(Ref<Component>(this)); }

void ScrollableSelectCarScreen::OnEnable() {
    nowIndex = RoomsBackend::instance()->selectedRoomIndex();
    // A turn by 0 moves nothing, but brings the index into range and fills in the card.
    Turn(0);
}

void ScrollableSelectCarScreen::Turn(int by) {
    // With five cars, a turn by 1 from index 4 gives 5 and is clamped back to 4.
    nowIndex = std::clamp(nowIndex + by, 0, int(CarsDB::instance()->carsList.size()) - 1);
    UpdateCarInfo();
}

void ScrollableSelectCarScreen::UpdateCarInfo() {
    const auto& carsList = CarsDB::instance()->carsList;
    QzUtil::Hide(widgetsToHide);
    carNumText->text = fmt::format("[{}]", nowIndex + 1);
    QzUtil::SetActive(precviousBtn, nowIndex > 0);
    QzUtil::SetActive(nextBtn, nowIndex < int(carsList.size()) - 1);
    carContent->Init(carsList.at(size_t(nowIndex)));
}

void ScrollableSelectCarScreen::CenterContainerToCenterChild(const Object& item) {
    const Vec3 place = item.Parent()->LocalPosition();
    // An item at x 300 puts its parent at x -300, so the two cancel out. Height and depth stay.
    item.Parent()->SetLocalPosition({-item.LocalPosition().x, place.y, place.z});
}

Routine ScrollableSelectCarScreen::MoveCenterContainerToCenterChild(Ref<Object> item, float duration) {
    const Vec3 from = item->Parent()->LocalPosition(), to(-item->LocalPosition().x, from.y, from.z);
    co_await Through(duration, [&](float part) { item->Parent()->SetLocalPosition(glm::mix(from, to, part)); });
}
