#include "game/framework/ui/ScrollHelpers.h"

#include "engine/ui/Interface.h"
#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"

using namespace engine;

REGISTER(UIScrollRect)
REGISTER(OnScrollStart)

void UIScrollRect::UseMoveMoveCenter(bool automatic, bool skipAnimation, bool skipDragDirection) {
    UseMoveCenter = true;
    AutoMoveCenter = automatic;
    _SkipAnimation = skipAnimation;
    _SkipDragDirection = skipDragDirection;
    _ContentPosition = {0, 0};
}

void UIScrollRect::OnDragBegin(const Touch& touch) {
    moving_.Pause();
    _BeginDragPosition = content->AnchoredPosition();
    ScrollView::OnDragBegin(touch);
    BeginDragEvent();
}

void UIScrollRect::OnDrag(const Touch& touch) {
    constexpr float farthest = 380;  // one swipe turns one page
    if (std::abs(std::abs(_BeginDragPosition.x) - std::abs(content->AnchoredPosition().x)) > farthest) return;
    ScrollView::OnDrag(touch);
    moving_.Kill();
    DragEvent();
}

void UIScrollRect::OnDragEnd(const Touch& touch) {
    ScrollView::OnDragEnd(touch);
    _ContentPosition = content->AnchoredPosition();
    const float way = _ContentPosition[Along()] - _BeginDragPosition[Along()];
    LeftOrUpMove = horizontal ? way < 0 : way > 0;
    _IsDragEnd = true;
    EndDragEvent();
}

void UIScrollRect::OnWheel(Vec2 notches) {
    if (!UseMoveCenter) return ScrollView::OnWheel(notches);
    if (_IsDragEnd || moving_.IsAlive()) return;
    constexpr float shortSwipe = 60;  // pixels
    const bool isForward = notches.y < 0 || notches.x > 0;
    Touch finger{.position = Interface::WindowPosition(GetObject())};
    OnDragBegin(finger);
    finger.position[Along()] += horizontal == isForward ? -shortSwipe : shortSwipe;
    OnDrag(finger);
    OnDragEnd(finger);
}

void UIScrollRect::LateUpdate() {
    if (!moving_.IsAlive()) ScrollView::LateUpdate();  // its spring would push on past the item
    if (!UseMoveCenter || !_IsDragEnd) return;
    const Vec2 now = content->AnchoredPosition();
    if (std::abs(now[Along()] - _ContentPosition[Along()]) < 0.2f) {
        _IsDragEnd = false;
        if (AutoMoveCenter) OnItemMoveCenter({}, _SkipAnimation, _SkipDragDirection);
    }
    _ContentPosition = now;
}

Vec2 UIScrollRect::OnItemMoveCenter(const Ref<Object>& target, bool skipAnimation, bool skipDragDirection) {
    std::vector<Object*> items;
    for (const Ref<Object>& child : content->Children())
        if (child && child->IsActiveSelf()) items.push_back(child.Get());
    if (items.empty()) return {0, 0};
    // How far the content has to move for an item to stand in the middle.
    const auto offset = [&](const Object& item) {
        const Rect rect = item.LocalRect();
        const Vec2 middle = Vec2(GetObject().ToLocal(item.ToWorld(Vec3(rect.position + rect.size / 2.f, 0))));
        const Rect view = GetObject().LocalRect();
        return (view.position + view.size / 2.f - middle)[Along()];
    };
    float way = 0;
    if (target) {
        way = offset(*target);
    } else {
        size_t nearest = 0;
        for (size_t i = 1; i < items.size(); ++i)
            if (std::abs(offset(*items[i])) < std::abs(offset(*items[nearest]))) nearest = i;
        way = offset(*items[nearest]);
        const bool behind = horizontal ? way > 0 : way < 0;  // the finger has already passed it
        if (!skipDragDirection && way != 0) {
            if (LeftOrUpMove && behind && nearest + 1 < items.size())
                way = offset(*items[nearest + 1]);
            else if (!LeftOrUpMove && !behind && nearest > 0)
                way = offset(*items[nearest - 1]);
        }
    }
    const Vec2 from = content->AnchoredPosition();
    ScrollBy(horizontal ? Vec2(way, 0) : Vec2(0, way));
    if (movement != ScrollMovement::Unrestricted) SetScrolledPart(glm::clamp(ScrolledPart(), Vec2(0), Vec2(1)));
    const Vec2 to = content->AnchoredPosition();
    if (skipAnimation) return to;
    content->SetAnchoredPosition(from);
    moving_ = Tween::MoveAnchored(content, to).Over(elasticity);
    return to;
}

static Routine Scroll(ScrollView* view, float part, float duration) {
    co_await FixedStep();  // the list has taken its size by then
    const Vec2 start = view->ScrolledPart();
    Vec2 target = start;
    if (view->horizontal || view->vertical) target[view->horizontal ? 0 : 1] = part;
    for (float elapsed = 0; elapsed < duration; elapsed += Time::fixedDelta) {
        view->SetScrolledPart(glm::mix(start, target, glm::smoothstep(0.0f, duration, elapsed)));
        co_await NextFrame();
    }
    view->SetScrolledPart(target);
}

void ScrollRectExtensions::ScrollToItem(const Ref<ScrollView>& scrollRect, int itemIndex, float duration) {
    const int count = int(scrollRect->content->Children().size());
    if (count < 2) return;
    scrollRect->Start(Scroll(scrollRect.Get(), float(itemIndex) / float(count - 1), duration));
}

void OnScrollStart::Init(int count) {
    const Ref<RecyclingList> list = Get<RecyclingList>();
    list->make = [this] { return GetObject(0); };
    list->takeBack = [this](const Ref<Object>& row) { ReturnObject(row); };
    list->Show(count, [this](const Ref<Object>& row, int index) { ProvideData(row, index); });
}

Ref<Object> OnScrollStart::GetObject(int) const { return GameModule::Pool->Get(poolType); }
void OnScrollStart::ReturnObject(const Ref<Object>& item) const { GameModule::Pool->Release(poolType, item); }

void OnScrollStart::ProvideData(const Ref<Object>& item, int index) const {
    for (const auto& filler : item->GetAllInChildren<IListItem>(true)) filler->RefreshItem(index);
}
