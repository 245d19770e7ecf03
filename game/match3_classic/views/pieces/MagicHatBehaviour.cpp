/*
 * Mirrors a magic hat: which widgets it shows, its count, and the pose of hat and bunny. Follow
 * picks the widgets once after each reset, but copies count and pose on every call.
 */
#include "game/match3_classic/views/pieces/MagicHatBehaviour.h"

#include "game/match3_classic/model/MagicHat.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(MagicHatBehaviour)

void MagicHatBehaviour::Init(ChipType chipType) {
    // A kind without an entry hides all the listed widgets. One that is listed under two looks
    // ends up as the later entry says.
    for (const ChipLook& look : chipLooks) QzUtil::SetActive(look.widgetsToShow, look.chipType == chipType);
}

void MagicHatBehaviour::SetCountActive(bool active) {
    QzUtil::SetActive(text, active);
    QzUtil::SetActive(nonCountObject, !active);
}

void MagicHatBehaviour::SetCount(int count) {
    if (text) text->text = std::to_string(count);
}

void MagicHatBehaviour::Follow(const PieceLook& look, const SlotComponent* piece) {
    if (!std::exchange(isInitialized_, true)) Init(look.kind);
    // At level 0 nonCountObject takes the place of the number.
    SetCountActive(look.level > 0);
    SetCount(look.level);
    const auto* hat = dynamic_cast<const MagicHatBase*>(piece);
    // Without a hat to read from, the pose and the animator stay as they were.
    if (!hat) return;
    bunnyTransform->SetLocalPosition(engine::Vec3(hat->bunnyOffset(), 0));
    bunnyTransform->SetLocalScale(engine::Vec3(hat->bunnyScale(), 1));
    containerTransform->SetLocalPosition(engine::Vec3(hat->containerTransform.Place(), 0));
    containerTransform->SetLocalAngles({0, 0, hat->containerTransform.localRotationOffset});
    containerTransform->SetLocalScale(engine::Vec3(hat->containerTransform.totalLocalScale(), 1));
    animator->SetEnabled(hat->isAnimationOn);
}

}  // namespace QzMatch3
