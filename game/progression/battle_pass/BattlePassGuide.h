#pragma once
#include "game/shared/singleton/Singleton.h"

/// Leads from the announcement of the battle pass through its panel and its offer.
class BattlePassGuide : public Singleton<BattlePassGuide> {
public:
    /// Does nothing while it runs.
    void StartGuide();
};
