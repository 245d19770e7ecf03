#pragma once
#include "engine/math/Math.h"
#include "game/match3_classic/model/SpriteSortingSettings.h"

namespace QzMatch3 {

/// Where and how something of the board is seen, in the board's space. Each cause writes a channel of its own, so that
/// a fall, a jump and a wobble go together. Nobody has to look: a view reads it when it draws.
struct TransformBehaviour {
    engine::Vec2 localPosition{0};  // the place itself; offsets are added to it, scales multiplied
    engine::Vec2 slotOffsetPosition{0}, localOffsetPosition{0}, localPotentialMatchOffsetPosition{0};
    engine::Vec2 localScale{1}, slotLocalScale{1}, showMatchActionLocalScale{1}, wobbleLocalScale{1};
    engine::Vec2 moveScale{1};      // in a pipe
    float localRotationOffset = 0;  // degrees

    engine::Color color;  // of its pictures; texts keep theirs
    float textAlpha = 1;
    float brightness = 1;
    std::string text;
    bool isPartOfGoal = false, isShadowActive = true;
    bool directlyFollow = false;    // it is put elsewhere: nothing of it may lag behind
    SpriteSortingSettings sorting;  // all zero: where its kind belongs

    engine::Vec2 Place() const {
        return localPosition + slotOffsetPosition + localOffsetPosition + localPotentialMatchOffsetPosition;
    }
    engine::Vec2 totalLocalScale() const {
        return localScale * slotLocalScale * showMatchActionLocalScale * wobbleLocalScale * moveScale;
    }

    void SetAlpha(float alpha) { color.a = textAlpha = alpha; }
    void SetColor(engine::Color value) { color = value; }
    /// Where an animation that was given no time has left it.
    void ShowPlain() {
        localScale = engine::Vec2(1);
        SetAlpha(1);
    }
    void SetBrightness(float value) { brightness = value; }
    void SetText(std::string value) { text = std::move(value); }
    void SetPartOfGoalActive(bool active) { isPartOfGoal = active; }

    /// What the piece carries follows it, each one place further up.
    void SetSortingLayer(const SpriteSortingSettings& settings) { sorting = settings; }
    void SetSortingLayer(int sortingLayerId, int orderInLayer) { sorting = {sortingLayerId, orderInLayer}; }
    void SaveSortingLayerSettings() { savedSorting = sorting; }
    void ResetSortingLayerSettings() { sorting = savedSorting.value_or(sorting); }

    std::optional<SpriteSortingSettings> savedSorting;

    // --- the game itself calls none of these ---
    void SetShadowActive(bool active) { isShadowActive = active; }
};

}  // namespace QzMatch3
