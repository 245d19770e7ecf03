#pragma once
#include "game/match3_classic/screen/StageState.h"

/// Brings the player home, whoever has won.
class SeasonMatchListener : public QzMatch3::Match3GameListener {
public:
    void OnGameComplete(const QzMatch3::GameCompleteParams& completed) override;
};
