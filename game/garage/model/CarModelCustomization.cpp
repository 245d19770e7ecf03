/*
 * Moves the hinges of a customization when its panel opens and closes. Hinges opened at the start
 * close at the end only if closeHingesWhileChoosing lists them too.
 */
#include "game/garage/model/CarModelCustomization.h"

#include "game/garage/tools/PartHinge.h"

REGISTER(CarModelCustomization)

void CarModelCustomization::OnVariationPanelOpen() {
    for (const auto& hinge : openHingesWhileChoosing) hinge->DoOpen();
    for (const auto& hinge : closeHingesWhenChoosing) hinge->DoClose();
}

void CarModelCustomization::OnVariationPanelClose() {
    for (const auto& hinge : closeHingesWhileChoosing) hinge->DoClose();
}
