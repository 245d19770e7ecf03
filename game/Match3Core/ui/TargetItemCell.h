#pragma once

#include <map>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/shared/ComponentPool.h"

namespace Match3Core {

/// A goal's picture with a number.
class TargetItemCell : public engine::Component {
    FIELDS(TargetItemCell, engine::Component, itemImage, itemNum)

public:
    engine::Ref<engine::Image> itemImage;
    engine::Ref<engine::Label> itemNum;

    void Show(int goal, int count);
    /// A goal that asks for all there is: without a number, its picture in the middle.
    void HideNumber();
    /// The next copy of a pool, showing a goal.
    static engine::Ref<TargetItemCell> Add(ComponentPool& cells, int goal, int count);
};

}  // namespace Match3Core
