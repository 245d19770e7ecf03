#include "game/garage/guides/HollowPanel.h"

#include "engine/core/Tween.h"
#include "engine/ui/Interface.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

REGISTER(HollowPanel)

namespace {
constexpr float room = 12;       // between the object and the dark
constexpr float cardAway = 330;  // above or below the middle of the screen

/// How large something is in the units of a canvas, whichever canvas it stands on.
Vec2 SizeOnCanvas(const Object& object) {
    const Ref<Canvas> canvas = object.GetInParents<Canvas>();
    const Vec2 scale = canvas ? Vec2(object.WorldScale() / canvas->Root()->GetObject().WorldScale()) : Vec2(1);
    return object.LocalRect().size * glm::abs(scale);
}
}  // namespace

void HollowPanel::OpenHollowMask(Target target) { GameModule::UI->OpenPanel(UIType::HollowPanel, std::move(target)); }
void HollowPanel::CloseHollowMask() { GameModule::UI->ClosePanel(UIType::HollowPanel); }

void HollowPanel::OnOpen(const PanelData& userData) {
    target_ = userData.Get<Target>();
    inner->SetActive(!target_.isAcross);
    card->SetActive(!target_.text.empty());
    tipText->SetKey(target_.text);
    hollowMask->color.a = 0;
    Tween::Fade(hollowMask, 1).Over(0.25f);
    wide_ = 0;
    if (target_.closesIn)
        Tween::Value(1, 0, [this, block = MaskPanel::Block()](float wide) { wide_ = wide; })
            .Over(0.5f)
            .Ease(Ease::OutQuad)
            .With(this);
    LateUpdate();
    if (!card->IsActive()) return;
    card->SetLocalScale(0.6f);
    Tween::Scale(card, 1).Over(0.3f).Ease(Ease::OutBack);
}

Rect HollowPanel::Hole() const {
    const Vec2 centre = Interface::ToLocal(hollowMask->GetObject(), Interface::WindowPosition(*target_.object));
    const Vec2 size = SizeOnCanvas(*target_.object) + Vec2(2 * room);
    return {centre - size / 2.f, size};
}

void HollowPanel::LateUpdate() {
    if (!target_.object || !target_.object->IsActive()) return ClosePanel();
    const Rect hole = Hole(), all = hollowMask->LocalRect();
    const Vec2 low = glm::mix(hole.Min(), all.Min(), wide_), high = glm::mix(hole.Max(), all.Max(), wide_);
    hollowMask->Open({{low, high - low}});
    inner->SetLocalPosition({hole.Center(), 0});
    inner->SetSize(hole.size);
    const bool below = hole.Center().y < all.position.y + all.size.y * 0.25f;  // there is no room for the hand
    finger->SetLocalPosition(
        {hole.Center() + Vec2(0, hole.size.y * (below ? 0.25f : -0.25f)), 0});  // its words stay readable
    finger->SetLocalScale({1, below ? -1 : 1, 1});
    card->SetAnchoredPosition({0, hole.Center().y > 0 ? -cardAway : cardAway});
}

PanelData HollowPanel::SampleData() {
    return Target{.object = FindObject("PlayButton"), .text = "FirstClickTaskListBtnText", .closesIn = true};
}
