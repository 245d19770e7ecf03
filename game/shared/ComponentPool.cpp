#include "game/shared/ComponentPool.h"

#include "game/shared/QzUtil.h"

using namespace engine;

Ref<Object> ComponentPool::Instantiate(bool activate) const {
    if (!prefab) return {};
    const Ref<Object> copy = World::Current().CloneObject(*prefab, parent.Get(), keepWorldPlace_);
    if (resetScale) copy->SetLocalScale(1);
    if (resetRotation) copy->SetLocalAngles({0, 0, 0});
    QzUtil::SetActive(copy, activate || prefab->IsActiveSelf());
    return copy;
}

Ref<Object> ComponentPool::Next(bool activate) {
    if (!prefab) return {};
    Ref<Object> next;
    if (notUsedObjects.empty()) {
        next = Instantiate(activate);
    } else {
        next = notUsedObjects.back();
        notUsedObjects.pop_back();
        if (activate) QzUtil::Show(next);
    }
    usedObjects.push_back(next);
    return next;
}

void ComponentPool::Clear() {
    if (QzUtil::isPartOfHierarchy(prefab)) QzUtil::Hide(prefab);
    notUsedObjects.insert(notUsedObjects.end(), usedObjects.rbegin(), usedObjects.rend());
    usedObjects.clear();
}

void ComponentPool::HideNotUsed() {
    QzUtil::Hide(notUsedObjects);
    for (const Ref<Object>& copy : notUsedObjects)
        if (copy) copy->StopRoutines();
}

void ComponentPool::DestroyCopies() {
    Clear();
    for (const Ref<Object>& copy : std::exchange(notUsedObjects, {})) Destroy(copy);
}

void ComponentPool::Reset(const Ref<Object>& row, const Ref<Object>& container) {
    const Ref<Object> place = container || !row ? container : Ref<Object>(row->Parent());
    if (!(row == prefab && place == parent)) DestroyCopies();
    prefab = row;
    parent = place;
    keepWorldPlace_ = false;
    Clear();
    HideNotUsed();
}

Vec2 ComponentPool::prefabSizeDelta() const {
    if (prefab && resetScale) prefab->SetLocalScale(1);  // as large as its copies
    return prefab && prefab->HasFrame() ? prefab->GetFrame().sizeDelta : Vec2(0);
}
