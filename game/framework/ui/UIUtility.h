#pragma once

#include "engine/ui/Canvas.h"
#include "game/framework/ui/UIType.h"

struct UIUtility {
    /// The canvas of a group of panels: on the window, which it follows, or of that size in the world.
    static engine::Ref<engine::Canvas> CreateGroupCanvas(UIGroupType groupType, bool is3D, engine::Object* parent,
                                                         float width, float height);
};

struct TransformExtension {
    /// Puts it at its new parent's origin, straight and at its own size.
    static void SetParentEx(engine::Object& transform, engine::Object* parent);
};
