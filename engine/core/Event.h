#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace engine {

/// Tells its handlers, in the order they were added, that something happened.
///
/// Handlers may add and remove handlers, themselves included, while they are called: a removed one is not called any
/// more, an added one is called from the next time on.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    /// The owner is only a name, by which its handlers are removed again; usually `this`.
    void Add(const void* owner, Handler handler) { entries_.push_back({owner, std::move(handler)}); }

    void RemoveAll(const void* owner) {
        for (Entry& entry : entries_) {
            if (entry.owner == owner) entry.removed = true;
        }
        if (calls_ == 0) Sweep();
    }


    void operator()(Args... args) {
        struct Call {
            Event& event;
            explicit Call(Event& called) : event(called) { ++event.calls_; }
            ~Call() {
                if (--event.calls_ == 0) event.Sweep();
            }
        } call(*this);
        for (size_t i = 0, count = entries_.size(); i < count; ++i) {
            if (entries_[i].removed) continue;
            const Handler handler = entries_[i].handler;  // outlives changes of the list
            handler(args...);
        }
    }

private:
    struct Entry {
        const void* owner;
        Handler handler;
        bool removed = false;
    };
    void Sweep() {
        std::erase_if(entries_, [](const Entry& entry) { return entry.removed; });
    }

    std::vector<Entry> entries_;
    int calls_ = 0;
};

}  // namespace engine
