#pragma once
#include "engine/render/TextMesh.h"
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

/// The view of a hat, with what is about to come out of it and how many more there are.
class MagicHatBehaviour : public PieceBehaviour {
public:
    struct ChipLook {
        FIELDS(ChipLook, engine::Record, chipType, widgetsToShow)
        ChipType chipType = ChipType::MagicHat;
        std::vector<engine::Ref<engine::Object>> widgetsToShow;
    };
    FIELDS(MagicHatBehaviour, PieceBehaviour, bunnyTransform, text, nonCountObject, chipLooks)
    engine::Ref<engine::Object> bunnyTransform;
    engine::Ref<engine::TextMesh> text;
    engine::Ref<engine::Object> nonCountObject;  // in place of the count
    std::vector<ChipLook> chipLooks;

    void Init(ChipType chipType);
    void SetCountActive(bool active);
    void SetCount(int count);

    void Follow(const PieceLook& look, const SlotComponent* piece) override;

private:
    bool isInitialized_ = false;
};

}  // namespace QzMatch3
