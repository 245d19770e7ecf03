#pragma once

#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace Match3Core {

/// Refills the lives of the player's record and ends its time without limit. Those that levels cost are the lives
/// module's, of which the record has a copy.
class LifeManager : public engine::Component {
    FIELDS(LifeManager, engine::Component)

public:
    /// With `isRecoverConsumeTime` the wait for the next one begins now.
    void AddUserLife(int lifeNumber, bool isRecoverConsumeTime);

    void Awake() override;
    void Begin() override;
    void Update() override;

    // --- the game itself calls none of these ---
    static engine::Ref<LifeManager> Instance();
};

}  // namespace Match3Core
