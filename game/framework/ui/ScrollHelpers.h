#pragma once
#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "engine/ui/ScrollView.h"
#include "game/framework/pool/ObjectPoolManager.h"

/// A list that comes to rest with one of its items in the middle.
class UIScrollRect : public engine::ScrollView {
    FIELDS(UIScrollRect, engine::ScrollView, UseMoveCenter, AutoMoveCenter)

    engine::Event<> BeginDragEvent, DragEvent, EndDragEvent;
    bool LeftOrUpMove = false;  // where the content went in the last drag
    bool UseMoveCenter = false;
    bool AutoMoveCenter = true;

    /// Switches this on. `automatic`: by itself after every drag.
    void UseMoveMoveCenter(bool automatic, bool skipAnimation, bool skipDragDirection);
    /// Brings an item to the middle: that one, or the nearest, or after a drag the next one in its direction. Answers
    /// where the content goes.
    engine::Vec2 OnItemMoveCenter(const engine::Ref<engine::Object>& target = {}, bool skipAnimation = false,
                                  bool skipDragDirection = false);

    void OnDragBegin(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override;
    void OnWheel(engine::Vec2 notches) override;  // turns a page
    void LateUpdate() override;

private:
    int Along() const { return horizontal ? 0 : 1; }
    engine::Vec2 _BeginDragPosition{0}, _ContentPosition{0};
    bool _SkipAnimation = false, _SkipDragDirection = false, _IsDragEnd = false;
    engine::Tween moving_;
};

struct ScrollRectExtensions {
    /// Scrolls until the item stands where its place in the list says: the first at the beginning, the last at the end.
    static void ScrollToItem(const engine::Ref<engine::ScrollView>& scrollRect, int itemIndex, float duration);
};

/// A component of a row that fills itself.
class IListItem {
public:
    virtual ~IListItem() = default;
    virtual void RefreshItem(int index) = 0;
};

/// Feeds the recycling list beside it with rows from the pool.
class OnScrollStart : public engine::Component {
    FIELDS(OnScrollStart, engine::Component, poolType)
    PoolType poolType = PoolType::LeaderboardItem;
    void Init(int count);

    engine::Ref<engine::Object> GetObject(int index) const;  // any row will do
    using engine::Component::GetObject;
    void ReturnObject(const engine::Ref<engine::Object>& item) const;
    void ProvideData(const engine::Ref<engine::Object>& item, int index) const;
};
