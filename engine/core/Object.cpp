/*
 * Keeps a tree of objects whose world matrices, sizes and shown state follow from their parents.
 * Setters change local values and call Moved, which marks everything below as stale; getters call
 * Refresh, which works down from the topmost stale ancestor to the object asked for. The shown
 * state is pushed instead: UpdateActive walks down at once, then has the World enable or disable
 * the components. An object without a parent stands in its scene's roots, so code that deals with
 * siblings picks between that list and the parent's children.
 */
#include "engine/core/Object.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace engine {

// --- the tree ---

void Object::SetParent(Object* parent, bool keepPlace) {
    // IsWithin counts the object itself, so neither this object nor one below it can become the
    // parent. A ring would make every walk up the tree endless.
    if (parent == parent_ || (parent && parent->IsWithin(this))) return;
    // The list it leaves may hold the last reference, so this one keeps the object alive until the
    // new list has it.
    const Ref<Object> self = this;
    // Read before parent_ changes, because it goes through the old parent.
    const Vec3 place = keepPlace ? Position() : Vec3();
    auto& from = parent_ ? parent_->children_ : scene_->roots;
    std::erase_if(from, [&](const Ref<Object>& child) { return child == this; });
    parent_ = parent;
    Scene* scene = parent ? parent->scene_ : scene_;
    auto& to = parent_ ? parent_->children_ : scene->roots;
    to.push_back(self);
    auto move = [&](auto& move, Object& object) -> void {
        object.scene_ = scene;
        for (auto& child : object.children_) move(move, *child);
    };
    if (scene != scene_) move(move, *this);
    // Below a rectangle it becomes one too, of no size. A local place of (30, 10) turns into the
    // same distance from the middle of the parent, where the default anchors are.
    if (parent && parent->HasFrame() && !HasFrame()) SetFrame({.anchored = Vec2(position_), .sizeDelta = {0, 0}});
    Moved();
    Rearranged();
    if (keepPlace) SetPosition(place);
    // Last, so that the hooks it may run find the object in its new place.
    UpdateActive();
}

int Object::SiblingIndex() const {
    const auto& siblings = parent_ ? parent_->children_ : scene_->roots;
    for (size_t i = 0; i < siblings.size(); ++i)
        if (siblings[i] == this) return int(i);
    return -1;
}

void Object::SetSiblingIndex(int index) {
    Rearranged();
    auto& siblings = parent_ ? parent_->children_ : scene_->roots;
    const int from = SiblingIndex(), count = int(siblings.size());
    // Of 4 siblings, -1 means index 3; -9 gives -5 and is clamped to 0.
    const int to = std::clamp(index < 0 ? count + index : index, 0, count - 1);
    // Rotating keeps the order of the others: moving A from 0 to 2 in A B C D gives B C A D.
    if (from < to)
        std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else
        std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
}

Ref<Object> Object::Find(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (const auto& child : children_) {
        if (!child || child->name != first) continue;
        if (slash == path.npos) return child;
        // Siblings may share a name, so a child without the rest of the path does not end the
        // search.
        if (Ref<Object> found = child->Find(path.substr(slash + 1))) return found;
    }
    return {};
}

Ref<Object> Object::FindBelow(std::string_view tail) const {
    // The whole tail is tried from here before going deeper, so a direct match wins over one
    // further down in an earlier child.
    if (Ref<Object> found = Find(tail)) return found;
    for (const auto& child : children_)
        if (child)
            if (Ref<Object> found = child->FindBelow(tail)) return found;
    return {};
}

std::string Object::Path() const { return parent_ ? parent_->Path() + "/" + name : name; }

bool Object::IsWithin(const Object* ancestor) const {
    for (const Object* at = this; at; at = at->parent_)
        if (at == ancestor) return true;
    return false;
}

void Object::KeepAcrossScenes() {
    Scene* kept = engine::World::Current().kept_.operator->();
    // Only a root can be kept; for a child the call does nothing.
    if (parent_ || scene_ == kept) return;
    const Ref<Object> self = this;
    std::erase_if(scene_->roots, [&](const Ref<Object>& root) { return root == this; });
    kept->roots.push_back(self);
    auto move = [&](auto& move, Object& object) -> void {
        object.scene_ = kept;
        for (auto& child : object.children_) move(move, *child);
    };
    // The shown state depends on parents alone, so it needs no update after this.
    move(move, *this);
}

