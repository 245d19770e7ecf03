// Processor time, on all cores, of a frame of the home screen with each finished car, drawn at 1920 x 1080.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/storage/Storage.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"

using namespace engine;

namespace {

void GarageFrame(benchmark::State& state) {
    Application app({.pictures = true});
    const auto& cars = CarsDB::instance()->carsList;
    if (state.range() >= std::ssize(cars)) return state.SkipWithError("There is no such car.");
    for (const CarsDB::Car& car : cars) app.storage->preferences.SetInt(car.name + "_play_init", 1);  // no stories
    RoomsBackend::instance()->SetSelectedRoomIndex(int(state.range()));
    app.world->LoadScene("Boot");
    app.RunUntil([] { return bool(FindFirst<CarModel>()); }, 30);
    if (const Ref<Object> news = FindObject("EventDialogs", true)) Destroy(news);  // the duel would be introduced
    app.Run(10);
    const Ref<CarModel> car = FindFirst<CarModel>();
    const auto room = RoomsBackend::instance()->GetRoom(car->Name());
    for (const Ref<CarModelPart>& part : car->parts) room.GetVisualObject(part->Name()).SetOwned(true);
    car->RefreshVisibilityOnParts();

    const auto frame = [&] {
        app.Step();
        app.draw();
        app.graphics->Draw();
        glFinish();
    };
    frame();
    for (auto _ : state) frame();
    state.SetLabel(car->Name());
    state.counters["calls"] = Graphics::Current().DrawCalls();
}
BENCHMARK(GarageFrame)->DenseRange(0, 8)->MeasureProcessCPUTime()->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
