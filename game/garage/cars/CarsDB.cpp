#include "game/garage/cars/CarsDB.h"

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "engine/storage/Storage.h"
#include "game/garage/cars/CarScene.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/persistence/savemodel/GameModelManager.h"

using namespace engine;

int CarsDB::Car::GetRealPrice(int partId) const {
    const auto part = std::ranges::find(carParts.parts, partId, &CarPartModelConfig::CarPartModel::partId);
    return part == carParts.parts.end() ? 0 : part->partPrice;
}

int CarPartModelConfig::Total() const {
    int stars = 0;
    for (const CarPartModel& part : parts) stars += part.partPrice;
    return stars;
}

void CarPartModelConfig::OnValidate(std::string_view name) const { Log::Info("{}: {}", name, Total()); }

const CameraPose* CarSettings::GetSettings(std::string_view settingsName) const {
    const auto found = std::ranges::find(carCameraSettings, settingsName, &CameraPose::settingsName);
    return found == carCameraSettings.end() ? nullptr : &*found;
}

const std::string& CarsDB::Car::assetBundleURL() const {
#if defined(__ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__)
    return assetBundleURLIOS;
#elif defined(__APPLE__)
    return assetBundleURLOSX;
#else
    return assetBundleURLAndroid;
#endif
}

int CarsDB::Car::FixProgress() const {
    return Application::Current().storage->preferences.GetInt(name + "fixProgress");
}

void CarsDB::Car::SetFixProgress(int percent) const {
    Application::Current().storage->preferences.SetInt(name + "fixProgress", percent);
}

void CarsDB::UpdateData() {
    for (Car& car : carsList) car.Init(this);
    if (Single<Match3Core::TestConfig>()->isEnableDebug)
        for (const Car& car : carsList) car.carParts.OnValidate(car.name);
}

bool CarsDB::Car::isOpen() const {
    if (!cars) return false;
    const int index = cars->IndexOf(this);
    return index < 1 || cars->carsList[size_t(index - 1)].isPassed();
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

CarsDB::Car* CarsDB::OtherCar(const Car* car) {
    Car* next = NextCar(car);
    return next ? next : &carsList.front();
}

CarsDB::Car* CarsDB::FixingCar() {
    const auto car = std::ranges::find_if_not(carsList, &Car::isPassed);
    return car == carsList.end() ? nullptr : &*car;
}

CarsDB::Car* CarsDB::InWork() {
    Car* fixing = Active()->isPassed() ? FixingCar() : nullptr;
    return fixing ? fixing : Active();
}

CarsDB::Car* CarsDB::GetRandomCar() { return &carsList.at(size_t(Random::Play().Range(0, int(carsList.size())))); }

bool CarsDB::UnlockedCar(std::string_view carName) const {
    const auto car = std::ranges::find(carsList, carName, &Car::name);
    return car != carsList.end() && car->isPassed();
}

const CarSettings* CarsDB::GetCarSettings(std::string_view carName) const {
    const auto found = std::ranges::find(carSettings, carName, &CarSettings::carName);
    return found == carSettings.end() ? nullptr : &*found;
}

const CameraPose* CarsDB::GetCarCamera(std::string_view carName, std::string_view cameraName) const {
    const CarSettings* settings = GetCarSettings(carName);
    return settings ? settings->GetSettings(cameraName) : nullptr;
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
    car.SetFixProgress(0);
    car.roomAccessor().ClearProgress();
}
