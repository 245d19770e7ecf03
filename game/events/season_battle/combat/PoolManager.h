#pragma once
#include <deque>

#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace DesertCar {

/// Bullets, flashes and numbers of the car games, used again and again.
class PoolManager : public engine::Component {
    FIELDS(PoolManager, engine::Component, templates, objectsCount, bornPos, parent)
public:
    std::vector<engine::Ref<engine::Object>> templates;  // of several, each copy is any one
    int objectsCount = 5;                                // copies made at once
    engine::Ref<engine::Object> bornPos;                 // where they appear; may be missing
    engine::Ref<engine::Object> parent;                  // where they are kept: its own object when not set
    std::deque<engine::Ref<engine::Object>> availableObjects;

    void FillPool();
    /// A shown copy; none when there is no template.
    engine::Ref<engine::Object> GetFromPool();
    /// Once for each use.
    void ReturnPool(engine::Object& copy);

    void Awake() override { FillPool(); }
};

/// An effect that goes back to its pool by itself.
class AutoReturnPool : public engine::Component {
    FIELDS(AutoReturnPool, engine::Component, fxPoolManager)
public:
    engine::Ref<PoolManager> fxPoolManager;  // the one among its parents when not set

    void ReturnThisToPool();
    void OnEnable() override { StartUntilHidden(ReturnSoon()); }

private:
    engine::Routine ReturnSoon();
};

}  // namespace DesertCar
