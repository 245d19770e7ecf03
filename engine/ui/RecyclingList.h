#pragma once
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"

namespace engine {

/// Fills the scroll view beside it with any number of rows of one size, of which only those in sight exist: a row that
/// leaves at one end comes back at the other with other data.
class RecyclingList : public Component, public Arranged {
    FIELDS(RecyclingList, Component, row, spacing, padding)
public:
    using Fill = std::function<void(const Ref<Object>& row, int index)>;

    Ref<Object> row;                                   // the template, hidden by the list
    float spacing = 0;                                 // between two rows
    Vec2 padding{0};                                   // before the first and after the last
    std::function<Ref<Object>()> make;                 // none: copies of the template
    std::function<void(const Ref<Object>&)> takeBack;  // a row that is no longer needed; none: it is kept

    /// Shows so many rows; `fill` gives each its data whenever it comes into sight.
    void Show(int count, Fill fill);
    /// Gives the rows in sight their data anew.
    void Refresh();
    int Count() const { return count_; }
    Ref<Object> RowOf(int index) const;  // none while it is out of sight
    void ScrollTo(float index);          // brings a row to the beginning, as far as the ends allow

    void Awake() override;
    bool Arrange() override;

private:
    float Step() const;  // from one row to the next
    int Along() const { return scroll_ && scroll_->horizontal ? 0 : 1; }
    Ref<Object> TakeRow();

    Ref<ScrollView> scroll_;
    int count_ = 0, first_ = 0;
    Fill fill_;
    std::vector<Ref<Object>> rows_, spare_;
    bool refresh_ = false;
};

}  // namespace engine
