#pragma once
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// The editor's widgets of one kind. They are laid out by the size of their template.
struct UIElementPool : ComponentPool {
    FIELDS(UIElementPool, ComponentPool)

    float prefabWidth() const { return prefab ? prefab->Size().x : 0; }
    float prefabHeight() const { return prefab ? prefab->Size().y : 0; }
};

}  // namespace QzMatch3
