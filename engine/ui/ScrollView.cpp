#include "engine/ui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/ui/Interface.h"

namespace engine {

REGISTER(ScrollView)

namespace {
/// What a pull past the end still moves: less and less, never as much as the view is long.
float Yield(float pull, float view) {
    if (view <= 0) return 0;
    return (1 - 1 / (std::abs(pull) * 0.55f / view + 1)) * view * (pull < 0 ? -1.f : 1.f);
}

/// A spring that comes to rest without swinging.
void Spring(float& away, float& speed, float time, float delta) {
    const float rate = 2 / std::max(time, 0.001f), fall = std::exp(-rate * delta), push = (speed + rate * away) * delta;
    speed = (speed - rate * push) * fall;
    away = (away + push) * fall;
}
}  // namespace

void ScrollView::Awake() {
    if (!content) content = GetObject().Find("Content");
}

void ScrollView::OnDisable() {
    dragging_ = false;
    velocity = wheelWay_ = Vec2(0);
}

ScrollView::Rects ScrollView::Where() const {
    const Rect inner = content->LocalRect();
    const Vec2 scale(content->LocalScale());
    return {content->Parent()->LocalRect(),
            {Vec2(content->LocalPosition()) + inner.position * scale, inner.size * scale}};
}

Vec2 ScrollView::Missing() const {
    const auto [view, content] = Where();
    const Vec2 low = view.Min() - content.Min(), high = view.Max() - content.Max();
    Vec2 missing(0);
    // What is smaller than the view stands at its left and its top.
    if (content.size.x <= view.size.x || low.x < 0)
        missing.x = low.x;
    else if (high.x > 0)
        missing.x = high.x;
    if (content.size.y <= view.size.y || high.y > 0)
        missing.y = high.y;
    else if (low.y < 0)
        missing.y = low.y;
    return {horizontal ? missing.x : 0, vertical ? missing.y : 0};
}

void ScrollView::MoveContent(Vec2 by) {
    if (by != Vec2(0))
        content->SetLocalPosition(content->LocalPosition() + Vec3(horizontal ? by.x : 0, vertical ? by.y : 0, 0));
}

Vec2 ScrollView::ScrolledPart() const {
    if (!content) return {0, 0};
    const auto [view, content] = Where();
    const Vec2 way = content.size - view.size;
    return {way.x > 0 ? (view.Min().x - content.Min().x) / way.x : 0,
            way.y > 0 ? (content.Max().y - view.Max().y) / way.y : 0};
}

void ScrollView::SetScrolledPart(Vec2 part) {
    if (!content) return;
    const auto [view, inner] = Where();
    const Vec2 way = glm::max(inner.size - view.size, Vec2(0)), change = (part - ScrolledPart()) * way;
    velocity = Vec2(0);
    MoveContent({-change.x, change.y});
    Tell();
}

void ScrollView::ScrollBy(Vec2 distance) {
    if (!content) return;
    velocity = Vec2(0);
    MoveContent(distance);
    if (movement != ScrollMovement::Unrestricted) MoveContent(Missing());
    Tell();
}

void ScrollView::ScrollTo(const Object& target) {
    if (!content) return;
    const Vec3 place = content->Parent()->ToLocal(target.ToWorld(Vec3(target.LocalRect().Center(), 0)));
    ScrollBy(Where().view.Center() - Vec2(place));
}

void ScrollView::OnDragBegin(const Touch& touch) {
    if (!content) return;
    dragging_ = true;
    grasped_ = Interface::ToLocal(*content->Parent(), touch.position);
    start_ = last_ = Vec2(content->LocalPosition());
}

void ScrollView::OnDrag(const Touch& touch) {
    if (!dragging_ || !content) return;
    const Vec2 target = start_ + Interface::ToLocal(*content->Parent(), touch.position) - grasped_;
    MoveContent(target - Vec2(content->LocalPosition()));
    if (movement == ScrollMovement::Unrestricted) return;
    Vec2 missing = Missing();
    MoveContent(missing);
    if (movement == ScrollMovement::Elastic) {
        const Vec2 view = Where().view.size;
        MoveContent({-Yield(missing.x, view.x), -Yield(missing.y, view.y)});
    }
}

void ScrollView::OnDragEnd(const Touch&) { dragging_ = false; }

void ScrollView::OnWheel(Vec2 notches) {
    constexpr float notch = 120;
    if (dragging_) return;
    const bool isRow = horizontal && !vertical;  // which any wheel moves along
    wheelWay_ += notch * Vec2(isRow ? notches.y - notches.x : -notches.x, isRow ? 0 : -notches.y);
    velocity = Vec2(0);
}

/// Smoothly, and no further than the ends.
void ScrollView::FollowWheel(float delta) {
    if (wheelWay_ == Vec2(0)) return;
    const Vec2 step = glm::length(wheelWay_) < 1 ? wheelWay_ : wheelWay_ * std::min(delta * 15, 1.f);
    wheelWay_ -= step;
    MoveContent(step);
    const Vec2 missing = movement == ScrollMovement::Unrestricted ? Vec2(0) : Missing();
    MoveContent(missing);
    if (missing != Vec2(0)) wheelWay_ = Vec2(0);
}

void ScrollView::LateUpdate() {
    if (!content) return;
    const float delta = Time::RealDelta();
    FollowWheel(delta);
    const Vec2 place(content->LocalPosition());
    if (dragging_) {
        velocity = inertia ? glm::mix(velocity, (place - last_) / delta, std::min(delta * 10, 1.0f)) : Vec2(0);
        last_ = place;
    } else if (const Vec2 missing = movement == ScrollMovement::Unrestricted ? Vec2(0) : Missing();
               missing != Vec2(0) || velocity != Vec2(0)) {
        Vec2 next = place;
        for (int axis = 0; axis < 2; ++axis) {
            if (missing[axis] != 0 && movement == ScrollMovement::Elastic) {
                float away = -missing[axis];
                Spring(away, velocity[axis], elasticity, delta);
                if (std::abs(away) < 0.1f) away = velocity[axis] = 0;
                next[axis] = place[axis] + missing[axis] + away;
            } else if (missing[axis] != 0) {
                next[axis] += missing[axis];
                velocity[axis] = 0;
            } else {
                velocity[axis] *= std::pow(deceleration, delta);
                if (std::abs(velocity[axis]) < 2) velocity[axis] = 0;
                next[axis] += velocity[axis] * delta;
            }
        }
        MoveContent(next - place);
    }
    Tell();
}

void ScrollView::Tell() {
    const Vec2 part = ScrolledPart();
    if (part == std::exchange(told_, part)) return;
    onScroll(*this, part);
}

}  // namespace engine
