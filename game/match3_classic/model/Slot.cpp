/*
 * Keeps the stack of what lies in one cell and answers the questions of the rules by joining the
 * flags of that stack with those of the locks. AddComponent and RemoveComponent keep the order of
 * the stack, the pointer to the chip and each component's link to its slot in step, so contents
 * have to come and go through them. A hit passes down from the top until a component stops it.
 * Callbacks may change the stack meanwhile, so hits walk over a copy of it and the update goes by
 * index.
 */
#include "game/match3_classic/model/Slot.h"

#include <algorithm>

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

Slot::Slot(Match3Game& game, const LevelDefinition::SlotDefinition& definition)
    : game(game),
      position(definition.position),
      gravity(definition.gravitySettings),
      generatorSettings(definition.generatorSettings),
      canGenerateChip(definition.generatorSettings.isGeneratorOn),
      isExitForFallingChip(definition.isExitForFallingChip) {}

Slot::~Slot() {
    // A lock may outlive the slot and would be left with pointers to it in both of its lists.
    for (Lock* lock : slotLocks_) {
        std::erase(lock->connectedSlots_, this);
        std::erase(lock->temporaryList_, this);
    }
    // Somebody else may still hold a reference to a component, which must not lead back to a slot
    // that is gone.
    for (const auto& component : components_) component->slot = nullptr;
}

// --- what lies in it ---

void Slot::AddComponent(engine::Ref<SlotComponent> component) {
    if (!component) return;
    SlotComponent& added = *component;
    // The links are set before OnAddedToSlot, so the component can already use its slot there.
    added.slot = added.lastConnectedSlot = this;
    if (Chip* chip = dynamic_cast<Chip*>(&added)) {
        // The first chip stays the one that chip() returns. The second still goes into the stack
        // below.
        if (chip_)
            engine::Log::Error("CHIP ADDED TWICE TO SLOT {}", position.ToString());
        else
            chip_ = chip;
    }
    // The stack runs from the highest order to the lowest, and the new component goes before the
    // first lower one, thus beneath its equals. With 30, 20, 10 in place, another 20 lands between
    // 20 and 10.
    const auto below =
        std::find_if(components_.begin(), components_.end(),
                     [order = added.sortingOrder()](const auto& c) { return c->sortingOrder() < order; });
    components_.insert(below, std::move(component));
    added.OnAddedToSlot(*this);
}

void Slot::RemoveComponent(SlotComponent& component) {
    const auto found = std::find(components_.begin(), components_.end(), &component);
    if (found == components_.end()) return;
    // The stack may hold the last reference, and the component is still needed for the calls
    // below.
    const engine::Ref<SlotComponent> life = std::move(*found);
    components_.erase(found);
    component.slot = nullptr;
    // Another chip may be left in the stack and then takes over; otherwise this becomes null.
    if (chip_ == &component) chip_ = GetSlotComponent<Chip>();
    // Comes last, so that the component finds itself out of the stack and without a slot.
    component.OnRemovedFromSlot(*this);
}

void Slot::SwitchChips(Slot* a, Slot* b, bool changePosition) {
    if (!a || !b) return;
    // These references keep the chips alive while they lie in neither slot.
    const engine::Ref<Chip> chips[] = {a->chip_, b->chip_};
    Slot* const to[] = {b, a};
    // Both chips leave before either arrives; otherwise AddComponent would find a chip in place
    // and report a second one.
    for (const auto& chip : chips)
        if (chip) chip->RemoveFromSlot();
    for (int i : {0, 1}) {
        // For a slot that had no chip this passes null, which AddComponent ignores, so a lone chip
        // simply changes its place.
        to[i]->AddComponent(chips[i]);
        if (chips[i] && changePosition) chips[i]->transform.localPosition = to[i]->localPositionOfCenter();
    }
}

// --- what is true for it ---

Flags Slot::ComponentFlags() const {
    Flags all;
    for (const auto& component : components_) all |= component->flags();
    return all;
}
Flags Slot::LockFlags() const {
    Flags all;
    for (const Lock* lock : slotLocks_) all |= lock->flags;
    return all;
}

