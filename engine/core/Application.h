#pragma once
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

class FolderClaim;
class Graphics;
class Storage;
class TweenRunner;
struct Services;

struct Settings {
    bool headless = true;     // no window and no sound; time goes with the frames, as fast as the processor allows
    bool pictures = false;    // headless, but able to take pictures
    std::string saveFolder;   // what is kept between runs; empty: a folder that goes with the application
    std::string cloudFolder;  // what stands for the cloud; empty: inside the save folder
    uint64_t seed = 1;
    int width = 1920, height = 1080;
    bool fitsScreen = false;  // a smaller window where the screen has no room for that size
    std::string title = "Wrenchvale";
};

/// One run of the program: owns the engine's services and every single instance, so that a test can start a fresh
/// game in the same process, step it by hand, end it and start the next.
class Application {
public:
    explicit Application(Settings settings = {});  // throws FolderClaim::Taken while another has the save folder
    ~Application();
    static Application& Current();  // throws when none runs
    static bool IsRunning();

    /// One frame: input, updates, routines, tweens, animation, late updates, layout, destruction, drawing, saving.
    void Step(float seconds = 1.0f / 60);
    /// Steps until so much time has gone.
    void Run(float seconds, float frame = 1.0f / 60);
    /// Steps until the condition holds; false when it did not within so many seconds of game time.
    bool RunUntil(const std::function<bool()>& condition, float atMost = 30);
    /// The main loop, until something quits.
    void RunToEnd();

    void Quit() { quitRequested_ = true; }
    bool QuitRequested() const { return quitRequested_; }
    /// True while everything is torn down: single instances are not made anew.
    bool IsQuitting() const { return quitting_; }
    void Pause(bool paused);

    /// The one instance of T in this run, made at its first use. Null when it would have to be made while quitting.
    template <class T> T* Single() {
        std::shared_ptr<void>& slot = SingleSlot(typeid(T));
        if (!slot && !quitting_) {
            auto made = std::shared_ptr<T>(new T());
            SingleSlot(typeid(T)) = made;
            singlesInOrder_.push_back(made);
        }
        return static_cast<T*>(SingleSlot(typeid(T)).get());
    }

    const Settings settings;
    const uint64_t serial;  // differs for every application of the process
    Time::State time;
    Clock::State clock;
    Random playRandom, effectRandom;
    std::unique_ptr<Storage> storage;    // written once a frame, when paused and at the end
    std::unique_ptr<Services> services;  // ads, store, cloud and the like
    std::unique_ptr<Graphics> graphics;
    std::unique_ptr<TweenRunner> tweens;
    std::unique_ptr<World> world;

    /// The moments of a frame at which the engine's other parts do their work, in this order. `draw` comes only
    /// when a picture is made: what collects there must not carry logic.
    Event<> input, animate, layout, draw;
    Event<bool> paused;
    Event<> quitting;

    /// Draws the present moment and writes it as a PNG; needs a window or Settings::pictures. Asked for within a frame,
    /// the picture is taken at its end, when all that is new has found its place.
    bool SavePicture(const std::string& file);

private:
    template <class> friend class PerRun;
    void AtEnd(void* value, void (*end)(void*));
    void Draw();
    std::shared_ptr<void>& SingleSlot(std::type_index type);

    std::vector<std::pair<std::type_index, std::shared_ptr<void>>> singles_;
    std::vector<std::shared_ptr<void>> singlesInOrder_;
    std::vector<std::pair<void*, void (*)(void*)>> perRunValues_;
    std::string temporaryFolder_;
    std::unique_ptr<FolderClaim> claim_;
    std::vector<std::string> picturesOfFrame_;
    bool isInFrame_ = false;
    bool quitRequested_ = false;
    bool quitting_ = false;
};

template <class T> T* Single() { return Application::Current().Single<T>(); }

/// A static variable that begins and ends with every application: `inline static PerRun<Ref<UIManager>> UI;`
template <class T> class PerRun {
public:
    T& Value() {
        const uint64_t now = Application::IsRunning() ? Application::Current().serial : 0;
        if (serial_ != now) {
            Renew();
            serial_ = now;
            if (now) Application::Current().AtEnd(this, [](void* self) { static_cast<PerRun*>(self)->End(); });
        }
        return value_;
    }
    T& operator*() { return Value(); }
    auto operator->() {
        if constexpr (requires(T value) { value.operator->(); })
            return Value().operator->();
        else
            return &Value();
    }
    operator T&() { return Value(); }
    PerRun& operator=(T value) {
        Value() = std::move(value);
        return *this;
    }

private:
    void Renew() {
        if constexpr (std::is_move_constructible_v<T>) {
            // What it holds goes last, for destructors may ask for this value.
            [[maybe_unused]] const T old = std::move(value_);
            Reconstruct();
        } else {
            Reconstruct();
        }
    }
    void Reconstruct() {
        std::destroy_at(&value_);  // made anew, for assigning would keep what a type keeps over copies
        std::construct_at(&value_);
    }
    void End() {
        Renew();
        serial_ = 0;
    }

    T value_{};
    uint64_t serial_ = 0;
};

}  // namespace engine
