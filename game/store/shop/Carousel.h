#pragma once
#include "game/framework/ui/ScrollHelpers.h"

/// Pages side by side, the shown children of the list's content, with a dot for each. They turn with the finger, and by
/// themselves when nobody touches them.
class Carousel : public engine::Component {
    FIELDS(Carousel, engine::Component, pages, dots, dot, secondsPerPage)
public:
    engine::Ref<UIScrollRect> pages;
    engine::Ref<engine::Object> dots, dot;  // where the copies of the dot stand
    float secondsPerPage = 5;               // 0: only the finger turns them

    /// Called when pages have come or gone.
    void Show(int page = 0);
    int Current() const { return current_; }

    void Awake() override;
    void Update() override;

private:
    std::vector<engine::Ref<engine::Object>> Shown() const;
    void Mark();

    int current_ = 0;
    float timer_ = 0;
    bool isDragged_ = false;
};