bool Slot::isSlotGravitySuspendedByComponentOtherThan(const SlotComponent* excluded) const {
    // Lets a component ask whether anything else in the stack holds the slot, leaving itself out.
    // Locks are not asked.
    return std::any_of(components_.begin(), components_.end(),
                       [&](const auto& c) { return !(c == excluded) && c->Is(Flag::isSlotGravitySuspended); });
}
bool Slot::isBlockForGravity() const {
    // A lock counts in any case, a component only if it is not a chip: a chip that suspends
    // gravity for its slot does not make the slot a block.
    return LockFlags().Has(Flag::isSlotGravitySuspended) ||
           std::any_of(components_.begin(), components_.end(), [](const auto& c) {
               return c->Is(Flag::isSlotGravitySuspended) && !dynamic_cast<Chip*>(c.operator->());
           });
}
bool Slot::isSlotSwipingSuspendedForSlot(const Slot& other) const {
    return std::any_of(setSlotLocks_.begin(), setSlotLocks_.end(),
                       [&](const SetLock* lock) { return lock->GetIsSwappingSuspended(other); });
}
bool Slot::isMoveByConveyorSuspended() const {
    // A generator slot also stays put while nothing in it is moved by gravity or keeps other chips
    // out. Once such a piece lies there, only the flag itself can hold it back.
    const Flags flags = ComponentFlags();
    return flags.Has(Flag::isMoveByConveyorSuspended) ||
           (canGenerateChip && !flags.HasAny(Flag::isMovedByGravity | Flag::isPreventingOtherChipsToFallIntoSlot));
}
bool Slot::hasCarpet() const { return game.board->carpet.HasCarpet(position); }
bool Slot::canBeTappedToActivate() const { return chip_ && chip_->canBeTappedToActivate(); }
bool Slot::CanAcceptFallingChip() const {
    // Of the two sources of suspended gravity only locks count here; a component has to forbid
    // entry by one of its own two flags.
    return !ComponentFlags().HasAny(Flag::isMoveIntoSlotSuspended | Flag::isPreventingOtherChipsToFallIntoSlot) &&
           !LockFlags().Has(Flag::isSlotGravitySuspended);
}
bool Slot::CanAttachGrowingElement() const {
    // There must be a chip, or nothing that keeps chips out. A slot filled by something other than
    // a chip is refused.
    return !isAttachGrowingElementSuspended() && !isDestroySuspended() && (chip_ || isEmpty());
}
bool Slot::CanParticipateInDiscoBombAffectedArea(ItemColor color, bool replaceWithBombs) const {
    // The chip must have the colour and be able to match, and neither a lock nor any one component
    // of the stack may object. What replaceWithBombs changes is up to the components.
    return chip_ && chip_->canFormColorMatches() && chip_->itemColor == color && !isLockedForDiscoBomb() &&
           std::none_of(components_.begin(), components_.end(),
                        [&](const auto& c) { return c->IsAvailableForDiscoBombSuspended(replaceWithBombs); });
}
bool Slot::IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const {
    // Buried and monster elements are asked through the board, as they are kept there and not in
    // the stack of the slot.
    return std::any_of(components_.begin(), components_.end(),
                       [&](const auto& c) { return c->IsCompatibleWithPickupGoal(kind); }) ||
           game.board->burriedElements.IsCompatibleWithPickupGoal(*this, kind) ||
           game.board->monsterElements.IsCompatibleWithPickupGoal(*this, kind);
}

int Slot::totalBlockerLevel() const {
    // Levels of 2 and 1 give 3 here but 2 in maxBlockerLevel. If only the one with level 1 blocks
    // chips, totalBlockerLevelForFalling gives 1.
    int level = 0;
    for (const auto& component : components_) level += component->blockerLevel();
    return level;
}
int Slot::totalBlockerLevelForFalling() const {
    int level = 0;
    for (const auto& component : components_)
        if (component->Is(Flag::isBlockingChip)) level += component->blockerLevel();
    return level;
}
int Slot::maxBlockerLevel() const {
    int level = 0;
    for (const auto& component : components_) level = std::max(level, component->blockerLevel());
    return level;
}
float Slot::lastMoveTime() const { return chip_ ? chip_->lastMoveTime() : 0; }
int64_t Slot::lastMoveFrameIndex() const { return chip_ ? chip_->lastMoveFrameIndex() : 0; }

// --- where it stands ---

void Slot::FindNeighbours() {
    // The neighbours must exist already, so this has to wait until all slots are made. It appends
    // without clearing, so a second call would list them twice. Cells that are missing are left
    // out, which means that an index in the list does not tell the direction.
    for (const IntVector2 direction : {IntVector2::left, IntVector2::down, IntVector2::up, IntVector2::right})
        if (Slot* neighbour = game.GetSlot(position + direction)) neighbours_.push_back(neighbour);
}
engine::Vec2 Slot::localPositionOfCenter() const { return game.LocalPositionOfCenter(position); }
engine::Vec2 Slot::normalizedPositionWithinBoard() const { return position.ToVector2() / game.board->size.ToVector2(); }

bool Slot::HasNeighboursAffectedByMatchingSlots(const Slots& matchingSlots) {
    // A neighbour that belongs to the match itself does not count, as it is hit directly and not
    // from the side.
    for (const Slot* slot : matchingSlots)
        for (Slot* neighbour : slot->neighbours_)
            if (neighbour->isDestroyedByMatchingNextTo() &&
                std::find(matchingSlots.begin(), matchingSlots.end(), neighbour) == matchingSlots.end())
                return true;
    return false;
}

