#include "engine/ui/RecyclingList.h"

#include "engine/core/World.h"

namespace engine {

REGISTER(RecyclingList)

void RecyclingList::Awake() {
    scroll_ = Get<ScrollView>();
    if (row) row->SetActive(false);
}

float RecyclingList::Step() const { return row ? std::max(row->Size()[Along()] + spacing, 1.0f) : 1; }

void RecyclingList::Show(int count, Fill fill) {
    count_ = std::max(count, 0);
    fill_ = std::move(fill);
    refresh_ = true;
    Arrange();
}

void RecyclingList::Refresh() {
    refresh_ = true;
    Arrange();
}

Ref<Object> RecyclingList::RowOf(int index) const {
    return index >= first_ && index < first_ + int(rows_.size()) ? rows_[index - first_] : nullptr;
}

void RecyclingList::ScrollTo(float index) {
    if (!scroll_ || !scroll_->content) return;
    const int along = Along();
    const float way = scroll_->content->Size()[along] - scroll_->content->Parent()->Size()[along];
    Vec2 part(0);
    part[along] = way > 0 ? std::clamp(index * Step() / way, 0.0f, 1.0f) : 0;
    scroll_->SetScrolledPart(part);
    Arrange();
}

Ref<Object> RecyclingList::TakeRow() {
    Ref<Object> taken;
    while (!taken && !spare_.empty()) {
        taken = spare_.back();
        spare_.pop_back();
    }
    if (!taken) taken = make ? make() : row ? Clone(row, scroll_->content.Get()) : nullptr;
    if (!taken) return {};
    taken->SetParent(scroll_->content.Get());
    taken->SetActive(true);
    return taken;
}

bool RecyclingList::Arrange() {
    if (!scroll_ || !scroll_->content) return false;
    const int along = Along();
    Object& content = *scroll_->content;
    const float step = Step(), length = padding.x + padding.y + std::max(float(count_) * step - spacing, 0.0f);
    bool changed = false;
    if (Vec2 size = content.Size(); size[along] != length) {
        size[along] = length;
        content.SetSize(size);
        changed = true;
    }

    const float view = content.Parent()->Size()[along],
                scrolled = scroll_->ScrolledPart()[along] * std::max(length - view, 0.0f) - padding.x;
    const int first = std::clamp(int(std::floor(scrolled / step)), 0, count_);
    const int end = std::clamp(int(std::ceil((scrolled + view) / step)), first, count_);
    if (first == first_ && end - first == int(rows_.size()) && !refresh_) return changed;

    std::vector<Ref<Object>> rows(end - first);
    for (size_t i = 0; i < rows_.size(); ++i) {
        const int index = first_ + int(i);
        if (!rows_[i]) continue;
        if (index >= first && index < end)
            rows[index - first] = rows_[i];
        else if (takeBack)
            takeBack(rows_[i]);
        else
            spare_.push_back(rows_[i]);
    }
    const bool all = std::exchange(refresh_, false);
    first_ = first;
    rows_ = rows;
    for (int i = 0; i < end - first; ++i) {
        const bool isNew = !rows_[i];
        if (isNew) rows_[i] = TakeRow();
        if (!rows_[i]) continue;
        const Ref<Object> shown = rows_[i];
        const Rect area = content.LocalRect();
        const float at = padding.x + float(first + i) * step;
        Vec3 place = shown->LocalPosition();
        const Vec2 pivot = shown->GetFrame().pivot * shown->Size();
        if (along == 0)
            place.x = area.position.x + at + pivot.x;
        else
            place.y = area.Max().y - at - shown->Size().y + pivot.y;
        shown->SetLocalPosition(place);
        if ((isNew || all) && fill_) fill_(shown, first + i);
    }
    for (const Ref<Object>& idle : spare_)
        if (idle) idle->SetActive(false);
    return true;
}

}  // namespace engine
