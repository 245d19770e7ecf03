// Unused, as the header says.
#include "game/garage/tools/CarVisualItemButton.h"

#include "game/garage/AssembleCarScreen.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/PartFitting.h"
#include "game/shared/QzUtil.h"

REGISTER(CarVisualItemButton)

using namespace engine;

// Neither argument may be null: the part is read here, and the screen when the button is placed at
// the end.
void CarVisualItemButton::Init(const Ref<CarModelPart>& forPart, const Ref<AssembleCarScreen>& onScreen) {
    part = forPart;
    screen = onScreen;
    QzUtil::Hide(widgetsToHide);
    // Offered while the part is unlocked but not yet owned; in the other cases the button is
    // hidden.
    QzUtil::SetActive(buyButtonContanier, part->partInfo.isUnlocked() && !part->partInfo.isOwned());
    part->SetActiveIfOwned();
    SetPositionOfBuyButton();
}

void CarVisualItemButton::SetPositionOfBuyButton() {
    // Update calls this too, possibly before Init has set the part and the screen.
    if (part)
        buyButtonContanier->SetLocalPosition(
            screen->TransformWorldCarPointToLocalUIPosition(part->buttonHandlePosition()));
}

void CarVisualItemButton::HideButton() { QzUtil::Hide(buyButtonContanier); }
void CarVisualItemButton::ButtonCallback_OnBuyButton() {
    PartFitting::Instance()->VisualItemCallback_OnBuyItemPressed(*this);
}
