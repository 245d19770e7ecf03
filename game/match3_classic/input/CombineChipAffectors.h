#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/input/ChipAffectorBase.h"

namespace QzMatch3 {

/// Two powerups draw together, with a bolt between them.
class CombineChipAffectors : public ChipAffectorBase {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, durationToGetClose, maxScale, normalizedClosePosition)
        float durationToGetClose = 0.2f;
        float maxScale = 1.2f;                 // of the partner
        float normalizedClosePosition = 0.5f;  // how much of the way the swiped one goes
    };

    void Init(Slot& slot, Slot& mixSlot);
    void Update(float deltaTime) override;
    void Clear() override;

private:
    Slot *slot_ = nullptr, *mixSlot_ = nullptr;
    float time_ = 0;
};

}  // namespace QzMatch3
