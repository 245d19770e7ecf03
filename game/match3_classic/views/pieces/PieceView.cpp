/*
 * Draws a piece's pictures, texts and carried children as one. Awake lists the parts once, Follow
 * then takes over place, scale, colour and text from the piece's transform, and Draw works from
 * what the last Follow stored. AttachTo hands the view and its behaviours to the piece, so that
 * they hear when it leaves the game; whether the view is then hidden or destroyed depends on
 * isPooled.
 */
#include "game/match3_classic/views/pieces/PieceView.h"

#include "engine/core/World.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TextMesh.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(PieceView)

using engine::Ref;
using engine::Vec3;

// Goes straight to the forced removal, so destroyWhenRemovedFromGame has no say for these pieces.
void LeavingPieceBehaviour::RemoveFromGame() { Get<PieceView>()->ForceRemoveFromGame(); }

void PieceView::Awake() {
    behaviours_ = GetObject().GetAll<PieceBehaviour>();
    for (const auto& renderer : GetObject().GetAllInChildren<engine::Drawable>(true)) {
        if (renderer.As<engine::ParticleSystem>()) continue;  // effects have their own places in the order
        const auto isIn = [&](const Ref<engine::Object>& part) {
            return part && renderer->GetObject().IsWithin(part.Get());
        };
        renderer->onCanvas = true;
        parts_.push_back(
            {renderer, bool(renderer.As<engine::TextMesh>()), isIn(shadowTransform) || isIn(partOfGoalContainer)});
    }
}

void PieceView::OnDestroy() {
    behaviours_.clear();
    children.clear();
}

void PieceView::AttachTo(SlotComponent& piece) {
    for (const auto& behaviour : behaviours_) piece.Add(behaviour);
    piece.Add(this);
}

void PieceView::Follow(const TransformBehaviour& transform, const PieceLook& look, const SlotComponent* piece) {
    ApplyPosition(transform);
    for (const auto& behaviour : behaviours_) behaviour->Follow(look, piece);
    ApplyScale(transform);  // after them, for they may animate it
    // What only flies has no piece, and so shows neither goal mark nor shadow.
    const bool isInSlot = piece && piece->slot;
    QzUtil::SetActive(partOfGoalContainer, transform.isPartOfGoal && isInSlot);
    QzUtil::SetActive(shadowTransform, transform.isShadowActive && isInSlot);
    color_ = transform.color;
    color_.a = glm::clamp(color_.a, 0.f, 1.f);
    textAlpha_ = glm::clamp(transform.textAlpha, 0.f, 1.f);
    brightness_ = transform.brightness;
    // Setting the texts is left out while the string stays the same. Whatever must follow the
    // piece each frame has to stand above this return.
    if (text_ == transform.text) return;
    text_ = transform.text;
    for (const Part& part : parts_)
        if (part.isText) part.renderer.As<engine::TextMesh>()->text = text_;
}

// Most pieces rest, and what is not set need not be worked out anew.
void PieceView::ApplyPosition(const TransformBehaviour& transform) {
    engine::Object& object = GetObject();
    const Vec3 place(transform.Place(), 0), angles(0, 0, transform.localRotationOffset);
    if (object.LocalPosition() != place) object.SetLocalPosition(place);
    if (object.LocalAngles() != angles) object.SetLocalAngles(angles);
}

void PieceView::ApplyScale(const TransformBehaviour& transform) {
    // The two scales multiply: a piece at 0.8 whose view animates at 1.5 shows at 1.2.
    const Vec3 scale(transform.totalLocalScale() * animatedScale, 1);
    if (scalerTransform && scalerTransform->LocalScale() != scale) scalerTransform->SetLocalScale(scale);
}

void PieceView::Draw(engine::DrawList& list, engine::DrawStyle style, int floorOrder) {
    // Both must be gone before nothing is drawn: with a colour alpha of 0 and a text alpha of 1
    // the text still shows. The children are skipped along with the rest.
    if (!IsActive() || std::max(color_.a, textAlpha_) <= 0) return;
    for (const Part& part : parts_) {
        if (!part.renderer || !part.renderer->IsActive()) continue;
        engine::DrawStyle own = style;
        if (part.isOnFloor) own.sorting.order = floorOrder;
        // Texts take only their own alpha and keep their colour when the piece is tinted.
        own.tint = own.tint * (part.isText ? engine::Color(1, 1, 1, textAlpha_) : color_);
        part.renderer->DrawOn(list, own);
        // Brightness above 1 draws the picture a second time. At 1.5 that pass has (1.5 - 1) * 0.5
        // = a quarter of the alpha, and from 3 on all of it.
        if (brightness_ <= 1 || part.isText || part.isOnFloor) continue;
        // Light on top of the picture: unlike a shader's value, that keeps all pieces in one draw call.
        own.tint.a *= std::min((brightness_ - 1) * 0.5f, 1.f);
        own.additive = true;
        part.renderer->DrawOn(list, own);
    }
    // Children fade with their parent but do not take its tint. Parent and child at 0.5 each give
    // 0.25.
    style.tint.a *= color_.a;
    for (const auto& child : children) {
        // An empty place in the list also uses up an order, so the third child lies at +3 even if
        // the second is gone.
        ++style.sorting.order;
        if (child) child->Draw(list, style, floorOrder);
    }
}

void PieceView::AddChild(const Ref<PieceView>& child) {
    if (!child) return;
    child->GetObject().SetParent(childrenContainer ? childrenContainer.Get() : &GetObject());
    std::erase_if(children, [](const Ref<PieceView>& old) { return !old; });
    children.push_back(child);
}

void PieceView::ResetVisually() {
    // Follow multiplies by this, so a scale left over from an animation would carry on into the
    // next piece.
    animatedScale = engine::Vec2(1);
    for (const auto& behaviour : behaviours_) behaviour->ResetVisually();
}

void PieceView::ForceRemoveFromGame() {
    if (isPooled)
        SetActive(false);
    else
        engine::Destroy(Ref<engine::Object>(&GetObject()));
}

// Without the flag nothing happens here, and the view stays until PieceViews gives it back.
void PieceView::RemoveFromGame() {
    if (destroyWhenRemovedFromGame) ForceRemoveFromGame();
}

}  // namespace QzMatch3
