#pragma once
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

/// The view of a piece that is no cloth, such as a powerup: it shows the object of its kind.
class SolidPieceRenderer : public LeavingPieceBehaviour {
public:
    struct ChipTypeSettings {
        FIELDS(ChipTypeSettings, engine::Record, chipType, obj, rotation, nose)
        ChipType chipType = ChipType::Unknown;
        engine::Ref<engine::Object> obj;
        engine::Vec3 rotation{0};
        engine::Vec2 nose{0, 1};  // where its picture points
    };
    FIELDS(SolidPieceRenderer, LeavingPieceBehaviour, chipTypeSettings, boxSprites, trail, count)
    std::vector<ChipTypeSettings> chipTypeSettings;
    std::vector<engine::Ref<engine::Drawable>> boxSprites;
    engine::Ref<engine::Object> trail;  // points up, like the flight
    engine::Ref<engine::Object> count;  // of the moves that it gives

    void Init(ChipType chipType);
    /// Boxes show in the colour schemes that have them.
    void UpdateLook();
    /// Turns its nose there, with a trail behind it; upright without a direction. The trail may outlast the body.
    void FlyToward(engine::Vec2 direction, bool hasBody);

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override;

private:
    std::optional<ChipType> shownType_;
    const ChipTypeSettings* shown_ = nullptr;
};

}  // namespace QzMatch3
