/*
 * Keeps hidden copies of template objects in a queue, lends them from the front and takes them
 * back at the end, making more when it runs dry.
 */
#include "game/events/season_battle/combat/PoolManager.h"

#include "engine/Engine.h"

using namespace engine;

namespace DesertCar {

REGISTER(PoolManager)
REGISTER(AutoReturnPool)

void PoolManager::FillPool() {
    // Even an objectsCount of 0 yields one copy, so an empty pool with templates can always be
    // refilled.
    for (int i = 0; !templates.empty() && i < std::max(objectsCount, 1); ++i) {
        const Ref<Object> copy = Clone(Random::Effects().Pick(templates), parent ? parent.Get() : &GetObject());
        ReturnPool(*copy);
    }
}

Ref<Object> PoolManager::GetFromPool() {
    if (availableObjects.empty()) FillPool();
    if (availableObjects.empty()) return {};
    const Ref<Object> copy = availableObjects.front();
    availableObjects.pop_front();
    if (bornPos) copy->SetPosition(bornPos->Position());
    copy->SetActive(true);
    return copy;
}

void PoolManager::ReturnPool(Object& copy) {
    copy.SetActive(false);
    copy.StopRoutines();
    // Nothing here looks for duplicates: a copy returned twice would stand in the queue twice and
    // be lent to two users.
    availableObjects.emplace_back(&copy);
}

Routine AutoReturnPool::ReturnSoon() {
    co_await Seconds(0.5f);
    ReturnThisToPool();
}

void AutoReturnPool::ReturnThisToPool() {
    if (!fxPoolManager) fxPoolManager = GetInParents<PoolManager>();
    fxPoolManager->ReturnPool(GetObject());
}

}  // namespace DesertCar