// --- shown or hidden ---

void Object::SetActive(bool active) {
    if (activeSelf_ == active) return;
    activeSelf_ = active;
    UpdateActive();
}

void Object::StopRoutines() const { engine::World::Current().tasks.StopStartedWithin(*this); }

void Object::UpdateActive() {
    if (active_ == (activeSelf_ && (!parent_ || parent_->active_))) return;
    // First the state of the whole subtree, then the hooks, which may change it again.
    std::vector<Ref<Component>> changed;
    auto update = [&](auto& update, Object& object) -> void {
        const bool now = object.activeSelf_ && (!object.parent_ || object.parent_->active_);
        // A branch whose state stays the same is left out whole, such as a child that is hidden by
        // itself.
        if (now == object.active_) return;
        object.active_ = now;
        object.Rearranged();
        for (auto& component : object.components_) changed.push_back(component);
        for (auto& child : object.children_) update(update, *child);
    };
    update(update, *this);
    engine::World& world = engine::World::Current();
    for (auto& component : changed) {
        // An earlier hook may have destroyed this component.
        if (!component) continue;
        // Read anew, since an earlier hook may have switched the object back.
        if (component->GetObject().active_)
            world.Enable(*component);
        else
            world.Disable(*component);
    }
}

// --- components ---

Ref<Component> Object::AddComponent(const ComponentClass& type) {
    Ref<Component> component = Ref<Component>::Adopt(type.make());
    component->object_ = this;
    component->class_ = &type;
    components_.push_back(component);
    // Before Enable, so that its hooks already find a rectangle.
    if (!frame_ && component->NeedsFrame()) SetFrame({.anchored = Vec2(position_)});
    Rearranged();
    // On a hidden object this is left to UpdateActive, once the object is shown.
    if (active_) engine::World::Current().Enable(*component);
    return component;
}

Ref<Component> Object::Add(std::string_view className) {
    const ComponentClass* type = ComponentClass::Find(className);
    return type ? AddComponent(*type) : nullptr;
}

// --- its place ---

void Object::Moved() {
    // Everything below is stale already, so repeated changes between two reads cost almost
    // nothing.
    if (moved_) return;
    moved_ = true;
    for (auto& child : children_) child->Moved();
}

void Object::Refresh() const {
    if (!moved_) return;
    // The parent goes first: its size and matrix are used below, and a fresh child under a stale
    // parent would be missed by the next Moved, which stops at the parent.
    if (parent_) parent_->Refresh();
    moved_ = false;
    if (frame_) {
        const Frame* outer = parent_ ? parent_->frame_.get() : nullptr;
        const Vec2 outerSize = outer ? parent_->size_ : Vec2(0);
        // Anchors 0 and 1 in a parent 400 wide with a sizeDelta of -20 give 380. With no rectangle
        // above, sizeDelta is the whole size.
        size_ = (frame_->anchorMax - frame_->anchorMin) * outerSize + frame_->sizeDelta;
        const Vec2 anchor = glm::mix(frame_->anchorMin, frame_->anchorMax, frame_->pivot);
        // Measured from the parent's pivot, the origin of its local space. An anchor of 0.5 in a
        // parent 400 wide with pivot 0 lies at 200, before anchored is added.
        const Vec2 place = (outer ? (anchor - outer->pivot) * outerSize : Vec2(0)) + frame_->anchored;
        position_ = Vec3(place, position_.z);
    }
    const glm::mat3 turn = glm::mat3_cast(rotation_);
    const Mat4 local(Vec4(turn[0] * scale_.x, 0), Vec4(turn[1] * scale_.y, 0), Vec4(turn[2] * scale_.z, 0),
                     Vec4(position_, 1));
    world_ = parent_ ? parent_->world_ * local : local;
}

const Mat4& Object::World() const {
    Refresh();
    return world_;
}

