#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Match3Core {

/// Shows the present win streak before a level.
class StreakWidget : public engine::Component {
    FIELDS(StreakWidget, engine::Component, leftImg, rightImg, leftSprArray, rightSprArray, barArray, streakText,
           OpenInfo)

public:
    engine::Ref<engine::Image> leftImg, rightImg;                          // its wheel, and the best that it brings
    std::vector<engine::Ref<engine::Sprite>> leftSprArray, rightSprArray;  // by the number of wins
    std::vector<engine::Ref<engine::Object>> barArray;
    engine::Ref<engine::Label> streakText;

    static bool IsUnlocked();
    void StreakShow();
    void OpenInfo();
};

}  // namespace Match3Core
