/*
 * Shows one picture out of a stack for a piece with layers. The first Follow after a reset goes
 * through Init, which hides all pictures, picks the set of the kind and shows one layer; later
 * ones switch the layer and replay the flare, and only when the level has changed. shownLevel_
 * ties this together: while it is empty the view counts as not set up, so ResetVisually empties
 * it.
 */
#include "game/match3_classic/views/pieces/MultiLayerItemBehaviour.h"

#include "game/match3_classic/model/Slot.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(MultiLayerItemBehaviour)
REGISTER(NetBehaviour)

void MultiLayerItemBehaviour::Init(ChipType kind, int layerIndex) {
    for (LayerSet& set : layerSetList) {
        QzUtil::Hide(set.container);
        if (!set.layers.empty() || !set.container) continue;
        for (const auto& child : set.container->Children()) set.layers.push_back({child});
    }
    HideAllLayers();
    // Must be set before SetLayerIndex, which finds its set by it.
    chipType = kind;
    SetLayerIndex(layerIndex);
    SetActive(true);
}

void MultiLayerItemBehaviour::SetLayerIndex(int layerIndex) {
    const LayerSet* set = GetLayerSet(chipType);
    if (!set) return;
    QzUtil::Show(set->container);
    const auto& layers = set->layers;
    // Kept within the pictures there are: of 3, index 5 shows picture 2 and index -1 shows picture
    // 0.
    const int shown = std::max(std::min(layerIndex, int(layers.size()) - 1), 0);
    for (int i = 0; i < int(layers.size()); ++i) QzUtil::SetActive(layers[size_t(i)].objectToShow, i == shown);
}

const MultiLayerItemBehaviour::LayerSet* MultiLayerItemBehaviour::GetLayerSet(ChipType kind) const {
    const auto set = std::ranges::find(layerSetList, kind, &LayerSet::chipType);
    return set == layerSetList.end() ? nullptr : &*set;
}

void MultiLayerItemBehaviour::HideAllLayers() {
    for (const LayerSet& set : layerSetList)
        for (const LayerDesc& layer : set.layers) QzUtil::Hide(layer.objectToShow);
}

void MultiLayerItemBehaviour::SetHasEmptyChip(bool isEmpty) { QzUtil::SetActive(emptyChipTransform, isEmpty); }
void MultiLayerItemBehaviour::PlayFx() { QzUtil::Show(slotPatterTransform); }
void MultiLayerItemBehaviour::CloseBackground() { QzUtil::Hide(slotPatterTransform); }

void MultiLayerItemBehaviour::Follow(const PieceLook& look, const SlotComponent* piece) {
    // Stands before the early return, since a chip can come or go while the level stays the same.
    if (emptyChipTransform && piece && piece->slot) SetHasEmptyChip(!piece->slot->chip());
    if (shownLevel_ == look.level) return;
    // Asks whether a level was shown at all, not whether it is above zero.
    if (shownLevel_) {
        // Levels count from 1 and pictures from 0: level 3 shows picture 2.
        SetLayerIndex(look.level - 1);
        CloseBackground();  // it plays from its start each time it is shown
        PlayFx();
    } else {
        // A box may be told to look like a kind that it has no pictures for.
        Init(HasChipType(look.kind) || layerSetList.empty() ? look.kind : layerSetList[0].chipType, look.level - 1);
    }
    shownLevel_ = look.level;
}

void MultiLayerItemBehaviour::ResetVisually() {
    shownLevel_.reset();
    CloseBackground();
}

}  // namespace QzMatch3
