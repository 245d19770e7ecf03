/*
 * Keeps one record per pointer id, written by the touch callbacks and read by the queries. A touch
 * down starts the record anew, drags move its position, and the lift is compared with the start to
 * decide whether it was a click. Records outlive the lift, so Position still answers the last
 * known place.
 */
#include "game/shared/input/InputHandler.h"

#include "engine/core/Time.h"

using namespace engine;

REGISTER(InputHandler)

const InputHandler::PointerData* InputHandler::GetPointerData(int pointerId) const {
    for (const PointerData& pointer : inputPointers_)
        if (pointer.pointerId == pointerId) return &pointer;
    return nullptr;
}

InputHandler::PointerData& InputHandler::GetOrCreatePointerData(int pointerId) {
    if (const PointerData* known = GetPointerData(pointerId)) return const_cast<PointerData&>(*known);
    // The reference holds only until another new pointer is added, which may move the records.
    return inputPointers_.emplace_back(PointerData{pointerId});
}

bool InputHandler::IsDown(int pointerId) const {
    const PointerData* pointer = GetPointerData(pointerId);
    return pointer && pointer->isDown;
}

Vec2 InputHandler::Position(int pointerId) const {
    const PointerData* pointer = GetPointerData(pointerId);
    return pointer ? pointer->position : Vec2(0);
}

const InputHandler::PointerData* InputHandler::FirstDownPointer() const {
    for (const PointerData& pointer : inputPointers_)
        if (pointer.isDown) return &pointer;
    return nullptr;
}

void InputHandler::Clear() {
    for (PointerData& pointer : inputPointers_) pointer.isDown = false;
}

void InputHandler::OnTouchDown(const Touch& touch) {
    // Replaces the whole record, which also resets isCancelled from an earlier touch with this id.
    GetOrCreatePointerData(touch.id) = {touch.id,      touch.position, true,
                                        Time::Frame(), touch.position, float(Time::RealNow())};
}

void InputHandler::OnTouchUp(const Touch& touch) {
    PointerData& pointer = GetOrCreatePointerData(touch.id);
    pointer.isDown = false;
    pointer.isCancelled = touch.cancelled;
    pointer.position = touch.position;
    // Compares only the two ends, so a finger that wandered off and came back still counts.
    const bool stayed = glm::distance(pointer.startPosition, touch.position) <= float(minDistance);
    // One limit is enough: a tap of 0.4 s that spans 2 slow frames passes by default, as 2 is
    // below 3.
    const bool wasShort =
        float(Time::RealNow()) - pointer.downTime < minTime || Time::Frame() - pointer.downFrame < minFrames;
    if (stayed && wasShort && !touch.cancelled) onClick(touch.position);
}
