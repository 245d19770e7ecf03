#pragma once
#include "engine/core/Fields.h"

/// Collects during a refresh what shall be seen, so that what is first hidden and then shown again never flickers.
class VisibilityHelper {
public:
    using Object = engine::Ref<engine::Object>;

    void Clear() { visibilities_.clear(); }
    void SetActive(const Object& object, bool isVisible);
    void SetActive(const std::vector<Object>& objects, bool isVisible);
    /// Keeps an object as it is now.
    void SaveIsVisible(const Object& object);
    void SaveIsVisible(const std::vector<Object>& objects);
    /// Switches whatever differs.
    void Complete() const;

private:
    struct VisibilitySetting {
        Object go;
        bool isVisible;
    };
    std::vector<VisibilitySetting> visibilities_;  // in the order in which objects were first named
};

/// What a view shows and hides in one of its states.
class VisualStyleSet {
    FIELDS(VisualStyleSet, engine::Record, show, hide)
    std::vector<engine::Ref<engine::Object>> show, hide;

    void Apply() const;
    void Apply(VisibilityHelper& visibility) const;
};
