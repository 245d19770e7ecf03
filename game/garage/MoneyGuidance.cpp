#include "game/framework/ui/PanelBase.h"

/// Tells once, after the first level, what stars are for.
class MoneyGuidance : public ScalePopupPanelBase {
    FIELDS(MoneyGuidance, ScalePopupPanelBase)
};

REGISTER(MoneyGuidance)
