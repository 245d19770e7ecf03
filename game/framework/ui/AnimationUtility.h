#pragma once
#include <functional>

#include "engine/core/Object.h"
#include "game/framework/ui/PanelBase.h"

/// How popups come and go. Touches are kept out meanwhile; a new movement of the same rectangle takes the place of the
/// old one, whose `done` then never runs.
struct AnimationUtility {
    static void PopupIn(const engine::Ref<engine::Object>& rect, PopupDirection direction, std::function<void()> done,
                        float duration);
    static void PopupOut(const engine::Ref<engine::Object>& rect, PopupDirection direction, std::function<void()> done,
                         float duration);
    static void PopupInWithScale(const engine::Ref<engine::Object>& rect, std::function<void()> done = {});
    static void PopupOutWithScale(const engine::Ref<engine::Object>& rect, std::function<void()> done = {});
};
