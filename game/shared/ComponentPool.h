#pragma once
#include "engine/Engine.h"

/// Rows, icons and markers of a screen: copies of one template. A refresh calls Clear, takes as many as it shows with
/// Next, and ends with HideNotUsed; each row then keeps the object it had before. Where the template is a field of the
/// screen, a refresh begins with Reset or Renew instead and needs no ending.
class ComponentPool {
    FIELDS(ComponentPool, engine::Record, prefab, parent, resetScale, resetRotation)
public:
    engine::Ref<engine::Object> prefab;
    engine::Ref<engine::Object> parent;
    bool resetScale = false, resetRotation = false;           // new copies stand straight at their own size
    std::vector<engine::Ref<engine::Object>> usedObjects;     // in the order they were handed out
    std::vector<engine::Ref<engine::Object>> notUsedObjects;  // the last one is next

    /// Hides the template and all copies; Next hands them out again, with whatever their last use left in them. New
    /// copies go below `container`, or beside the template.
    template <class T> void Reset(const engine::Ref<T>& row, const engine::Ref<engine::Object>& container = {}) {
        Reset(row ? engine::Ref<engine::Object>(&row->GetObject()) : engine::Ref<engine::Object>(), container);
    }
    void Reset(const engine::Ref<engine::Object>& row, const engine::Ref<engine::Object>& container = {});
    /// Like Reset, but the old copies are destroyed: for rows that gather tweens, handlers or children while in use.
    template <class T> void Renew(const engine::Ref<T>& row, const engine::Ref<engine::Object>& container = {}) {
        DestroyCopies();
        Reset(row, container);
    }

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
    void DestroyCopies();
    engine::Vec2 prefabSizeDelta() const;

private:
    bool keepWorldPlace_ = true;  // else a copy stands in its parent as the template does in its own
};
