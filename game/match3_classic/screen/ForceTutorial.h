#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/shared/hand/TutorialHandController.h"

namespace QzMatch3 {

/// Its colour everywhere but in the rectangles of the objects that are shown below it.
class ShadeWithHoles : public engine::Graphic {
    FIELDS(ShadeWithHoles, engine::Graphic)
public:
    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;
};

/// A lesson's words, with all but what they are about in the dark: cells, the goals or a powerup's button.
class ForceTutorial : public engine::Component, public HandOverlay {
    FIELDS(ForceTutorial, engine::Component, canvasGroup, tmpText, tutorialDialog, clickBg, powerupMaskPos, dialogTop,
           dialogCenter, dialogBottom, maskContainer, slotMaskPrefab, goalMask, powerUpMask, goalMaskPos, Hide)
public:
    struct InitParameters {
        LevelDefinition::PowerUpTutorial powerUpTutorial;
        LevelDefinition::ForceTutorialInfo forceTutorialInfo;
        const Match3Game& game;
    };
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Label> tmpText;
    engine::Ref<engine::Object> tutorialDialog, dialogTop, dialogCenter, dialogBottom;
    engine::Ref<engine::Object> clickBg;  // a tap anywhere puts it away, unless something has to be done
    engine::Ref<engine::Object> maskContainer, slotMaskPrefab, goalMask, powerUpMask;
    // Where the masks go; without these, over the goals panel and the powerup's button.
    engine::Ref<engine::Object> goalMaskPos;
    std::vector<engine::Ref<engine::Object>> powerupMaskPos;

    /// Shows the words of a step that has some, to the players who get them.
    static void Explain(const LevelDefinition::TutorialMatch& step, const Match3Game& game);
    void Init(const InitParameters& initParameters);
    void Hide() override;
    void Update() override { Arrange(); }

private:
    /// Lies over a place of the world, or of a widget.
    struct Mask {
        engine::Ref<engine::Object> object, widget;
        engine::Vec3 place;
    };
    void ShowSlotMasks(const std::vector<IntVector2>& cells, const Match3Game& game);
    void Show(Mask mask);
    void Arrange() const;

    std::vector<engine::Ref<engine::Object>> slotMasks;
    std::vector<Mask> shown_;  // they stay with what they are about when the window changes
    engine::Ref<engine::Object> dialogPlace_;
    engine::Ref<GameScreen> screen_;
};

}  // namespace QzMatch3
