#include "engine/ui/LayoutGroup.h"

namespace engine {

REGISTER(RowLayout)
REGISTER(ColumnLayout)
REGISTER(GridLayout)

namespace {
template <class... T> size_t Mixed(size_t seed, const T&... values) {
    ((seed = seed * 1099511628211u ^ std::hash<T>()(values)), ...);
    return seed;
}
}  // namespace

void LayoutGroup::Collect(std::vector<Item>& items) const {
    for (const Ref<Object>& child : GetObject().Children()) {
        if (child && child->IsActiveSelf() && child->HasFrame()) items.push_back({child.Get(), child->Size()});
    }
}

/// A number for all that the places depend on.
size_t LayoutGroup::State() const {
    const Vec2 size = GetObject().Size();
    size_t state =
        Mixed(1, size.x, size.y, padding.x, padding.y, padding.z, padding.w, spacing.x, spacing.y, align.x, align.y);
    for (const Ref<Object>& child : GetObject().Children()) {
        if (!child || !child->IsActiveSelf()) continue;
        const Vec2 taken = child->Size();
        state = Mixed(state, child.Identity(), taken.x, taken.y);
    }
    return state;
}

bool LayoutGroup::Arrange() {
    if (seen_ == State()) return false;
    Rebuild();
    return true;
}

void LayoutGroup::Rebuild() {
    std::vector<Item> items;
    Collect(items);
    const auto place = [&] {
        const Rect rect = GetObject().LocalRect();
        return PlaceItems(items,
                          {rect.position + Vec2(padding), rect.size - Vec2(padding) - Vec2(padding.z, padding.w)}) +
               Vec2(padding) + Vec2(padding.z, padding.w);
    };
    const Vec2 content = place(), size = GetObject().Size();
    const Vec2 wanted(FitsWidth(fit) ? content.x : size.x, FitsHeight(fit) ? content.y : size.y);
    if (wanted != size) {
        GetObject().SetSize(wanted);
        place();
    }
    seen_ = State();
}

float LayoutGroup::RoomFor(const Object&) const {
    return FitsWidth(fit) ? 0 : std::max(GetObject().Size().x - padding.x - padding.z, 1.0f);
}

float RowLayout::RoomFor(const Object& item) const {
    float room = LayoutGroup::RoomFor(item);
    if (room <= 0) return 0;
    std::vector<Item> items;
    Collect(items);
    for (const Item& other : items)
        if (other.object != &item) room -= other.size.x + spacing.x;
    return std::max(room, 1.0f);
}

void LayoutGroup::Put(const Item& item, Vec2 corner) {
    Object& object = *item.object;
    if (object.Size() != item.size) object.SetSize(item.size);
    const Vec3 place(corner + object.GetFrame().pivot * item.size, object.LocalPosition().z);
    if (object.LocalPosition() != place) object.SetLocalPosition(place);
}

Vec2 LineLayout::PlaceLine(std::vector<Item>& items, Rect area, int along) {
    const int across = 1 - along;
    Vec2 content(0);
    for (const Item& item : items) {
        content[along] += item.size[along] + (&item != &items.front() ? spacing[along] : 0);
        content[across] = std::max(content[across], item.size[across]);
    }
    const float left = area.size[along] - content[along];
    // A column begins at the top, a row at the left.
    const bool down = along == 1;
    float at = down ? area.Max().y - left * (1 - align.y) : area.position.x + left * align.x;
    for (size_t i = 0; i < items.size(); ++i) {
        Item& item = items[reversed ? items.size() - 1 - i : i];
        if (stretch) item.size[across] = area.size[across];
        Vec2 corner;
        corner[along] = down ? at - item.size.y : at;
        corner[across] = area.position[across] + (area.size[across] - item.size[across]) * align[across];
        Put(item, corner);
        at += (item.size[along] + spacing[along]) * (down ? -1.f : 1.f);
    }
    return content;
}

Vec2 GridLayout::PlaceItems(std::vector<Item>& items, Rect area) {
    const Vec2 step = cell + spacing;
    const int count = int(items.size()),
              fitting = std::max(1, int((area.size.x + spacing.x + 0.01f) / std::max(step.x, 1.f)));
    const int across = columns > 0 ? columns : std::min(fitting, std::max(count, 1)),
              rows = (count + across - 1) / across;
    const Vec2 content = glm::max(Vec2(std::min(across, count), rows) * step - spacing, Vec2(0));
    const Vec2 corner(area.position.x + (area.size.x - content.x) * align.x,
                      area.Max().y - (area.size.y - content.y) * (1 - align.y));
    for (int i = 0; i < count; ++i) {
        items[i].size = cell;
        Put(items[i], corner + Vec2(float(i % across) * step.x, -float(i / across) * step.y - cell.y));
    }
    return content;
}

}  // namespace engine
