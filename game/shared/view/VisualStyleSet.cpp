#include "game/shared/view/VisualStyleSet.h"

#include "game/shared/QzUtil.h"

void VisibilityHelper::SetActive(const Object& object, bool isVisible) {
    if (!object) return;
    const auto known =
        std::find_if(visibilities_.begin(), visibilities_.end(), [&](const auto& one) { return one.go == object; });
    if (known == visibilities_.end())
        visibilities_.push_back({object, isVisible});
    else
        known->isVisible = isVisible;
}

void VisibilityHelper::SetActive(const std::vector<Object>& objects, bool isVisible) {
    for (const Object& object : objects) SetActive(object, isVisible);
}

void VisibilityHelper::SaveIsVisible(const Object& object) {
    if (object) SetActive(object, object->IsActiveSelf());
}

void VisibilityHelper::SaveIsVisible(const std::vector<Object>& objects) {
    for (const Object& object : objects) SaveIsVisible(object);
}

void VisibilityHelper::Complete() const {
    for (const VisibilitySetting& one : visibilities_) QzUtil::SetActive(one.go, one.isVisible);
}

void VisualStyleSet::Apply() const {
    QzUtil::Show(show);
    QzUtil::Hide(hide);
}

void VisualStyleSet::Apply(VisibilityHelper& visibility) const {
    visibility.SetActive(show, true);
    visibility.SetActive(hide, false);
}
