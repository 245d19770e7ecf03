#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// What a component does with the back key while its object is shown. The key belongs to what lies on top: all that
/// handle it are asked in the reverse of the drawing order, until one takes it.
class BackKeyHandler {
public:
    virtual ~BackKeyHandler() = default;
    /// Answers whether the key was meant for this one, even if it does nothing with it.
    virtual bool TakeBackKey() = 0;

    /// Brings the key to them, in a frame in which it was pressed.
    static void AskFromTheTop();
};

/// Keeps the back key from all that lies below, as a TouchArea keeps touches.
class BackKeyStop : public Component, public BackKeyHandler {
    FIELDS(BackKeyStop, Component)
public:
    bool TakeBackKey() override { return true; }
};

}  // namespace engine
