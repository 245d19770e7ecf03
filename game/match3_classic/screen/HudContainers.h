#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Label.h"

namespace QzMatch3 {

/// Words over the board that come, stay for a moment and go: that it is shuffled, that few moves are left.
class StageBanner : public engine::Component {
    FIELDS(StageBanner, engine::Component, rect, label, words, showTime)
public:
    engine::Ref<engine::Object> rect;
    engine::Ref<engine::Label> label;
    std::string words;  // {0} is a number
    float showTime = 1.2f;

    void Show(int number = 0);

private:
    engine::Tween animation_;
};

}  // namespace QzMatch3
