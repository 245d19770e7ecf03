#include "game/Match3Core/runtime/Holds.h"

namespace Match3Core {

int Holds::Take(const char* why) {
    size_t slot = 0;
    while (slot < slots_.size() && slots_[slot]) ++slot;
    if (slot == slots_.size())
        slots_.push_back(why);
    else
        slots_[slot] = why;
    ++count_;
    changed_();
    return int(slot);
}

void Holds::Release(int slot, int round) {
    if (round != round_) return;
    slots_[slot] = nullptr;
    --count_;
    changed_();
}

void Holds::ReleaseAll() {
    ++round_;
    slots_.clear();
    count_ = 0;
    changed_();
}

std::string Holds::Names() const {
    std::string names;
    for (const char* why : slots_)
        if (why) names += (names.empty() ? "" : ", ") + std::string(why);
    return names;
}

}  // namespace Match3Core
