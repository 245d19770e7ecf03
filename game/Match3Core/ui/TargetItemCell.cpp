#include "game/Match3Core/ui/TargetItemCell.h"

#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

REGISTER(TargetItemCell)

void TargetItemCell::Show(int goal, int count) {
    itemImage->sprite = GetHaveElementAndCellTool::GetPicture(goal);
    itemNum->text = std::to_string(count);
}

void TargetItemCell::HideNumber() {
    itemNum->text = "";
    itemImage->GetObject().SetAnchoredPosition(engine::Vec2(0));
}

engine::Ref<TargetItemCell> TargetItemCell::Add(ComponentPool& cells, int goal, int count) {
    const auto cell = cells.Next<TargetItemCell>();
    cell->Show(goal, count);
    return cell;
}

}  // namespace Match3Core
