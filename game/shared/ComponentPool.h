#pragma once
#include "engine/Engine.h"

/// Rows, icons and markers of a screen: copies of one template. A refresh calls Clear, takes as many as it shows with
/// Next, and ends with HideNotUsed; each row then keeps the object it had before.
class ComponentPool {
    FIELDS(ComponentPool, engine::Record, prefab, parent, resetScale, resetRotation)
public:
    engine::Ref<engine::Object> prefab;
    engine::Ref<engine::Object> parent;
    bool resetScale = false, resetRotation = false;           // new copies stand straight at their own size
    std::vector<engine::Ref<engine::Object>> usedObjects;     // in the order they were handed out
    std::vector<engine::Ref<engine::Object>> notUsedObjects;  // the last one is next

    /// None when there is no template.
    engine::Ref<engine::Object> Next(bool activate = true);
    template <class T> engine::Ref<T> Next(bool activate = true) {
        const engine::Ref<engine::Object> next = Next(activate);
        return next ? next->Get<T>() : engine::Ref<T>();
    }
    /// A copy that the pool forgets.
    engine::Ref<engine::Object> Instantiate(bool activate = true) const;
    void Clear();
    void HideNotUsed();
    engine::Vec2 PrefabSizeDelta() const;
};
