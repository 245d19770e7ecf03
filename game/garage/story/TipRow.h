#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Routine.h"
#include "engine/core/Tween.h"
#include "engine/core/Visual.h"

/// What pages share that explain something in pictures: a row of them, that fly to their places one after the other,
/// and a text that asks for a tap. Such a page lists these fields among its own.
struct TipRow {
    engine::Ref<engine::Object> imageParent;                           // the row
    std::vector<engine::Ref<engine::Object>> imageChildrenHorizontal;  // none: all that is in it
    engine::Ref<engine::Object> childStartPositionHorizontal;          // none: the right end of the row
    engine::Curve easeCurveHorizontal{engine::Ease::OutCubic};
    float durationHorizontal = 0.45f, intervalTime = 0.28f;
    engine::Ref<engine::Visual> closeTipTextImage;           // may be missing
    float imageColorADuration = 0.4f, startWaitingTime = 1;  // of its coming, and before that

protected:
    /// All that is to come.
    void HidePictures();
    /// Makes them so large that they fill the row evenly.
    void SetSize();
    void CalculateEndPositions();
    engine::Routine ShowRow();
    engine::Routine ShowCloseText();

private:
    std::vector<engine::Vec3> childEndPositionsHorizontal;  // in the row, so that they hold while it moves
    engine::Tween closeTextFade_;
};

namespace Tips {
/// All by the same factor.
void WidenFirstTo(const std::vector<engine::Ref<engine::Object>>& pictures, float width);
void Fly(const engine::Ref<engine::Object>& picture, engine::Vec3 fromWorld, engine::Vec3 toLocal, float duration,
         const engine::Curve& ease);
/// Up to its own colour. `last` is how it came before: that is brought to its end, for the colour is read here.
void FadeIn(const engine::Ref<engine::Visual>& visual, float duration, engine::Tween& last);
}  // namespace Tips
