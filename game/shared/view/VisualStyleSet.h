#pragma once

#include "engine/core/Fields.h"

/// Collects during a refresh what shall be seen, so that what is first hidden and then shown again never flickers.
class VisibilityHelper {
public:
    using Object = engine::Ref<engine::Object>;

    void SetActive(const Object& object, bool isVisible);
    void SetActive(const std::vector<Object>& objects, bool isVisible);
    /// Switches whatever differs.
    void Complete() const;

    // --- the game itself calls none of these ---
    void Clear() { visibilities.clear(); }  // each refresh has a helper of its own
    /// Keeps an object as it is now.
    void SaveIsVisible(const Object& object);
    void SaveIsVisible(const std::vector<Object>& objects);

private:
    struct VisibilitySetting {
        Object go;
        bool isVisible;
    };
    std::vector<VisibilitySetting> visibilities;  // in the order in which objects were first named
};

/// What a view shows and hides in one of its states. Layouts write {"show":["Lock"],"hide":["Price","Buy"]}.
class VisualStyleSet {
public:
    enum class Action { Show, Hide };
    struct ObjectStyle {
        engine::Ref<engine::Object> visual;
        Action action = Action::Show;
    };

    std::vector<ObjectStyle> objects;

    void Apply() const;
    void Apply(VisibilityHelper& visibility) const;
};

template <> struct engine::Mapping<VisualStyleSet> {
    static void Read(VisualStyleSet& to, const Data& data, Reading& reading);
    static Data Write(const VisualStyleSet& from);
    static void Copy(VisualStyleSet& to, const VisualStyleSet& from, const Copies& copies);
};
