#include "engine/core/Application.h"

#include <chrono>
#include <thread>

#include "engine/core/Log.h"
#include "engine/core/Tween.h"

namespace engine {

namespace {
Application* current = nullptr;
uint64_t lastSerial = 0;
}  // namespace

Application& Application::Current() {
    if (!current) throw std::logic_error("No application is running.");
    return *current;
}
bool Application::IsRunning() { return current; }

Application::Application(Settings given) : settings(std::move(given)), serial(++lastSerial), playRandom(settings.seed), effectRandom(settings.seed + 1) {
    if (current) throw std::logic_error("An application is running already.");
    current = this;
    if (settings.headless) clock = {true, Date{2026, 6, 1, 12}.Ticks()};
    tweens = std::make_unique<TweenRunner>();
    world = std::make_unique<World>();
}

Application::~Application() {
    quitting_ = true;
    quitting();
    world->Quit();
    while (!singlesInOrder_.empty()) {  // the newest first: it may use the older ones
        auto last = std::move(singlesInOrder_.back());
        singlesInOrder_.pop_back();
        std::erase_if(singles_, [&](const auto& single) { return single.second == last; });
    }
    world.reset();
    tweens.reset();
    Assets::Clear();
    current = nullptr;
}

void Application::Step(float seconds) {
    time.Advance(seconds);
    beforeUpdate();
    while (time.fixedRest >= Time::fixedDelta) {
        time.fixedRest -= Time::fixedDelta;
        ++time.fixedSteps;
        world->FixedUpdate();
    }
    world->Update();
    world->tasks.Step();
    tweens->Step(time.delta, time.realDelta);
    world->LateUpdate();
    layout();
    world->DestroyDoomed();
    draw();
    endOfFrame();
}

void Application::Run(float seconds, float frame) {
    for (const double end = time.realNow + seconds - frame / 2; time.realNow < end && !quitRequested_;) Step(frame);
}

bool Application::RunUntil(const std::function<bool()>& condition, float atMost) {
    for (const double end = time.realNow + atMost; time.realNow < end;) {
        if (condition()) return true;
        Step();
    }
    return condition();
}

void Application::RunToEnd() {
    using namespace std::chrono;
    auto last = steady_clock::now();
    while (!quitRequested_) {
        if (settings.headless) {
            Step();
            continue;
        }
        const auto now = steady_clock::now();
        Step(duration<float>(now - last).count());
        last = now;
        std::this_thread::sleep_until(now + microseconds(1'000'000 / 60));  // drawing that waits for the screen leaves nothing to sleep
    }
}

void Application::Pause(bool isPaused) {
    world->Pause(isPaused);
    if (isPaused) paused();
}

std::shared_ptr<void>& Application::SingleSlot(std::type_index type) {
    for (auto& [known, slot] : singles_)
        if (known == type) return slot;
    return singles_.emplace_back(type, nullptr).second;
}

}  // namespace engine
