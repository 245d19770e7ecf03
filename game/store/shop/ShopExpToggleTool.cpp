#include "game/store/shop/ShopExpToggleTool.h"

#include "game/framework/ui/ScrollHelpers.h"

REGISTER(ShopExpToggleTool)

int SnapToPage(UIScrollRect& pages, float width) {
    pages.velocity = {0, 0};
    return int(std::abs(pages.OnItemMoveCenter().x) / width + 0.5f);
}
