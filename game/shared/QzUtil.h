#pragma once
#include <cctype>

#include "engine/core/Component.h"
#include "engine/core/World.h"
#include "game/shared/math/RandomProvider.h"

/// Changes views that may be missing: a reference that was never set, or whose object is gone, is left alone.
class QzUtil {
public:
    // --- showing and hiding: objects, components of any kind, and lists of them ---
    static void SetActive(const engine::Ref<engine::Object>& target, bool active) {
        if (target && target->IsActiveSelf() != active) target->SetActive(active);
    }
    template <class T>
    static void SetActive(const engine::Ref<T>& target, bool active) {
        if (target) SetActive(engine::Ref<engine::Object>(&target->GetObject()), active);
    }
    template <class T>
    static void SetActive(const std::vector<engine::Ref<T>>& targets, bool active) {
        for (const auto& target : targets) SetActive(target, active);
    }
    static void Show(const auto& target) { SetActive(target, true); }
    static void Hide(const auto& target) { SetActive(target, false); }
    static bool isPartOfHierarchy(const engine::Ref<engine::Object>& object) { return object && object->Parent(); }

    // --- lists ---
    /// Swaps every entry with any other.
    template <class T>
    static void Shuffle(std::vector<T>& list, RandomProvider& random) {
        for (size_t i = 0; i < list.size(); ++i) std::swap(list[i], list[size_t(random.Range(0, int(list.size())))]);
    }
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        RandomProvider random;
        Shuffle(list, random);
    }
};
