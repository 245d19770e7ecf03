/*
 * Turns the layout's settings into a first angle and a step, then puts the middle of each item on
 * the circle at those angles and returns the size of the box around them.
 */
#include "game/shared/view/CircleLayoutGroup.h"

using namespace engine;

REGISTER(CircleLayoutGroup)

std::pair<float, float> CircleLayoutGroup::Angles(int count) const {
    if (mode == CircleLayoutGroup::LayoutMode::Hypodispersion) return {initAngle, 360.0f / float(count)};
    const float way = sectorClockwise ? 1 : -1;
    if (keepRadLen) {
        // Arc length over radius is the angle in radians: 50 units at radius 100 are about 28.6
        // degrees.
        const float step = glm::degrees(keepRadLenVal / radius);
        const float first = sectorAlignCenter ? (sectorAngle - float(count - 1) * step) / 2 : 0;
        return {initAngle + way * first, way * step};
    }
    if (sectorAlignCenter) {
        // Leaves a gap at both ends: two children in 90 degrees stand at 30 and 60, not at 0 and
        // 90.
        const float step = sectorAngle / float(count + 1);
        return {initAngle + way * step, way * step};
    }
    return {initAngle, count > 1 ? way * sectorAngle / float(count - 1) : 0};
}

Vec2 CircleLayoutGroup::PlaceItems(std::vector<Item>& items, Rect) {
    // Angles may divide by the count.
    if (items.empty()) return Vec2(0);
    const auto [first, step] = Angles(int(items.size()));
    Vec2 low(std::numeric_limits<float>::max()), high(-low);
    for (size_t i = 0; i < items.size(); ++i) {
        const float angle = glm::radians(first + step * float(i));
        const Vec2 center = radius * Vec2(std::cos(angle), std::sin(angle)), half = items[i].size * 0.5f;
        Put(items[i], center - half);
        low = glm::min(low, center - half);
        high = glm::max(high, center + half);
    }
    return high - low;
}
