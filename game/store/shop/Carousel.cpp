/*
 * Turns pages by itself and marks the current one with a dot. Show lays out pages and dots and
 * must run again when pages are switched on or off; Update then moves on by timer and reads the
 * current page back from the scroll position, so drags and automatic turns mark the dots in the
 * same way.
 */
#include "game/store/shop/Carousel.h"

#include "engine/Engine.h"

using namespace engine;

REGISTER(Carousel)

void Carousel::Awake() {
    dot->SetActive(false);
    pages->UseMoveMoveCenter(true, false, false);
    pages->BeginDragEvent.Add(this, [this] { isDragged_ = true; });
    pages->EndDragEvent.Add(this, [this] {
        isDragged_ = false;
        timer_ = secondsPerPage;
    });
}

std::vector<Ref<Object>> Carousel::Shown() const {
    std::vector<Ref<Object>> shown;
    // Page numbers count only the active pages, not the children.
    for (const auto& page : pages->content->Children())
        if (page->IsActiveSelf()) shown.push_back(page);
    return shown;
}

void Carousel::Show(int page) {
    ArrangeNow(&GetObject());
    const auto shown = Shown();
    while (dots->Children().size() <= shown.size()) Clone(dot, dots);  // the template is one of them
    // Child 0 is the hidden template, so dot i belongs to page i - 1. A single page gets no dot.
    for (size_t i = 1; i < dots->Children().size(); ++i)
        dots->Children()[i]->SetActive(shown.size() > 1 && i <= shown.size());
    if (shown.empty()) return;
    timer_ = secondsPerPage;
    // Of three pages, a wish for page 7 gives 2.
    current_ = std::clamp(page, 0, int(shown.size()) - 1);
    pages->OnItemMoveCenter(shown[current_], true);
    Mark();
}

void Carousel::Update() {
    const auto shown = Shown();
    if (shown.size() < 2) return;
    // The timer stands still during a drag, and a secondsPerPage of 0 turns it off.
    if (secondsPerPage > 0 && !isDragged_ && (timer_ -= Time::Delta()) <= 0) {
        timer_ = secondsPerPage;
        // Wraps around: after page 2 of three comes (2 + 1) % 3 = 0.
        pages->OnItemMoveCenter(shown[(current_ + 1) % shown.size()]);
    }
    // The page nearest to the middle is the one that the dots tell.
    const Vec3 middle = pages->GetObject().ToWorld(Vec3(pages->GetObject().LocalRect().Center(), 0));
    const auto distance = [&](const Ref<Object>& page) {
        return glm::length(page->ToWorld(Vec3(page->LocalRect().Center(), 0)) - middle);
    };
    const auto nearest = std::min_element(shown.begin(), shown.end(),
                                          [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
    // The dots are touched only when the nearest page changes.
    if (std::exchange(current_, int(nearest - shown.begin())) != nearest - shown.begin()) Mark();
}

void Carousel::Mark() {
    for (size_t i = 1; i < dots->Children().size(); ++i)
        dots->Children()[i]->Find("On")->SetActive(int(i) == current_ + 1);
}
