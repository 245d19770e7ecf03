#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace QzMatch3 {

class GameScreen;
class TilesBorderRenderer;
class TilesSlotsProvider;

/// Lets some cells of a board stand out: in a lesson, and while a powerup is placed. Any of its parts may be missing.
struct TutorialSlotHighlighter {
    engine::Ref<TilesBorderRenderer> tilesMaskRenderer;   // darkens the board's other cells
    engine::Ref<TilesBorderRenderer> borderMaskRenderer;  // the outline
    engine::Ref<TilesBorderRenderer> borderRenderer;      // the glow on them
    engine::Ref<engine::Object> tutorialBackground;       // darkens what is behind the board
    engine::Ref<GameScreen> gameScreen;

    void Init(engine::Ref<GameScreen> screen) { gameScreen = std::move(screen); }
    void Show(const TilesSlotsProvider& provider) const;
    void Hide() const;
    void SetActive(bool active) const;
    /// The whole window gets dark in place of the board's own background.
    void ShowGameScreenTutorialMask() const;
    void SetTutorialBackgroundActive(bool active) const;
};

/// Lets the glow of highlighted cells swell and fade.
class TilesTutorialBorderRendererFade : public engine::Component {
    FIELDS(TilesTutorialBorderRendererFade, engine::Component, interval, scale)
public:
    float interval = 2;
    float scale = 0.3f;  // twice the highest alpha

    void OnEnable() override;
    void Update() override;

private:
    double startTime = 0;
};

}  // namespace QzMatch3
