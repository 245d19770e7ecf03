#include "game/match3_classic/model/SlotComponent.h"

#include <algorithm>

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

bool SlotComponent::isBlockingDirection(IntVector2 direction) const {
    return slot && flags().HasAny(WallsTowards(direction));
}
void SlotComponent::RemoveFromSlot() {
    if (!slot) return;
    Match3Game& game = slot->game;
    slot->RemoveComponent(*this);
    if (!isRemovedFromGame) game.show.leftSlot(engine::Ref<SlotComponent>(this));
}
void SlotComponent::RemoveFromGame() {
    const engine::Ref<SlotComponent> life(this);
    isRemovedFromGame = true;
    RemoveFromSlot();
    if (isRemoveFromGameDestroySuspended()) return engine::Log::Error("REMOVING FROM GAME SOMETHING THAT IS LOCKED!");
    for (const auto& behaviour : std::exchange(viewBehaviours_, {}))
        if (behaviour) behaviour->RemoveFromGame();
    Die();
}
void SlotComponent::Add(const engine::Ref<SlotComponentBehavoiour>& behaviour) {
    if (!behaviour) return;
    behaviour->OnAddedToSlotComponent(*this);
    viewBehaviours_.push_back(behaviour);
}

void SlotComponent::AddLock(SlotComponentLock& lock) {
    if (std::find(slotComponentLocks_.begin(), slotComponentLocks_.end(), &lock) != slotComponentLocks_.end()) return;
    slotComponentLocks_.push_back(&lock);
    lock.components_.push_back(this);
}
void SlotComponent::RemoveLock(SlotComponentLock& lock) {
    std::erase(slotComponentLocks_, &lock);
    std::erase(lock.components_, this);  // the last word: the lock may have kept this alive
}
bool SlotComponent::isDestroySuspendedByLock() const {
    return std::any_of(slotComponentLocks_.begin(), slotComponentLocks_.end(),
                       [](const auto* lock) { return lock->isDestroySuspended; });
}
bool SlotComponent::isRemoveFromGameDestroySuspended() const {
    return std::any_of(slotComponentLocks_.begin(), slotComponentLocks_.end(),
                       [](const auto* lock) { return lock->isRemoveFromGameDestroySuspended; });
}

Match3Game& SlotComponent::game() const { return lastConnectedSlot->game; }

}  // namespace QzMatch3
