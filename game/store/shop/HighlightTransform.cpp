#include "game/store/shop/HighlightTransform.h"

using namespace engine;

REGISTER(HighlightTransform)

void HighlightTransform::Highlight(const Ref<Object>& card) {
    if (!card || !card->IsActive()) return;
    UnHighlight();
    highlight->SetActive(true);
    highlightTrans = card;
    highlightTransParent = card->Parent();
    highlightTransIndex = card->SiblingIndex();
    highlightTransPos = card->Position();
    card->SetParent(highlight.Get(), true);
    gap->SetParent(highlightTransParent.Get());
    gap->SetSiblingIndex(highlightTransIndex);
    gap->SetSize(card->Size());
    card->SetSiblingIndex(0);
    finger->SetPosition(highlightTransPos);
}

void HighlightTransform::UnHighlight() {
    if (!highlight->IsActiveSelf() || !highlightTrans) return;
    gap->SetParent(highlight.Get());
    highlightTrans->SetParent(highlightTransParent.Get(), true);
    highlightTrans->SetPosition(highlightTransPos);
    highlightTrans->SetSiblingIndex(highlightTransIndex);
    highlight->SetActive(false);
    highlightTrans = nullptr;
}

void HighlightTransform::ContinueGuide(UIType panelId) {
    UnHighlight();
    auto& waiting = dicUiTypeTrans[panelId];
    if (waiting.empty()) return;
    Highlight(waiting.front());
    waiting.pop_front();
}
