#pragma once
#include <string>
#include <vector>

#include "engine/core/Ref.h"

namespace Match3Core {

/// Counts what keeps a turn from ending: running effects, pieces in flight. Whoever needs the turn to wait keeps a
/// Hold; it lets go by itself, once, wherever its work ends.
class Holds {
public:
    explicit Holds(void (*changed)()) : changed_(changed) {}
    Holds(const Holds&) = delete;

    int Count() const { return count_; }
    /// What is holding, for the log.
    std::string Names() const;
    /// Lets go of everything; holds that are still kept do nothing from here on.
    void ReleaseAll();

private:
    friend class Hold;
    int Take(const char* why);
    void Release(int slot, int round);

    void (*changed_)();               // after every change of the count
    std::vector<const char*> slots_;  // why, or null for a free one
    int count_ = 0;
    int round_ = 0;  // ReleaseAll starts a new one
};

/// Keeps a turn from ending as long as it lives: `Hold hold(logic.BlockCount, "hammer");`
/// Keep it in a routine, a task or a piece.
class Hold {
public:
    Hold() = default;
    /// `why` is a literal.
    Hold(Holds& of, const char* why) : of_(&of), slot_(of.Take(why)), round_(of.round_) {}
    Hold(Hold&& other) noexcept : of_(std::exchange(other.of_, nullptr)), slot_(other.slot_), round_(other.round_) {}
    Hold& operator=(Hold&& other) noexcept {
        std::swap(of_, other.of_);
        std::swap(slot_, other.slot_);
        std::swap(round_, other.round_);
        return *this;
    }
    ~Hold() { Release(); }
    void Release() {
        if (Holds* of = std::exchange(of_, nullptr)) of->Release(slot_, round_);
    }
    explicit operator bool() const { return of_; }

private:
    Holds* of_ = nullptr;
    int slot_ = 0, round_ = 0;
};

}  // namespace Match3Core
