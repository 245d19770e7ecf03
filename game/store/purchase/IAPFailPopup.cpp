#include "game/store/purchase/IAPFailPopup.h"

REGISTER(UIIAPFailPopup)
