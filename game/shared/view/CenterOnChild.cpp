// No layout has one: see engine/ui/ScrollView.h.
#include "game/shared/view/CenterOnChild.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

using namespace engine;

REGISTER(CenterOnChild)

float CenterOnChild::ContentPosition() const { return content_->LocalPosition()[Dir == ScrollDir::Vertical]; }

// The comparison serves as an index: false is 0, the x axis, and true is 1, the y axis.
void CenterOnChild::SetContentPosition(float position) const {
    Vec3 place = content_->LocalPosition();
    place[Dir == ScrollDir::Vertical] = position;
    content_->SetLocalPosition(place);
}

// Works out, for each child, where the content has to stand to bring it to the middle. These
// places are a snapshot that goes by the children's order, so it goes stale when children change.
void CenterOnChild::Init(int index) {
    const Ref<ScrollView> scrollView = Get<ScrollView>();
    if (!scrollView || !scrollView->content) return Log::Error("ScrollRect is null");
    content_ = scrollView->content;
    const Ref<LayoutGroup> layout = content_->Get<LayoutGroup>();
    if (!layout) Log::Error("LayoutGroup component is null");
    if (Dir == ScrollDir::Horizontal && !layout.As<RowLayout>() && !layout.As<GridLayout>())
        Log::Error("Horizontal ScrollView is using VerticalLayoutGroup");
    if (Dir == ScrollDir::Vertical && !layout.As<ColumnLayout>() && !layout.As<GridLayout>())
        Log::Error("Vertical ScrollView is using HorizontalLayoutGroup");
    // The first and last child may need the content to go past its usual limits, and inertia would
    // work against the pull in LateUpdate.
    scrollView->movement = ScrollMovement::Unrestricted;
    scrollView->inertia = false;
    isCentering_ = false;

    // The children need their final places before they are measured.
    ArrangeNow(content_);
    const int axis = Dir == ScrollDir::Vertical;
    const Object& view = GetObject();
    childrenPos_.clear();
    for (const Ref<Object>& child : content_->Children()) {
        const Vec2 middle(view.ToLocal(child->ToWorld(Vec3(child->LocalRect().Center(), 0))));
        // With the content at 0 and the view's middle at 0, a child at 300 gives -300.
        childrenPos_.push_back(ContentPosition() + view.LocalRect().Center()[axis] - middle[axis]);
    }
    curCenterChildIndex_ = index;
    // An index without a child leaves the content where it stands.
    if (index >= 0 && index < int(childrenPos_.size())) SetContentPosition(childrenPos_[size_t(index)]);
}

Ref<Object> CenterOnChild::CurCenterChildItem() const {
    if (!content_ || curCenterChildIndex_ < 0 || curCenterChildIndex_ >= int(content_->Children().size())) return {};
    return content_->Children()[size_t(curCenterChildIndex_)];
}

// With `center` set, the next LateUpdate replaces these scales by ones that go by distance.
void CenterOnChild::SetCellScale() const {
    if (!content_) return;
    const Ref<Object> centred = CurCenterChildItem();
    for (const Ref<Object>& child : content_->Children())
        child->SetLocalScale(child == centred ? CenterScale : UnCenterScale);
}

// The pull stops while the hand moves the content. The index stays -1 until OnDrag finds a child,
// and LateUpdate does not pull without one.
void CenterOnChild::OnDragBegin(const Touch&) {
    isCentering_ = false;
    curCenterChildIndex_ = -1;
}

void CenterOnChild::OnDrag(const Touch&) { curCenterChildIndex_ = FindClosestChildPos(); }

// With places 0, -300 and -600 and the content at -200, the distances are 200, 100 and 400, so the
// answer is 1. On a tie the earlier child wins.
int CenterOnChild::FindClosestChildPos() const {
    if (childrenPos_.empty()) return -1;
    const float at = ContentPosition();
    const auto closest = std::min_element(childrenPos_.begin(), childrenPos_.end(),
                                          [&](float a, float b) { return std::abs(a - at) < std::abs(b - at); });
    return int(closest - childrenPos_.begin());
}

void CenterOnChild::LateUpdate() {
    if (!content_) return;
    if (isCentering_ && curCenterChildIndex_ >= 0) {
        const float target = childrenPos_[size_t(curCenterChildIndex_)];
        // Each frame covers a share of the way that is left: at speed 10 and 0.02 seconds, a
        // fifth. The limit of 1 keeps a long frame from overshooting.
        SetContentPosition(std::lerp(ContentPosition(), target, std::min(MoveToCenterSpeed * Time::Delta(), 1.0f)));
        isCentering_ = std::abs(ContentPosition() - target) >= 0.01f;
    }
    if (!center) return;
    for (const Ref<Object>& child : content_->Children()) {
        const float distance = glm::distance(child->Position(), center->Position());
        // Equal limits would divide by zero. With 0.5 and 15, a distance of 7.75 gives 0.5, which
        // is a scale of 0.95 between 1 and 0.9.
        const float part = maxDistance == minDistance
                               ? 0
                               : std::clamp((distance - minDistance) / (maxDistance - minDistance), 0.0f, 1.0f);
        child->SetLocalScale(std::lerp(CenterScale, UnCenterScale, part));
    }
}
