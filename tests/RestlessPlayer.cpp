#include "tests/RestlessPlayer.h"

#include <fmt/format.h>

#include "engine/core/Application.h"
#include "engine/input/Collider.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Control.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace {
constexpr float frame = 1.0f / 20;  // a slow device, so that a test sees more of the game
constexpr int patience = 45;        // seconds without anything to press
constexpr int mostSameOffers = 150;
constexpr size_t notesKept = 40;

Vec2 Window() { return {Graphics::Current().Width(), Graphics::Current().Height()}; }

void Wait(float seconds) { Application::Current().Run(seconds, frame); }

void FinishGesture() {
    while (Input::IsPlaying()) Application::Current().Step(frame);
}

bool Handles(const Object& object) { return object.Get<TouchHandler>() || object.Get<DragHandler>(); }

/// Who hears of a touch at a place of the window.
Object* HandlerAt(Vec2 position) {
    Object* at = nullptr;
    if (const Ref<Graphic> graphic = Single<Interface>()->Under(position)) {
        at = &graphic->GetObject();
    } else if (const Ref<Camera> camera = Camera::Main()) {
        if (const Ref<Collider> collider = Collider::At(Vec2(camera->ToPlane(position)))) at = &collider->GetObject();
    }
    while (at && !Handles(*at)) at = at->Parent();
    return at;
}
}  // namespace

RestlessPlayer::RestlessPlayer(uint64_t seed, std::function<void()> restart)
    : random_(seed), restart_(std::move(restart)) {
    AddWhim("goes back", 7, [] {
        Input::Key("back");
        return true;
    });
    AddWhim("taps anywhere", 4, [this] {
        Input::TapAt(Anywhere());
        return true;
    });
    AddWhim("drags anywhere", 3, [this] {
        const Vec2 from = Anywhere();
        Input::Drag(from, Anywhere(), 5);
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

/// Tries the middle of every handler, and places all over the window for those whose middle is covered.
std::vector<RestlessPlayer::Target> RestlessPlayer::Reachable() {
    std::vector<Vec2> places;
    World::Current().Visit([&](Object& object) {
        if (Handles(object)) places.push_back(Interface::WindowPosition(object));
    });
    const size_t middles = places.size();
    constexpr int columns = 6, rows = 4;
    for (int i = 0; i < columns * rows; ++i)
        places.push_back((Vec2(i % columns, i / columns) * Window() + Anywhere()) / Vec2(columns, rows));

    std::vector<Target> targets;
    std::vector<const Object*> found;
    for (size_t i = 0; i < places.size(); ++i) {
        const Object* handler = Rect{{0, 0}, Window()}.Contains(places[i]) ? HandlerAt(places[i]) : nullptr;
        if (!handler) continue;
        const Ref<Control> control = handler->Get<Control>();
        if (control && !control->IsInteractable()) continue;
        const auto known = std::ranges::find(found, handler);
        if (known == found.end()) {
            found.push_back(handler);
            targets.push_back({handler->Path(), places[i], !control});
        } else if (i >= middles && !control && random_.Chance(0.3f)) {
            targets[known - found.begin()].position = places[i];  // a board is more than its middle
        }
    }
    return targets;
}

std::vector<RestlessPlayer::Target> RestlessPlayer::WaitForTargets() {
    for (int halfSeconds = 0; halfSeconds < 2 * patience; ++halfSeconds) {
        if (std::vector<Target> targets = Reachable(); !targets.empty()) return targets;
        if (halfSeconds % 4 == 3) {  // some shows end at any touch
            Note("finds nothing to press, and taps anywhere");
            Input::TapAt(Anywhere());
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
        const Vec2 way = random_.Pick<Vec2>({{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}});
        const Vec2 to = target->position + way * random_.Range(80.0f, 500.0f);
        Note("drags " + target->path);
        Input::Drag(target->position, glm::clamp(to, Vec2(0), Window()), 5);
        return;
    }
    const bool twice = random_.Chance(0.15f);
    Note((twice ? "taps twice " : "taps ") + target->path);
    Input::TapAt(target->position);
    if (!twice) return;
    FinishGesture();
    Input::TapAt(target->position);
}

Vec2 RestlessPlayer::Anywhere() { return Vec2{random_.Value(), random_.Value()} * Window(); }

void RestlessPlayer::Note(const std::string& step) {
    notes_.push_back(fmt::format("{:5} at {:6.1f} s: {}\n", steps_, Time::Now(), step));
    if (notes_.size() > notesKept) notes_.pop_front();
}

std::string RestlessPlayer::LastSteps() const {
    std::string text = "The player's last steps:\n";
    for (const std::string& note : notes_) text += note;
    return text;
}
