#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Math.h"

namespace engine {

class Component;
class Scene;
struct ComponentClass;
template <class T> const ComponentClass& ClassOf();

/// Where a rectangle of the interface stands in its parent's: between two anchors (parts of the parent's size),
/// at a distance from them.
struct Frame {
    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 anchored{0, 0};       // the pivot's distance from its place between the anchors
    Vec2 sizeDelta{100, 100};  // the size beyond what the anchors span
};

/// A scene object: a name, a place in the tree and in space, and components that make it do something.
class Object final : public Managed {
public:
    explicit Object(std::string name) : name(std::move(name)) {}

    std::string name;
    std::string tag;
    int layer = 0;

    // --- the tree ---
    Object* Parent() const { return parent_; }
    const std::vector<Ref<Object>>& Children() const { return children_; }
    /// Without `keepPlace` the local place stays, so the object moves with its new parent.
    void SetParent(Object* parent, bool keepPlace = false);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // negative counts from the end: -1 draws last, in front
    /// A child by path ("Panel/Title"); hidden ones too.
    Ref<Object> Find(std::string_view path) const;
    /// The first object below this one whose path ends so, in hierarchy order.
    Ref<Object> FindBelow(std::string_view tail) const;
    std::string Path() const;
    bool IsWithin(const Object* ancestor) const;
    Scene* GetScene() const { return scene_; }
    /// Moves this root object, with all below it, out of its scene: it outlives scene changes.
    void KeepAcrossScenes();

    // --- shown or hidden ---
    /// Shown, with all its ancestors.
    bool IsActive() const { return active_; }
    bool IsActiveSelf() const { return activeSelf_; }
    /// Runs awake and enable hooks of everything that becomes active before it returns.
    void SetActive(bool active);
    /// Ends the routines of all components here and below: for what is put away, to be used anew.
    void StopRoutines() const;

    // --- components ---
    template <class T> Ref<T> Add() { return AddComponent(ClassOf<T>()).template As<T>(); }
    Ref<Component> Add(std::string_view className);  // none when there is no such class
    /// By class, base class or interface.
    template <class T> Ref<T> Get() const {
        for (const auto& component : components_)
            if (Ref<T> found = component.template As<T>()) return found;
        return {};
    }
    template <class T> Ref<T> GetOrAdd() {
        Ref<T> found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T> Ref<T> GetInParents() const {  // this object first
        for (const Object* at = this; at; at = at->parent_)
            if (Ref<T> found = at->Get<T>()) return found;
        return {};
    }
    template <class T> Ref<T> GetInChildren(bool hiddenToo = false) const {  // this object first
        Ref<T> found;
        Visit([&](const Object& at) { return !(found = at.Get<T>()); }, hiddenToo);
        return found;
    }
    template <class T> std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> all;
        for (const auto& component : components_)
            if (Ref<T> found = component.template As<T>()) all.push_back(found);
        return all;
    }
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool hiddenToo = false) const {
        std::vector<Ref<T>> all;
        Visit(
            [&](const Object& at) {
                for (auto& found : at.GetAll<T>()) all.push_back(found);
                return true;
            },
            hiddenToo);
        return all;
    }
    const std::vector<Ref<Component>>& Components() const { return components_; }
    Ref<Component> AddComponent(const ComponentClass& type);

    // --- its place; angles in degrees ---
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    Vec3 LocalAngles() const { return angles_; }  // as set, also past 360
    void SetLocalAngles(Vec3 degrees);
    Quat LocalRotation() const { return rotation_; }
    void SetLocalRotation(Quat rotation);
    Vec3 LocalScale() const { return scale_; }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

    Vec3 Position() const { return Vec3(World()[3]); }
    void SetPosition(Vec3 world);
    Quat Rotation() const;
    void SetRotation(Quat world);
    Vec3 WorldScale() const;
    const Mat4& World() const;
    Vec3 ToWorld(Vec3 local) const { return Vec3(World() * Vec4(local, 1)); }
    /// Axes scaled to nothing answer 0.
    Vec3 ToLocal(Vec3 world) const;

    // --- rectangles of the interface ---
    bool HasFrame() const { return frame_ != nullptr; }
    const Frame& GetFrame() const;
    void SetFrame(const Frame& frame);  // makes this object a rectangle
    Vec2 AnchoredPosition() const { return GetFrame().anchored; }
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 size);
    void SetPivot(Vec2 pivot);
    Vec2 Size() const;
    void SetSize(Vec2 size);  // keeps the anchors
    Rect LocalRect() const;   // around the pivot, which is the origin
    /// Changes whenever rectangles or their components come, go, are shown, hidden or put into another order.
    static uint32_t FramesRevision() { return framesRevision_; }

private:
    friend class World;
    friend class Component;

    template <class F> bool Visit(F&& visit, bool hiddenToo) const {
        if (!IsAlive() || (!hiddenToo && !active_)) return true;
        if (!visit(*this)) return false;
        for (size_t i = 0; i < children_.size(); ++i)
            if (!children_[i]->Visit(visit, hiddenToo)) return false;
        return true;
    }
    void Rearranged() const { framesRevision_ += frame_ != nullptr; }
    void Moved();
    void Refresh() const;
    void UpdateActive();

    inline static uint32_t framesRevision_ = 0;
    Object* parent_ = nullptr;
    Scene* scene_ = nullptr;
    std::vector<Ref<Object>> children_;
    std::vector<Ref<Component>> components_;
    bool activeSelf_ = true;
    bool active_ = false;

    mutable Vec3 position_{0, 0, 0};  // follows from the frame where there is one
    Vec3 angles_{0, 0, 0};
    Vec3 scale_{1, 1, 1};
    Quat rotation_{1, 0, 0, 0};
    std::unique_ptr<Frame> frame_;

    mutable bool moved_ = true;  // holds for all below whenever it holds here
    mutable Mat4 world_{1};
    mutable Vec2 size_{0, 0};
};

}  // namespace engine
