#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <vector>

#include "engine/core/Recycle.h"
#include "engine/core/Ref.h"

namespace engine {

/// The one coroutine type: work over several frames that reads like work done at once.
/// Component::Start and Tasks::Run drive it once a frame; an owner may also step it by hand.
/// Dropping one half-way runs none of the code that was still to come; one that drops itself runs on to its next wait.
/// Parameters live as long as it does; take them by value.
class Routine {
public:
    /// What a routine waits for, asked once a frame.
    struct Wait {
        virtual ~Wait() = default;
        virtual bool IsOver() = 0;
    };
    struct promise_type {
        static void* operator new(size_t size) { return TakeMemory(size); }
        static void operator delete(void* frame, size_t size) { ReturnMemory(frame, size); }

        Wait* wait = nullptr;
        std::exception_ptr error;
        bool running = false, dropped = false;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (!handle_) return;
        if (handle_.promise().running)
            handle_.promise().dropped = true;
        else
            handle_.destroy();
    }

    /// Runs on to the next wait unless this one is not over yet. Answers whether more is to come; throws what the
    /// routine threw. Stepping a finished routine does nothing.
    bool Step();
    bool IsDone() const { return !handle_ || handle_.done(); }

private:
    explicit Routine(Handle handle) : handle_(handle) {}
    Handle handle_;
};

/// Base of what `co_await` takes in a routine.
struct Awaitable : Routine::Wait {
    bool await_ready() { return false; }
    void await_suspend(Routine::Handle waiting) { waiting.promise().wait = this; }
    void await_resume() {}
};

struct NextFrame : Awaitable {
    bool IsOver() override { return true; }
};
struct Seconds : Awaitable {  // scaled: a paused game does not get through it
    explicit Seconds(float seconds) : left(seconds) {}
    bool IsOver() override;
    float left;
};
struct RealSeconds : Awaitable {
    explicit RealSeconds(float seconds) : left(seconds) {}
    bool IsOver() override;
    float left;
};
struct Until : Awaitable {
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
    bool await_ready() { return condition(); }
    bool IsOver() override { return condition(); }
    std::function<bool()> condition;
};
struct FixedStep : Awaitable {
    bool IsOver() override;
    int64_t from = -1;
};
/// Several routines at once, until the last is done.
struct All : Awaitable {
    explicit All(std::vector<Routine> routines) : routines(std::move(routines)) {}
    template <class... R> explicit All(R... each) { (routines.push_back(std::move(each)), ...); }
    bool await_ready() { return IsOver(); }
    bool IsOver() override;
    void await_resume() {
        if (error) std::rethrow_exception(error);
    }
    std::vector<Routine> routines;
    std::exception_ptr error;
};
inline All operator co_await(Routine&& inner) { return All(std::move(inner)); }

/// What becomes of a running routine while the object of its owner is hidden. `End` is for good.
enum class WhenHidden { Wait, End, GoOn };

/// A routine that the engine drives. Alive until it has ended, also while it waits to be shown again.
class RunningRoutine : public Managed {
public:
    void Stop();

private:
    friend class Tasks;
    friend class Component;
    std::function<Routine()> maker_;
    Routine routine_;
    class Component* owner_ = nullptr;
    Ref<Managed> life_;
    WhenHidden whenHidden_ = WhenHidden::GoOn;
};

/// Drives routines on the main loop. Those started here belong to nobody and outlive scenes and panels.
class Tasks {
public:
    static Ref<RunningRoutine> Run(Routine routine);
    static Ref<RunningRoutine> Run(std::function<Routine()> routine);
    /// Runs a call on the main thread in the next frame; from any thread.
    static void Post(std::function<void()> call);
    /// Ends when `life` does; null means never.
    static Ref<RunningRoutine> After(float seconds, std::function<void()> call, Managed* life = nullptr);

    // for the engine
    Ref<RunningRoutine> Begin(std::function<Routine()> maker, Routine routine, class Component* owner, Managed* life,
                              WhenHidden whenHidden);
    void Step();
    void StopAllOf(const class Component* owner);
    void StopStartedBy(const class Component* owner);
    void StopStartedWithin(const class Object& object);
    void OnHidden(const class Component& owner);

private:
    template <class Which> void Stop(Which which);

    std::vector<Ref<RunningRoutine>> running_;
};

}  // namespace engine