Vec3 Object::LocalPosition() const {
    if (frame_) Refresh();
    return position_;
}

void Object::SetLocalPosition(Vec3 position) {
    if (frame_) {
        Refresh();
        // x and y follow from the frame and would be overwritten by the next Refresh, so the
        // difference goes into the frame: from 200 to 230 adds 30 to anchored. z has no part in it
        // and is set directly.
        frame_->anchored += Vec2(position) - Vec2(position_);
    }
    position_ = position;
    Moved();
}

void Object::SetLocalAngles(Vec3 degrees) {
    angles_ = degrees;
    const Vec3 a = glm::radians(degrees);
    rotation_ = glm::angleAxis(a.z, Vec3(0, 0, 1));
    // The rightmost factor acts first: the turn is about z, then x, then y. SetLocalRotation takes
    // angles apart in this same order, so both must change together.
    if (a.x != 0 || a.y != 0)
        rotation_ = glm::angleAxis(a.y, Vec3(0, 1, 0)) * glm::angleAxis(a.x, Vec3(1, 0, 0)) * rotation_;
    Moved();
}

void Object::SetLocalRotation(Quat rotation) {
    rotation_ = rotation;
    const glm::mat3 m = glm::mat3_cast(rotation);
    // Rounding can push the sine slightly past 1, where asin gives no number; hence the clamp.
    angles_ = glm::degrees(
        Vec3(std::asin(std::clamp(-m[2][1], -1.0f, 1.0f)), std::atan2(m[2][0], m[2][2]), std::atan2(m[0][1], m[1][1])));
    Moved();
}

void Object::SetLocalScale(Vec3 scale) {
    scale_ = scale;
    Moved();
}

void Object::SetPosition(Vec3 world) { SetLocalPosition(parent_ ? parent_->ToLocal(world) : world); }
Quat Object::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
void Object::SetRotation(Quat world) { SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * world : world); }
// Multiplied axis by axis, without regard to the rotations between the levels.
Vec3 Object::WorldScale() const { return parent_ ? parent_->WorldScale() * scale_ : scale_; }

Vec3 Object::ToLocal(Vec3 world) const {
    // Undoes the place, then the rotation, then the scale, the reverse of how Refresh builds the
    // matrix, beginning at the root.
    const Vec3 turned = glm::inverse(rotation_) * ((parent_ ? parent_->ToLocal(world) : world) - LocalPosition());
    return {scale_.x != 0 ? turned.x / scale_.x : 0, scale_.y != 0 ? turned.y / scale_.y : 0,
            scale_.z != 0 ? turned.z / scale_.z : 0};
}

// --- rectangles of the interface ---

const Frame& Object::GetFrame() const {
    static const Frame none{.sizeDelta = {0, 0}};
    return frame_ ? *frame_ : none;
}

void Object::SetFrame(const Frame& frame) {
    const bool isNew = !frame_;
    frame_ = std::make_unique<Frame>(frame);
    if (isNew) Rearranged();
    Moved();
}

void Object::SetAnchoredPosition(Vec2 position) {
    if (!frame_) return SetLocalPosition(Vec3(position, position_.z));
    frame_->anchored = position;
    Moved();
}

void Object::SetSizeDelta(Vec2 size) {
    if (!frame_) frame_ = std::make_unique<Frame>();
    if (frame_->sizeDelta == size) return;
    frame_->sizeDelta = size;
    Moved();
}

void Object::SetPivot(Vec2 pivot) {
    if (!frame_) frame_ = std::make_unique<Frame>();
    frame_->pivot = pivot;
    Moved();
}

Vec2 Object::Size() const {
    Refresh();
    return size_;
}

// The part spanned by the anchors cancels out. With a span of 400 and a sizeDelta of -20 the size
// is 380; asking for 300 gives -100, and 400 - 100 is 300.
void Object::SetSize(Vec2 size) { SetSizeDelta(GetFrame().sizeDelta + size - Size()); }

Rect Object::LocalRect() const {
    const Vec2 size = Size();
    return {-GetFrame().pivot * size, size};
}

}  // namespace engine
