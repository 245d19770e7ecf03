// The scenes of the catalogue's cars, as they come and go.
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

Routine CarsDB::Load(LoadCarRequest& loadRequest) {
    Car* car = loadRequest.car;
    UnloadScenes();
    car->scene = World::Current().LoadScene(car->sceneName, true, [car](const Ref<Scene>& scene) {
        if (!(car->scene == scene)) World::Current().UnloadScene(scene);  // another car was asked for meanwhile
    });
    for (const Ref<Scene> scene = car->scene; !scene->IsDone(); co_await NextFrame()) loadRequest.progress = scene->progress;
    if (car->scene && !car->scene->roots.empty()) {
        car->rootTransform = car->scene->roots.front();
        for (const Ref<Object>& root : car->scene->roots)
            if (!car->sceneBehaviour) car->sceneBehaviour = root->Get<CarScene>();
    }
    loadRequest.isDone = true;
}

void CarsDB::UnloadScenes() {
    for (Car& car : carsList) {
        if (car.scene) World::Current().UnloadScene(car.scene);
        car.scene = nullptr;
        car.rootTransform = nullptr;
        car.sceneBehaviour = nullptr;
    }
}
