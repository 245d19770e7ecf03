/*
 * Keeps a chip's view in step with its piece: the cloth's colour and sway, the feather, coin or
 * flower it carries, and the particles that go with it when it is destroyed. Follow compares the
 * look and place with those of the call before to decide when the cloth must start afresh.
 * RemoveFromGame has to run before ResetVisually, which forgets the particles and their former
 * parent.
 */
#include "game/match3_classic/views/pieces/ChipBehaviour.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/pieces/PieceViews.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(ChipBehaviour)

using engine::Ref;

namespace {
constexpr float longestStride = 0.9f;  // a chip that is further away in one frame was put there, as by a pipe
}

void ChipBehaviour::SetFeatherActive(bool active) { QzUtil::SetActive(feather, active); }

void ChipBehaviour::ChangeClothTexture(ItemColor color) {
    shownColor_ = color;
    clothRenderer->SetClothTexture(color);
    clothRenderer->SetShadowTexture(color);
    clothRenderer->UpdateMaterialSettings();
    ResetCloth();
}

void ChipBehaviour::Follow(const PieceLook& look, const SlotComponent* piece) {
    const engine::Vec3 place = GetObject().LocalPosition();
    // After a reset no colour is stored, so the first call sets the texture and the cloth with it.
    // Later a move of 0.2 lets the cloth swing along, while one of 1 puts it at rest in the new
    // place.
    if (shownColor_ != look.color)
        ChangeClothTexture(look.color);
    else if (glm::distance(place, lastPlace_) > longestStride)
        ResetCloth();
    lastPlace_ = place;

    if (chipAnimator && chipAnimator->GetObject().IsActiveSelf())
        Get<PieceView>()->animatedScale = engine::Vec2(chipTransform->LocalScale());
    const auto* chip = dynamic_cast<const Chip*>(piece);
    // For a piece that is not a Chip, the sway and the carried things stay as they were last set.
    if (!chip) return;
    SetHasBounce(chip->lastConnectedSlot && chip->lastConnectedSlot->game.show.hasBounce &&
                 !chip->transform.directlyFollow);
    SetFeatherActive(look.kind == ChipType::MonsterChip);
    QzUtil::SetActive(coin, chip->carriesCoins > 0);
    ShowFlower(chip->hasGrowingElement);
}

void ChipBehaviour::ShowFlower(bool isCarried) {
    // The flower is made at first need and then kept, so later calls only switch it on or off.
    if (isCarried && !flower_) {
        flower_ = GetInParents<PieceViews>()->Make(ChipType::GrowingElementPiece);
        Get<PieceView>()->AddChild(flower_);
    }
    QzUtil::SetActive(flower_, isCarried);
}

void ChipBehaviour::ResetVisually() {
    shownColor_.reset();
    carriedParticles_ = prevParticleParent = nullptr;
    QzUtil::Hide(chipAnimator);
    if (chipTransform) chipTransform->SetLocalScale(1);
}

void ChipBehaviour::StartChipDestroyAnimation(const Ref<engine::Object>& particles) {
    if (!chipAnimator) return;
    chipAnimator->SetActive(true);
    if (!particles || !particleParent) return;
    carriedParticles_ = particles;
    prevParticleParent = particles->Parent();
    particles->SetParent(particleParent.Get(), true);
}

void ChipBehaviour::RemoveFromGame() {
    if (carriedParticles_ && prevParticleParent) carriedParticles_->SetParent(prevParticleParent.Get(), true);
    LeavingPieceBehaviour::RemoveFromGame();
}

}  // namespace QzMatch3
