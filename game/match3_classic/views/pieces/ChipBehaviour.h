#pragma once
#include "engine/animation/Animator.h"
#include "game/match3_classic/views/cloth/ClothDemo.h"
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

class Chip;

/// The view of a coloured chip: a cloth with its picture, what it carries, and the way it ends.
class ChipBehaviour : public LeavingPieceBehaviour {
    FIELDS(ChipBehaviour, LeavingPieceBehaviour, clothRenderer, cloth, feather, coin, chipAnimator, chipTransform,
           particleParent)
public:
    engine::Ref<SquareClothRenderer> clothRenderer;
    engine::Ref<ClothDemo> cloth;
    engine::Ref<engine::Object> feather, coin;
    engine::Ref<engine::Animator> chipAnimator;  // hidden until the chip is destroyed
    engine::Ref<engine::Object> chipTransform;   // what that animation scales
    engine::Ref<engine::Object> particleParent;

    void SetHasBounce(bool sways) { cloth->directlyFollow = !sways; }
    void SetFeatherActive(bool active);
    void ChangeClothTexture(ItemColor color);
    /// The cloth hangs at rest where the chip is now.
    void ResetCloth() { cloth->Init(); }
    /// The particles travel with the chip until it is gone.
    void StartChipDestroyAnimation(const engine::Ref<engine::Object>& particles);

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override;
    void RemoveFromGame() override;

    // --- the game itself calls none of these ---
    bool hasBounce() const { return !cloth->directlyFollow; }

private:
    void ShowFlower(bool isCarried);

    std::optional<ItemColor> shownColor_;
    engine::Vec3 lastPlace_{0};
    engine::Ref<PieceView> flower_;
    engine::Ref<engine::Object> carriedParticles_, prevParticleParent;
};

}  // namespace QzMatch3
