#include "engine/ui/BackKey.h"

#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Touches.h"

namespace engine {

REGISTER(BackKeyStop)

namespace {

/// The back key presses this button, as long as a finger could.
class BackKey : public Component, public BackKeyHandler {
    FIELDS(BackKey, Component)
public:
    bool TakeBackKey() override {
        Touches::Tap(Ref<Object>(&GetObject()), 0.05f);
        return true;
    }
};
REGISTER(BackKey)

/// Where it lies, as touches see it: the window's canvases over those of cameras, and these over the world.
struct Place {
    bool isOnCanvas = false, overlay = false;
    float viewer = 0;
    Sorting sorting{};

    auto operator<=>(const Place&) const = default;
};

Place PlaceOf(const Object& object) {
    Ref<Canvas> canvas = object.GetInParents<Canvas>();
    if (!canvas) return {};
    const Ref<Canvas> root = canvas->Root();
    const Ref<Camera> viewer = root->space == CanvasSpace::Overlay ? nullptr : root->Viewer();
    while (!canvas->IsRoot() && !canvas->overrideSorting) canvas = canvas->GetObject().Parent()->GetInParents<Canvas>();
    return {true, !viewer, viewer ? float(viewer->order) : 0, {canvas->sortingLayer, canvas->sortingOrder}};
}

}  // namespace

void BackKeyHandler::AskFromTheTop() {
    if (!Input::KeyPressed("back")) return;
    std::vector<std::pair<Place, Ref<Component>>> handlers;
    for (const Ref<Component>& component : FindAll<Component>())
        if (component->IsActive() && component.As<BackKeyHandler>())
            handlers.emplace_back(PlaceOf(component->GetObject()), component);
    std::ranges::reverse(handlers);  // of equals the later one is in front
    std::ranges::stable_sort(handlers, [](const auto& a, const auto& b) { return a.first > b.first; });
    for (const auto& [place, handler] : handlers)
        if (handler && handler.As<BackKeyHandler>()->TakeBackKey()) return;
}

}  // namespace engine
