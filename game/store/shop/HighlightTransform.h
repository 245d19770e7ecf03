#pragma once
#include "engine/core/Fields.h"
#include "game/framework/ui/UIType.h"

/// Lifts one card after the other above a dimming overlay, and points at it.
class HighlightTransform : public engine::Component {
    FIELDS(HighlightTransform, engine::Component, highlight, finger, gap)
    engine::Ref<engine::Object> highlight;  // the overlay
    engine::Ref<engine::Object> finger;
    engine::Ref<engine::Object> gap;  // keeps the place of the lifted card, so that its neighbours stay where they are

    /// Does nothing for a hidden card.
    void Highlight(const engine::Ref<engine::Object>& card);
    void UnHighlight();
    /// Goes on to the next card that waits for this panel.
    void ContinueGuide(UIType panelId);

    // --- the game itself calls none of these ---
    /// Without it no card waits. Players are led by the GuideManager.
    void Add(UIType panelId, const engine::Ref<engine::Object>& card) { dicUiTypeTrans[panelId].push_back(card); }

private:
    engine::Ref<engine::Object> highlightTrans, highlightTransParent;
    engine::Vec3 highlightTransPos{0};
    int highlightTransIndex = 0;
    std::map<UIType, std::deque<engine::Ref<engine::Object>>> dicUiTypeTrans;
};
