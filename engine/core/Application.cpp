/*
 * Owns everything that lives for one run of the game and drives it frame by frame. The constructor
 * builds the parts in order of need, and the destructor ends singles and per-run values before it
 * takes the parts down. Step plays one frame through input, services, world, tasks, tweens and
 * layout, then draws and stores. RunToEnd calls it in real time with a window, or without waiting
 * when headless; Run and RunUntil play a limited stretch.
 */
#include "engine/core/Application.h"

#include <signal.h>
#include <stdlib.h>

#include <chrono>
#include <csignal>
#include <ctime>
#include <filesystem>
#include <thread>

#include "engine/app/Pace.h"
#include "engine/core/Log.h"
#include "engine/core/Tween.h"
#include "engine/input/Input.h"
#include "engine/render/Graphics.h"
#include "engine/services/Services.h"
#include "engine/storage/FolderClaim.h"
#include "engine/storage/Storage.h"

namespace engine {

namespace {
Application* current = nullptr;
uint64_t lastSerial = 0;
// The type that a signal handler may write; RunToEnd looks at it before each round.
volatile std::sig_atomic_t hasHungUp = 0;

/// Whoever closes the terminal ends the game properly. Started with nohup, it goes on.
void ListenForHangUp() {
    struct sigaction now = {};
    if (sigaction(SIGHUP, nullptr, &now) != 0 || now.sa_handler != SIG_DFL) return;
    now.sa_handler = [](int) { hasHungUp = 1; };
    sigaction(SIGHUP, &now, nullptr);
}
}  // namespace

Application& Application::Current() {
    if (!current) throw std::logic_error("No application is running.");
    return *current;
}
bool Application::IsRunning() { return current; }

// Effects have a generator of their own, so drawing numbers for them does not shift the sequence
// that play gets from the same seed.
Application::Application(Settings given)
    : settings(std::move(given)), serial(++lastSerial), playRandom(settings.seed), effectRandom(settings.seed + 1) {
    if (current) throw std::logic_error("An application is running already.");
    std::string folder = settings.saveFolder;
    if (folder.empty()) {
        folder = (std::filesystem::temp_directory_path() / "wrenchvale-XXXXXX").string();
        // Fills in the X's within the string itself, so the folder now has its real name.
        if (!mkdtemp(folder.data())) throw std::runtime_error("No folder can be made in " + folder);
        // Set only for a folder made here, so the destructor never removes one that was given.
        temporaryFolder_ = folder;
    }
    claim_ = std::make_unique<FolderClaim>(folder);
    // Set before the parts are built, so that they can already ask for Current().
    current = this;
    // Headless runs start from one fixed moment, whatever the real date is.
    if (settings.headless) clock = {true, Date{2026, 6, 1, 12}.Ticks()};
    const std::filesystem::path saves = folder;
    storage = std::make_unique<Storage>(saves);
    storage->files.withstandsPowerCuts = !settings.headless;
    services = std::make_unique<Services>(MakeLocalServices(
        {.deviceFolder = saves / "services",
         .cloudFolder = settings.cloudFolder.empty() ? saves / "cloud" : std::filesystem::path(settings.cloudFolder),
         .remoteValuesFile = Assets::FindFile("config/RemoteValues.json"),
         .now = &Clock::Now,
         .hasScreen = !settings.headless}));
    // A headless run draws offscreen if pictures are wanted, and otherwise not at all.
    graphics = std::make_unique<Graphics>(Graphics::Settings{.mode = !settings.headless  ? Graphics::Mode::Window
                                                                     : settings.pictures ? Graphics::Mode::Offscreen
                                                                                         : Graphics::Mode::None,
                                                             .width = settings.width,
                                                             .height = settings.height,
                                                             .fitsScreen = settings.fitsScreen,
                                                             .title = settings.title});
    graphics->LoadGame();
    tweens = std::make_unique<TweenRunner>();
    world = std::make_unique<World>();
}

void Application::AtEnd(void* value, void (*end)(void*)) { perRunValues_.emplace_back(value, end); }

Application::~Application() {
    quitting_ = true;
    quitting();
    world->Quit();
    while (!singlesInOrder_.empty()) {  // the newest first: it may use the older ones
        // Both lists let go of the single before it is destroyed at the end of this round, so its
        // destructor finds them in order.
        auto last = std::move(singlesInOrder_.back());
        singlesInOrder_.pop_back();
        std::erase_if(singles_, [&](const auto& single) { return single.second == last; });
    }
    while (!perRunValues_.empty()) {  // what they hold must not live on into the next run
        const auto [value, end] = perRunValues_.back();
        // Taken off before the call, so a value that is added meanwhile is ended by this loop too.
        perRunValues_.pop_back();
        end(value);
    }
    // Comes after the singles and per-run values, which may still have stored something as they
    // ended.
    storage->Flush();
    world.reset();
    tweens.reset();
    Assets::Clear();
    graphics.reset();
    services.reset();
    storage.reset();
    claim_.reset();
    // Cleared only after the parts are gone, as their destructors may still ask for Current().
    current = nullptr;
    std::error_code ignored;
    // The storage and the claim have let go of the folder by now. The error code keeps a failure
    // from throwing out of the destructor.
    if (!temporaryFolder_.empty()) std::filesystem::remove_all(temporaryFolder_, ignored);
}

void Application::Step(float seconds) {
    isInFrame_ = true;
    time.Advance(seconds);
    input();
    services->Update(time.realDelta);
    // Plays as many fixed steps as fit and keeps the rest: with a fixedDelta of 0.02, a rest of
    // 0.05 gives two steps and leaves 0.01.
    while (time.fixedRest >= Time::fixedDelta) {
        time.fixedRest -= Time::fixedDelta;
        ++time.fixedSteps;
        world->FixedUpdate();
    }
    // The order matters: tweens and animation work on what Update has set, LateUpdate sees their
    // result, and layout comes after all that can move things.
    world->Update();
    world->tasks.Step();
    tweens->Step(time.delta, time.realDelta);
    animate();
    world->LateUpdate();
    layout();
    // Doomed objects stay until the passes over the world are done, and are gone before the frame
    // is drawn.
    world->DestroyDoomed();
    if (!settings.headless) Draw();
    isInFrame_ = false;
    // The frame is over, so SavePicture now writes the file instead of queueing it again.
    for (const std::string& file : std::exchange(picturesOfFrame_, {}))
        if (!SavePicture(file)) Log::Error("{}: this picture cannot be written", file);
    storage->Flush();
}

void Application::Draw() {
    draw();
    graphics->Draw();
}

bool Application::SavePicture(const std::string& file) {
    if (!graphics->Drawing()) return false;
    if (isInFrame_) {
        // Within a frame the world is half moved, so the picture waits for its end. True then
        // means only that it is queued; Step logs a later failure.
        picturesOfFrame_.push_back(file);
        return true;
    }
    draw();
    return graphics->TakePicture().SavePng(file);
}

void Application::Run(float seconds, float frame) {
    // Half a frame of slack absorbs rounding: 1 second in frames of 0.1 ends at 0.95, which gives
    // ten steps and not eleven.
    for (const double end = time.realNow + seconds - frame / 2; time.realNow < end && !quitRequested_;) Step(frame);
}

bool Application::RunUntil(const std::function<bool()>& condition, float atMost) {
    for (const double end = time.realNow + atMost; time.realNow < end;) {
        if (condition()) return true;
        Step();
    }
    // Asks once more, since the last step may have fulfilled it.
    return condition();
}

void Application::RunToEnd() {
    using namespace std::chrono;
    Single<Input>();  // listens to the window, whether anyone asks it yet or not
    if (!settings.headless) ListenForHangUp();
    auto last = steady_clock::now();
    while (!quitRequested_ && !hasHungUp) {
        tzset();  // or the calendar stays in the time zone that the device was in when the game began
        if (settings.headless) {
            Step();
            continue;
        }
        const auto now = steady_clock::now();
        const Pace& pace = Pace::Current();
        if (pace.isInBackground && !pace.runsInBackground) {
            // Nothing else runs in the background, so the world stands still.
            input();  // tells when the player is back
            std::this_thread::sleep_for(milliseconds(50));
            // Without this the first frame after the return would last as long as the whole
            // absence.
            last = steady_clock::now();
            continue;
        }
        // Measured from the start of one frame to the start of the next, so it includes the
        // waiting below.
        Step(duration<float>(now - last).count());
        last = now;
        const Pace::Beat beat = pace.On(graphics->RefreshRate());
        graphics->WaitFor(beat.refreshes);
        // Counts from the start of the frame: if 0.033 seconds are asked for and 0.010 are used
        // up, it sleeps for 0.023.
        std::this_thread::sleep_until(now + duration_cast<microseconds>(duration<float>(beat.atLeast)));
    }
}

void Application::Pause(bool isPaused) {
    Pace::Current().isInBackground = isPaused;
    world->Pause(isPaused);
    paused(isPaused);
    // In the background RunToEnd may not call Step for a long time, so what the world and the
    // listeners have just stored is written now.
    storage->Flush();
}

std::shared_ptr<void>& Application::SingleSlot(std::type_index type) {
    for (auto& [known, slot] : singles_)
        if (known == type) return slot;
    // A type that is asked for the first time gets an empty slot, for the caller to fill.
    return singles_.emplace_back(type, nullptr).second;
}

}  // namespace engine
