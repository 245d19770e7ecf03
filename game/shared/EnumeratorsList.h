// Unused: routines side by side are started one by one, or awaited with All(a, b).
#pragma once
#include <deque>

#include "engine/Engine.h"

/// Routines that their owner steps side by side, each after a delay of its own.
class EnumeratorsList {
public:
    /// Without a routine and a start action there is nothing to add.
    EnumeratorsList& Add(engine::Routine enumerator, float delay = 0, std::function<void()> onStart = {}) {
        if (!enumerator.IsDone() || onStart) list_.push_back({std::move(enumerator), delay, std::move(onStart)});
        return *this;
    }
    EnumeratorsList& Clear() {
        list_.clear();
        return *this;
    }
    /// Steps every routine once; true while one has more to do.
    bool Update() {
        bool running = false;
        for (size_t i = 0; i < list_.size(); ++i) {  // a start action may add to the list
            if (list_[i].delay > 0) {
                list_[i].delay -= engine::Time::Delta();
                running = true;
                continue;
            }
            if (const auto start = std::exchange(list_[i].onStart, nullptr)) start();
            if (i < list_.size() && list_[i].enumerator.Step()) running = true;
        }
        return running;
    }

private:
    struct EnumeratorDesc {
        engine::Routine enumerator;
        float delay;
        std::function<void()> onStart;
    };
    std::deque<EnumeratorDesc> list_;  // entries stay where they are while others are added
};