// --- locks ---

void Slot::AddLock(Lock& lock) {
    // A lock is held once however often it is added, so a single removal is enough.
    if (std::find(slotLocks_.begin(), slotLocks_.end(), &lock) == slotLocks_.end()) slotLocks_.push_back(&lock);
}
void Slot::RemoveLocks(Slot* slot, Lock& lock) {
    if (slot) slot->RemoveLock(lock);
}
void Slot::RemoveLocks(const Slots& slots, Lock& lock) {
    // Entries that are null are skipped by the overload for one slot.
    for (Slot* slot : slots) RemoveLocks(slot, lock);
}
void Slot::AddSetLock(SetLock& lock) {
    if (std::find(setSlotLocks_.begin(), setSlotLocks_.end(), &lock) == setSlotLocks_.end())
        setSlotLocks_.push_back(&lock);
}
int Slot::IsAboutToBeDestroyedLocksCount() const {
    return int(std::count_if(slotLocks_.begin(), slotLocks_.end(),
                             [](const Lock* lock) { return lock->flags.Has(Flag::isAboutToBeDestroyed); }));
}

// --- destruction ---

void Slot::OnDestroySlot(SlotDestroyParams& params) {
    // Leaves before StartSlot, so a protected slot adds nothing to the counts, points or carpet.
    if (isDestroySuspended()) return;
    params.StartSlot();
    bool isStopped = false, isSparingNeighbours = false;
    // A hit can remove components from the slot. The copy keeps the walk valid and the components
    // alive until it ends.
    const Stack stack = components_;
    for (const auto& component : stack) {
        if (component->slot != this) continue;  // what the hit set off has taken it already
        // Has to be read before the hit, which may change the flags of the component.
        const bool wasBlockingChip = component->Is(Flag::isBlockingChip);
        const SlotDestroyResolution result = component->OnDestroySlotComponent(params);
        // The condition counts as 0 or 1, so a destroyed chip adds one, and anything else nothing.
        params.chipsDestroyed += result.isDestroyed && dynamic_cast<Chip*>(component.operator->());
        params.chipBlockersDestroyed += result.isDestroyed && wasBlockingChip;
        // This one stays set in params for the rest of the destruction, while the flag below
        // concerns this slot alone and is handed over at the end.
        params.isNeigbourDestroySuspended |= result.isNeigbourDestroySuspended;
        isSparingNeighbours |= result.isNeigbourDestroySuspendedForThisChipOnly;
        isStopped = result.stopPropagation;
        if (isStopped) break;
    }
    Effects::PointsForSlot(*this, params);
    params.EndSlot();
    // Carpet reaches the floor only if the hit went through the whole stack. A component that
    // stops it shields what lies beneath and keeps the carpet out too.
    if (!isStopped && params.isHavingCarpet) game.board->carpet.AddCarpetFromGame(position);
    if (isSparingNeighbours) params.AddSlotForSuspendedNeighbor(*this);
}

void Slot::OnDestroyNeighbourSlot(Slot& slotBeingDestroyed, SlotDestroyParams& params) {
    // Copied for the same reason as in OnDestroySlot; components that have left meanwhile are
    // passed over. The first one that stops the hit shields those below it.
    const Stack stack = components_;
    for (const auto& component : stack)
        if (component->slot == this &&
            component->OnDestroyNeighbourSlotComponent(slotBeingDestroyed, params).stopPropagation)
            return;
}

// --- what goes on in it ---

void Slot::OnUpdate(float deltaTime) {
    backLight.OnUpdate(deltaTime);
    light.OnUpdate(deltaTime);
    // Gravity goes first, so the loop below sees the stack as it is after any move.
    ApplySlotGravity();
    // The size is read anew at each step, because an update may add or remove components, which
    // could invalidate an iterator.
    for (size_t i = 0; i < components_.size(); ++i) {
        const engine::Ref<SlotComponent> component = components_[i];  // it may leave meanwhile
        component->OnUpdate(deltaTime);
    }
}
void Slot::OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params) {
    // Walks over the stack itself and not a copy, so the handlers must not add or remove
    // components of this slot. The same holds for the loops below.
    for (const auto& component : components_) component->OnSlotComponentMadeAStartMove(params);
}
void Slot::OnSlotComponentMadeATransformChange(SlotComponent& moved) {
    for (const auto& component : components_) component->OnSlotComponentMadeATransformChange(moved);
}
void Slot::Wobble(const WobbleAnimation::Settings& settings) {
    for (const auto& component : components_) component->Wobble(settings);
}
void Slot::AddToGoalsAtStart(Match3Goals& goals) {
    for (const auto& component : components_) component->AddToGoalsAtStart(goals);
}

}  // namespace QzMatch3
