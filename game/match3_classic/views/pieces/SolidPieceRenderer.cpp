/*
 * Shows the object that belongs to a piece's kind and turns it along its flight. Follow runs Init
 * only when the kind changes; Init leaves its choice in shown_, which FlyToward then turns and
 * hides, so Follow has to come first. ResetVisually forgets the kind, which makes the next Follow
 * choose again.
 */
#include "game/match3_classic/views/pieces/SolidPieceRenderer.h"

#include "engine/render/TextMesh.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(SolidPieceRenderer)

void SolidPieceRenderer::Init(ChipType chipType) {
    shownType_ = chipType;
    shown_ = nullptr;
    for (const ChipTypeSettings& one : chipTypeSettings) {
        QzUtil::SetActive(one.obj, one.chipType == chipType);
        // Points into chipTypeSettings, so that list must not grow or shrink afterwards. If
        // several entries have the kind, the last one counts.
        if (one.chipType == chipType) shown_ = &one;
    }
    if (!shown_ || !shown_->obj) return;
    QzUtil::Show(shown_->obj);  // a later entry may share it
    shown_->obj->SetLocalAngles(shown_->rotation);
}

void SolidPieceRenderer::UpdateLook() {
    if (const auto* colors = Match3Settings::instance().GetColorSettings())
        QzUtil::SetActive(boxSprites, colors->hasBoxes);
}

void SolidPieceRenderer::FlyToward(engine::Vec2 direction, bool hasBody) {
    // Anything shorter has no useful angle and counts as standing still.
    const bool flies = glm::length(direction) > 0.01f;
    QzUtil::SetActive(trail, flies);
    if (!shown_ || !shown_->obj) return;
    shown_->obj->SetActive(hasBody);
    const auto angleOf = [](engine::Vec2 way) { return glm::degrees(std::atan2(way.y, way.x)); };
    // A nose that points up (90 degrees) on a flight to the right (0 degrees) gives a turn of -90.
    const float turn = flies ? angleOf(direction) - angleOf(shown_->nose) : 0;
    shown_->obj->SetLocalAngles(shown_->rotation + engine::Vec3(0, 0, turn));
    if (trail && flies) trail->SetLocalAngles({0, 0, angleOf(direction) - 90});
}

void SolidPieceRenderer::Follow(const PieceLook& look, const SlotComponent* piece) {
    if (shownType_ != look.kind) {
        Init(look.kind);
        // Only for a piece of the board; one in flight has none and keeps its boxes hidden after a
        // reset.
        if (piece) UpdateLook();
    }
    if (const auto* chip = count ? dynamic_cast<const Chip*>(piece) : nullptr)
        count->Get<engine::TextMesh>()->text = fmt::format("+{}", chip->moreMovesCount());
}

void SolidPieceRenderer::ResetVisually() {
    shownType_.reset();
    QzUtil::Hide(boxSprites);
    QzUtil::Hide(trail);
}

}  // namespace QzMatch3
