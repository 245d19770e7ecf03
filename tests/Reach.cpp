#include "tests/Reach.h"

#include <SDL.h>

#include "engine/core/Application.h"
#include "engine/input/Collider.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Control.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace Reach {

int framesPerSecond = 20;

namespace {
float Frame() { return 1 / float(framesPerSecond); }
Vec2 Window() { return {Graphics::Current().Width(), Graphics::Current().Height()}; }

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

/// Tries the middle of every handler, and places all over the window for those whose middle is covered.
std::vector<Target> Targets(Random& random) {
    std::vector<Vec2> places;
    World::Current().Visit([&](Object& object) {
        if (Handles(object)) places.push_back(Interface::WindowPosition(object));
    });
    const size_t middles = places.size();
    constexpr int columns = 6, rows = 4;
    for (int i = 0; i < columns * rows; ++i)
        places.push_back((Vec2(i % columns, i / columns) * Window() + Anywhere(random)) / Vec2(columns, rows));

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
            targets.push_back({handler, handler->Path(), places[i], !control});
        } else if (i >= middles && !control && random.Chance(0.3f)) {
            targets[known - found.begin()].position = places[i];  // a board is more than its middle
        }
    }
    return targets;
}

Vec2 Anywhere(Random& random) { return Vec2{random.Value(), random.Value()} * Window(); }

void DragAway(Vec2 from, Random& random) {
    const Vec2 way = random.Pick<Vec2>({{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}});
    Input::Drag(from, glm::clamp(from + way * random.Range(80.0f, 500.0f), Vec2(0), Window()));
}

void TapBoth(Vec2 one, Vec2 other) {
    for (const uint32_t type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
        for (int finger = 0; const Vec2 at : {one / Window(), other / Window()})
            Input::Take({.tfinger = {.type = type, .fingerId = ++finger, .x = at.x, .y = 1 - at.y}}, Window());
        Wait(0.1f);
    }
}

void Wait(float seconds) { Application::Current().Run(seconds, Frame()); }

void FinishGesture() {
    while (Input::IsPlaying()) Application::Current().Step(Frame());
}

}  // namespace Reach
