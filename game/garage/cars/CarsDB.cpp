#include "game/garage/cars/CarsDB.h"

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "engine/storage/Storage.h"
#include "game/garage/cars/CarScene.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

int CarsDB::Car::GetRealPrice(int partId) const {
    const auto part = std::ranges::find(carParts.parts, partId, &CarPartModelConfig::CarPartModel::partId);
    return part == carParts.parts.end() ? 0 : part->partPrice;
}

bool CarsDB::Car::isOpen() const {
    const auto catalogue = instance();
    const int index = catalogue->IndexOf(this);
    return index < 1 || catalogue->carsList[size_t(index - 1)].isPassed();
}

// --- who is who ---

CarsDB::Car* CarsDB::Active() {
    return &carsList.at(size_t(std::clamp(RoomsBackend::instance()->selectedRoomIndex(), 0, int(carsList.size()) - 1)));
}

int CarsDB::IndexOf(const Car* car) const {
    for (size_t i = 0; i < carsList.size(); ++i)
        if (&carsList[i] == car) return int(i);
    return -1;
}

CarsDB::Car* CarsDB::NextCar(const Car* car) {
    const size_t next = size_t(IndexOf(car) + 1);
    return next < carsList.size() ? &carsList[next] : nullptr;
}

CarsDB::Car* CarsDB::FixingCar() {
    const auto car = std::ranges::find_if_not(carsList, &Car::isPassed);
    return car == carsList.end() ? nullptr : &*car;
}

CarsDB::Car* CarsDB::GetRandomCar() { return &carsList.at(size_t(Random::Play().Range(0, int(carsList.size())))); }

bool CarsDB::UnlockedCar(std::string_view carName) const {
    const auto car = std::ranges::find(carsList, carName, &Car::name);
    return car != carsList.end() && car->isPassed();
}

// --- repairs ---

void CarsDB::CarSequenceCheck() {
    auto& done = GameModelManager::GetGameModel().saveFixModel;
    if (!done) done = std::make_shared<SaveFixModel>();
    if (std::exchange(done->isFixSave28, true)) return;
    GameModelManager::Save();
    if (std::ranges::is_partitioned(carsList, &Car::isPassed)) return;  // nothing to repair: paid parts stay
    const auto passed = size_t(std::ranges::count_if(carsList, &Car::isPassed));
    for (size_t i = 0; i < carsList.size(); ++i) {
        if (i < passed)
            carsList[i].roomAccessor().SetPassed(true);
        else
            ClearFixProgress(int(i));
    }
}

void CarsDB::ClearFixProgress(int carIndex) {
    const Car& car = carsList.at(size_t(carIndex));
    Application::Current().storage->preferences.SetInt(car.name + "fixProgress", 0);
    car.roomAccessor().ClearProgress();
}

// --- scenes ---

Routine CarsDB::Load(Car* car) {
    UnloadScenes();
    car->scene = World::Current().LoadScene(car->sceneName, true, [car](const Ref<Scene>& scene) {
        if (!(car->scene == scene)) World::Current().UnloadScene(scene);  // another car was asked for meanwhile
    });
    co_await Until([&] { return car->scene->IsDone(); });
    for (const Ref<Object>& root : car->scene->roots)
        if (!car->sceneBehaviour) car->sceneBehaviour = root->Get<CarScene>();
}

void CarsDB::UnloadScenes() {
    for (Car& car : carsList) {
        if (car.scene) World::Current().UnloadScene(car.scene);
        car.scene = nullptr;
        car.sceneBehaviour = nullptr;
    }
}
