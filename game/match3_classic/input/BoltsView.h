#pragma once
#include "engine/render/Drawable.h"
#include "game/match3_classic/input/LightingBolt.h"

namespace QzMatch3 {

class Match3Game;

/// Draws the bolts of a board: flickering lines with a glow around them and a spark at their end. Its object stands in
/// the middle of the board.
class BoltsView : public engine::Drawable {
    FIELDS(BoltsView, engine::Drawable, plain, chip, powerup, spark, flickerRate)
public:
    struct Look {
        FIELDS(Look, engine::Record, glow, core, glowWidth, coreWidth, jag, sparkSize)
        engine::Color glow, core;
        float glowWidth = 0.2f, coreWidth = 0.04f;  // to each side, in slots
        float jag = 0.1f;                           // how far it strays
        float sparkSize = 0.8f;
    };
    Look plain, chip, powerup;
    engine::Ref<engine::Sprite> spark;
    float flickerRate = 24;  // new shapes a second

    void Show(Match3Game& game);
    void Update() override;
    void Draw(engine::DrawList& list) override;

private:
    bool IsCovered(const LightingBolt& bolt) const;
    void AddLine(const LightingBolt& bolt, const Look& look, uint64_t seed);
    void AddBand(float width, engine::Color color);

    Bolts bolts_;
    float time_ = 0;
    std::vector<engine::Vec2> points_;
    engine::Mesh mesh_;
};

}  // namespace QzMatch3
