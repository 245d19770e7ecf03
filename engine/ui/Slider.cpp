#include "engine/ui/Slider.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Interface.h"

namespace engine {

REGISTER(Slider)

float Slider::Part() const {
    return maxValue > minValue ? std::clamp((value - minValue) / (maxValue - minValue), 0.0f, 1.0f) : 0;
}

void Slider::Set(float given) {
    const float next = std::clamp(wholeNumbers ? std::round(given) : given, minValue, std::max(minValue, maxValue));
    if (next == value) return;
    value = next;
    onChange(*this, value);
}

bool Slider::Arrange() {
    const float part = Part();
    if (part == shown_) return false;
    shown_ = part;
    if (fill) {
        Frame frame = fill->GetFrame();
        const Vec2 track = fill->Parent()->Size();
        const float least = track.x > 0 ? std::min(track.y / track.x, 1.0f) : 0;  // its ends are round
        frame.anchorMax.x = frame.anchorMin.x + std::max(part, least);
        fill->SetFrame(frame);
        fill->SetActive(part > 0);
    }
    if (handle) {
        Frame frame = handle->GetFrame();
        frame.anchorMin.x = frame.anchorMax.x = part;
        handle->SetFrame(frame);
    }
    return true;
}

void Slider::Follow(const Touch& touch) {
    if (!interactable || !CanvasGroup::Allows(GetObject(), &CanvasGroup::interactable)) return;
    const Object* track =
        handle && handle->Parent() ? handle->Parent() : &GetObject();  // its ends are where the handle stops
    const Rect rect = track->LocalRect();
    if (rect.size.x > 0)
        Set(glm::mix(minValue, maxValue,
                     (Interface::ToLocal(*track, touch.position).x - rect.position.x) / rect.size.x));
}

}  // namespace engine
