// Processor time, on all cores, of a frame with a finished car, drawn at 1920 x 1080: in the hall, and on its ride,
// which is to cost no more.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Storage.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarRunController.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/PartFitting.h"

using namespace engine;

namespace {

/// Starts the game with that car in the hall, and gives it all its parts.
void ShowFinishedCar(Application& app, int index) {
    for (const CarsDB::Car& car : CarsDB::instance()->carsList)
        app.storage->preferences.SetInt(car.name + "_play_init", 1);  // no stories
    RoomsBackend::instance()->SetSelectedRoomIndex(index);
    app.world->LoadScene("Boot");
    app.RunUntil([] { return bool(FindFirst<CarModel>()); }, 30);
    if (const Ref<Object> news = FindObject("EventDialogs", true)) Destroy(news);  // the duel would be introduced
    app.Run(10);
    const Ref<CarModel> car = FindFirst<CarModel>();
    for (const Ref<CarModelPart>& part : car->parts) part->partInfo.SetOwned(true);
    car->RefreshVisibilityOnParts();
}

void MeasureFrames(Application& app, benchmark::State& state) {
    const auto frame = [&] {
        app.Step();
        app.draw();
        app.graphics->Draw();
        glFinish();
    };
    frame();
    for (auto _ : state) frame();
    state.SetLabel(CarsDB::instance()->Active()->name);
    state.counters["calls"] = Graphics::Current().DrawCalls();
}

void GarageFrame(benchmark::State& state) {
    Application app({.pictures = true});
    if (state.range() >= std::ssize(CarsDB::instance()->carsList)) return state.SkipWithError("There is no such car.");
    ShowFinishedCar(app, int(state.range()));
    MeasureFrames(app, state);
}
BENCHMARK(GarageFrame)->DenseRange(0, 8)->MeasureProcessCPUTime()->Iterations(20)->Unit(benchmark::kMillisecond);

/// So many tenths of a second into the first car's ride: one moment for each of the camera's views, the last out of
/// focus.
void RideFrame(benchmark::State& state) {
    Application app({.pictures = true});
    ShowFinishedCar(app, 0);
    CarScene::Instance()->carCompleteStoryTimeline = nullptr;
    PartFitting::Instance()->OnCompleteRoom();
    if (!app.RunUntil([] { return bool(FindFirst<CarRunController>()); }, 30)) return state.SkipWithError("No ride.");
    app.Run(float(state.range()) / 10);
    MeasureFrames(app, state);
}
BENCHMARK(RideFrame)
    ->ArgsProduct({{20, 40, 60, 90, 105}})
    ->MeasureProcessCPUTime()
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

}  // namespace
