#pragma once
#include "engine/core/Fields.h"

namespace QzMatch3 {

class SlotComponent;

/// A part of the view of something that lies in a slot. While nobody looks, a piece has none.
class SlotComponentBehavoiour : public engine::Component {
    FIELDS(SlotComponentBehavoiour, engine::Component)
public:
    virtual void OnAddedToSlotComponent(SlotComponent& component) {}
    virtual void RemoveFromGame() {}
};

}  // namespace QzMatch3
