#pragma once
#include <memory>

#include "game/match3_classic/input/LightingBolt.h"

namespace QzMatch3 {

class ChipAffectorBase;

/// What a preview has prepared, and the move carries out.
class IAffectorExportAction {
public:
    virtual ~IAffectorExportAction() = default;
    virtual void Execute() = 0;
    virtual void OnCancel() = 0;
};

/// What a preview hands to the move that it has shown, so that the move's effects go on with its bolts.
class InputAffectorExport {
public:
    /// The bolts that start at one slot.
    struct InputAffectorForSlot {
        Slot* slot = nullptr;
        Bolts bolts;

        void PutAllBoltsIn(BoltCollection& collection);
        void Clear();
    };
    std::vector<std::shared_ptr<IAffectorExportAction>> actions;
    std::vector<std::shared_ptr<ChipAffectorBase>> chipAffectors;
    std::vector<InputAffectorForSlot> affectorExports;

    void AddChipAffector(std::shared_ptr<ChipAffectorBase> affector) { chipAffectors.push_back(std::move(affector)); }
    void ExecuteOnAfterDestroy();

    bool hasActions() const { return !actions.empty(); }
    void AddAction(std::shared_ptr<IAffectorExportAction> action);  // once
    void ExecuteActions();

    InputAffectorForSlot* GetInputAffectorForSlot(const Slot* slot);  // the first, or null
    /// Takes the bolt between those places out, if there is one.
    engine::Ref<LightingBolt> GetLigtingBoltForSlots(IntVector2 startPosition, IntVector2 endPosition);

    /// Bolts that nobody took leave the game, and actions that were not executed are cancelled.
    void Clear();
};

/// Holds an export that is made when it is first asked for. Copies made from then on share it.
struct AffectorExportHolder {
    std::shared_ptr<InputAffectorExport> affectorExport_;

    const std::shared_ptr<InputAffectorExport>& affectorExport() {
        if (!affectorExport_) affectorExport_ = std::make_shared<InputAffectorExport>();
        return affectorExport_;
    }
};

/// Where a move was made, for whatever it sets off; a tap has one place only.
struct SwapParams : AffectorExportHolder {
    SwapParams(IntVector2 startPosition, IntVector2 swipeToPosition, std::shared_ptr<InputAffectorExport> from = {})
        : AffectorExportHolder{std::move(from)}, startPosition(startPosition), swipeToPosition(swipeToPosition) {}
    IntVector2 startPosition, swipeToPosition;
};

/// A swap that is asked for.
struct SwitchSlotsArguments : AffectorExportHolder {
    SwitchSlotsArguments() = default;
    SwitchSlotsArguments(IntVector2 pos1, IntVector2 pos2, bool instant) : pos1(pos1), pos2(pos2), instant(instant) {}

    IntVector2 pos1, pos2;
    bool instant = false;  // a preview has shown the chips on their way
    Bolts bolts;
    float affectorDuration = 0;      // of that preview
    bool isAlreadySwitched = false;  // the chips stay where they are

    void Clear() {
        if (affectorExport_) affectorExport_->Clear();
    }
};

}  // namespace QzMatch3
