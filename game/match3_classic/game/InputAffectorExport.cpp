/*
 * Keeps what a preview prepared until the move takes it over or Clear drops it. Bolts that are
 * taken leave their entry, so Clear removes only the remaining ones from the game. Actions leave
 * their list as they are executed or cancelled, so none gets both.
 */
#include "game/match3_classic/game/InputAffectorExport.h"

#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/input/ChipAffectorBase.h"

namespace QzMatch3 {

void InputAffectorExport::InputAffectorForSlot::PutAllBoltsIn(BoltCollection& collection) {
    collection.bolts.insert(collection.bolts.end(), bolts.begin(), bolts.end());
    // Without this, a later Clear would remove bolts from the game that the collection now holds.
    bolts.clear();
}
void InputAffectorExport::InputAffectorForSlot::Clear() {
    DiscoBallAffector::RemoveFromGame(bolts);
    bolts.clear();
}

void InputAffectorExport::ExecuteOnAfterDestroy() {
    for (const auto& affector : chipAffectors) affector->OnAfterDestroy();
}

void InputAffectorExport::AddAction(std::shared_ptr<IAffectorExportAction> action) {
    if (std::find(actions.begin(), actions.end(), action) == actions.end()) actions.push_back(std::move(action));
}
void InputAffectorExport::ExecuteActions() {
    // The list is emptied before the first action runs, so an action that adds another doesn't
    // disturb this loop.
    for (const auto& action : std::exchange(actions, {})) action->Execute();
}

InputAffectorExport::InputAffectorForSlot* InputAffectorExport::GetInputAffectorForSlot(const Slot* slot) {
    for (InputAffectorForSlot& entry : affectorExports)
        if (entry.slot == slot) return &entry;
    return nullptr;
}

engine::Ref<LightingBolt> InputAffectorExport::GetLigtingBoltForSlots(IntVector2 startPosition,
                                                                      IntVector2 endPosition) {
    for (InputAffectorForSlot& entry : affectorExports)
        for (auto at = entry.bolts.begin(); at != entry.bolts.end(); ++at) {
            // A copy, because erasing the entry ends the life of `*at`. The direction counts: a
            // bolt from A to B is not found for B to A.
            const engine::Ref<LightingBolt> bolt = *at;
            if (!bolt->isSlotPositionsSet || bolt->startSlotPosition != startPosition ||
                bolt->endSlotPosition != endPosition)
                continue;
            entry.bolts.erase(at);
            return bolt;
        }
    return {};
}

void InputAffectorExport::Clear() {
    for (InputAffectorForSlot& entry : affectorExports) entry.Clear();
    for (const auto& action : std::exchange(actions, {})) action->OnCancel();  // once, however often it is cleared
}

}  // namespace QzMatch3
