/*
 * Shows and hides groups of objects, either at once or through a VisibilityHelper, and converts
 * such groups to and from data. The helper gathers one wanted state per object and changes no
 * object until Complete. In data, the words show and hide each lead to a list of objects.
 */
#include "game/shared/view/VisualStyleSet.h"

#include "game/shared/QzUtil.h"

void VisibilityHelper::SetActive(const Object& object, bool isVisible) {
    if (!object) return;
    const auto known =
        std::find_if(visibilities.begin(), visibilities.end(), [&](const auto& one) { return one.go == object; });
    // A later call for the same object replaces the earlier one, so the last word counts in
    // Complete.
    if (known == visibilities.end())
        visibilities.push_back({object, isVisible});
    else
        known->isVisible = isVisible;
}

void VisibilityHelper::SetActive(const std::vector<Object>& objects, bool isVisible) {
    for (const Object& object : objects) SetActive(object, isVisible);
}

// Records the object's own flag as it is now, so that Complete brings it back unless a later
// SetActive replaces it.
void VisibilityHelper::SaveIsVisible(const Object& object) {
    if (object) SetActive(object, object->IsActiveSelf());
}

void VisibilityHelper::SaveIsVisible(const std::vector<Object>& objects) {
    for (const Object& object : objects) SaveIsVisible(object);
}

void VisibilityHelper::Complete() const {
    for (const VisibilitySetting& one : visibilities) QzUtil::SetActive(one.go, one.isVisible);
}

void VisualStyleSet::Apply() const {
    for (const ObjectStyle& one : objects) QzUtil::SetActive(one.visual, one.action == Action::Show);
}

void VisualStyleSet::Apply(VisibilityHelper& visibility) const {
    for (const ObjectStyle& one : objects) visibility.SetActive(one.visual, one.action == Action::Show);
}

namespace engine {

void Mapping<VisualStyleSet>::Read(VisualStyleSet& to, const Data& data, Reading& reading) {
    to.objects.clear();
    for (const auto& [word, names] : data.AsMap()) {
        if (word != "show" && word != "hide") reading.Report("a style says show or hide, not " + word);
        std::vector<Ref<Object>> visuals;
        Mapping<decltype(visuals)>::Read(visuals, names, reading);
        const auto action = word == "show" ? VisualStyleSet::Action::Show : VisualStyleSet::Action::Hide;
        for (const Ref<Object>& visual : visuals) to.objects.push_back({visual, action});
    }
}

Data Mapping<VisualStyleSet>::Write(const VisualStyleSet& from) {
    // Order is kept within each list but not between the two, as the map sorts hide before show.
    std::map<std::string, std::vector<Ref<Object>>> lists;
    for (const auto& one : from.objects)
        lists[one.action == VisualStyleSet::Action::Show ? "show" : "hide"].push_back(one.visual);
    return WriteRecord(lists);
}

void Mapping<VisualStyleSet>::Copy(VisualStyleSet& to, const VisualStyleSet& from, const Copies& copies) {
    to = from;
    // The assignment leaves references to the source's objects, which are then mapped through
    // `copies`. The temporary keeps the value that is read apart from the one that is written.
    for (auto& one : to.objects) Mapping<Ref<Object>>::Copy(one.visual, Ref<Object>(one.visual), copies);
}

}  // namespace engine
