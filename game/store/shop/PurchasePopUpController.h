#pragma once
#include "game/shared/singleton/Singleton.h"

/// Offers the passes after a level, by turns, at most one a day and never on the player's first.
class PurchasePopUpController : public Singleton<PurchasePopUpController> {
public:
    void ShowPurchasePopUp();
};
