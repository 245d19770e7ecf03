#include "tests/RestlessPlayer.h"

#include <fmt/format.h>

#include "engine/core/Application.h"
#include "engine/input/Input.h"

using namespace engine;
using namespace Reach;

namespace {
constexpr int patience = 45;  // seconds without anything to press
constexpr int mostSameOffers = 150;
constexpr size_t notesKept = 40;
}  // namespace

RestlessPlayer::RestlessPlayer(uint64_t seed, std::function<void()> restart)
    : random_(seed), restart_(std::move(restart)) {
    AddWhim("goes back", 7, [] {
        Input::Key("back");
        return true;
    });
    AddWhim("taps anywhere", 4, [this] {
        Input::TapAt(Anywhere(random_));
        return true;
    });
    AddWhim("drags anywhere", 3, [this] {
        const Vec2 from = Anywhere(random_);
        Input::Drag(from, Anywhere(random_));
        return true;
    });
    AddWhim("puts the game away while the clock moves", 2, [this] {
        constexpr double hour = 3600;
        Application::Current().Pause(true);
        Clock::Advance(hour * random_.Pick<double>({0.1, 1, 9, 25, 24 * 8, 24 * 32, -3}));
        Application::Current().Pause(false);
        return true;
    });
    AddWhim("restarts", 1, [this] {
        restart_();
        return true;
    });
}

void RestlessPlayer::AddWhim(std::string name, int percent, std::function<bool()> act) {
    whims_.push_back({std::move(name), percent, std::move(act)});
}

bool RestlessPlayer::Step() {
    ++steps_;
    if (Application::Current().QuitRequested()) {
        Note("starts the game that has quit");
        restart_();
    }
    const std::vector<Target> targets = WaitForTargets();
    if (targets.empty() || GoesNowhere(targets)) return false;

    int roll = random_.Range(0, 100);
    const auto whim = std::ranges::find_if(whims_, [&](const Whim& one) { return (roll -= one.percent) < 0; });
    if (whim != whims_.end() && whim->act())
        Note(whim->name);
    else
        Touch(targets);
    FinishGesture();
    Wait(random_.Pick<float>({0, 0.1f, 0.3f, 0.6f, 0.6f, 1.5f}));
    return true;
}

std::vector<Target> RestlessPlayer::WaitForTargets() {
    for (int halfSeconds = 0; halfSeconds < 2 * patience; ++halfSeconds) {
        if (std::vector<Target> targets = Targets(random_); !targets.empty()) return targets;
        if (halfSeconds % 4 == 3) {  // some shows end at any touch
            Note("finds nothing to press, and taps anywhere");
            Input::TapAt(Anywhere(random_));
        }
        Wait(0.5f);
    }
    return {};
}

bool RestlessPlayer::GoesNowhere(const std::vector<Target>& targets) {
    std::vector<std::string> offered;
    for (const Target& target : targets) offered.push_back(target.path);
    std::ranges::sort(offered);
    sameOffers_ = offered == offered_ ? sameOffers_ + 1 : 0;
    offered_ = std::move(offered);
    return sameOffers_ > mostSameOffers;
}

void RestlessPlayer::Touch(const std::vector<Target>& targets) {
    const auto tries = [&](const Target& target) { return tries_.contains(target.path) ? tries_[target.path] : 0; };
    const Target* target = &random_.Pick(targets);
    if (const Target& other = random_.Pick(targets); tries(other) < tries(*target)) target = &other;
    ++tries_[target->path];

    if (random_.Chance(target->drags ? 0.7f : 0.05f)) {
        Note("drags " + target->path);
        DragAway(target->position, random_);
        return;
    }
    if (const Target& other = random_.Pick(targets); other.path != target->path && random_.Chance(0.1f)) {
        Note("taps both " + target->path + " and " + other.path);
        return TapBoth(target->position, other.position);
    }
    const bool twice = random_.Chance(0.15f);
    Note((twice ? "taps twice " : "taps ") + target->path);
    Input::TapAt(target->position);
    if (!twice) return;
    FinishGesture();
    Input::TapAt(target->position);
}

void RestlessPlayer::Note(const std::string& step) {
    notes_.push_back(fmt::format("{:5} at {:6.1f} s: {}\n", steps_, Time::Now(), step));
    if (notes_.size() > notesKept) notes_.pop_front();
}

std::string RestlessPlayer::LastSteps() const {
    std::string text = "The player's last steps:\n";
    for (const std::string& note : notes_) text += note;
    return text;
}
