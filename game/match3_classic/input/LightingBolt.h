#pragma once
#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Math.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

class Slot;

/// A bolt of lightning on the board; Match3Game makes one and BoltsView draws it. It stands in one list at a time,
/// and whoever holds it last removes it from the game.
class LightingBolt : public engine::Managed {
public:
    enum class Kind { Chip, Powerup };  // between plain chips, or out of a powerup
    explicit LightingBolt(Kind kind) : kind(kind) {}

    const Kind kind;
    engine::Vec2 start{0}, end{0};  // in the board's space
    bool isActive = false;          // it is seen
    bool isParticleShown = true;    // the spark at its end

    Slot *startSlot = nullptr, *endSlot = nullptr;
    /// By these the effect that goes on with the bolt finds it.
    bool isSlotPositionsSet = false;
    IntVector2 startSlotPosition, endSlotPosition;

    void Init(Slot& from, Slot& to);
    void Init(engine::Vec2 localStart, engine::Vec2 localEnd);
    void SetSlotPositions(IntVector2 from, IntVector2 to);  // does not move it

    void SetStartPosition(engine::Vec2 position) { start = position; }
    void SetEndPosition(engine::Vec2 position);  // only of one that starts at a slot
    /// From nothing at 0 to the whole way to its end slot at 1.
    void SetEndPositionFromLerp(float part);
    void SetPositionFromSlots();
    void SetPositionFromChips();

    void HideParticle() { isParticleShown = false; }
    void RemoveFromGame() { Die(); }
};

using Bolts = std::vector<engine::Ref<LightingBolt>>;

/// The bolts that a destruction takes over from a preview.
struct BoltCollection {
    Bolts bolts;

    engine::Ref<LightingBolt> GetBoltEndingOnSlot(const Slot* slot) const;  // the first, or none
    /// It belongs to whoever took it from now on.
    void AddUsedBolt(const engine::Ref<LightingBolt>& bolt);
    /// Removes those from the game that nobody took.
    void Clear();
};

}  // namespace QzMatch3
