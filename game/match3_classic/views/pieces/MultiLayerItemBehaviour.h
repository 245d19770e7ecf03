#pragma once
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

/// The view of a blocker with layers: of its kind's set it shows the picture for the layers that are left.
class MultiLayerItemBehaviour : public LeavingPieceBehaviour {
public:
    struct LayerDesc {
        FIELDS(LayerDesc, engine::Record, objectToShow)
        engine::Ref<engine::Object> objectToShow;
    };
    struct LayerSet {
        FIELDS(LayerSet, engine::Record, chipType, container, layers)
        ChipType chipType = ChipType::Unknown;
        engine::Ref<engine::Object> container;
        std::vector<LayerDesc> layers;  // the thinnest first; the container's children when not set
    };
    FIELDS(MultiLayerItemBehaviour, LeavingPieceBehaviour, layerSetList, emptyChipTransform, slotPatterTransform)
    std::vector<LayerSet> layerSetList;
    engine::Ref<engine::Object> emptyChipTransform;   // shows while it holds no chip
    engine::Ref<engine::Object> slotPatterTransform;  // flares when a layer goes
    ChipType chipType = ChipType::Unknown;

    void Init(ChipType kind, int layerIndex);
    void SetLayerIndex(int layerIndex);
    const LayerSet* GetLayerSet(ChipType kind) const;
    bool HasChipType(ChipType kind) const { return GetLayerSet(kind); }
    void HideAllLayers();
    void SetHasEmptyChip(bool isEmpty);
    void PlayFx();
    void CloseBackground();

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override;

private:
    std::optional<int> shownLevel_;
};

/// A net over a piece, which shows through it.
class NetBehaviour : public LeavingPieceBehaviour {
    FIELDS(NetBehaviour, LeavingPieceBehaviour)
public:
    void Follow(const PieceLook&, const SlotComponent*) override {}
};

}  // namespace QzMatch3
