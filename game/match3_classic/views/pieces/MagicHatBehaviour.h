#pragma once
#include "engine/animation/Animator.h"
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
    FIELDS(MagicHatBehaviour, PieceBehaviour, bunnyTransform, containerTransform, text, nonCountObject, chipLooks,
           animator)
    engine::Ref<engine::Object> bunnyTransform;
    engine::Ref<engine::Object> containerTransform;  // the hat with what it holds: it hops
    engine::Ref<engine::TextMesh> text;
    engine::Ref<engine::Object> nonCountObject;  // in place of the count
    std::vector<ChipLook> chipLooks;
    engine::Ref<engine::Animator> animator;  // a hat dozes once no more bunnies are wanted

    void Init(ChipType chipType);
    void SetCountActive(bool active);
    void SetCount(int count);

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override { isInitialized_ = false; }

private:
    bool isInitialized_ = false;
};

}  // namespace QzMatch3
