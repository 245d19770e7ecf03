#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Data.h"
#include "engine/core/Object.h"

namespace engine {

/// A file that describes a tree of objects, for scenes, panels and templates. One line an object, indented by two
/// spaces below its parent; one line a component, with a dot:
///
///     RewardPopup : Popup title=reward_title        an object made from the template Popup
///       .RewardPopup delay=0.4                      its component and data fields
///       Places anchor=top at=0,-120 size=900x200
///
/// Templates are the objects of the files in "kit/". engine/README.md tells the rest.
class Layout : public Asset {
public:
    struct Part {
        std::string type;
        Data fields = Data::EmptyMap();
        int line = 0;
    };
    struct Node {
        std::string name;
        std::string from;  // the template
        Data attributes = Data::EmptyMap();
        std::vector<Part> parts;
        std::vector<Node> children;
        int line = 0;
    };

    static Ref<Layout> Load(std::string_view name);
    /// Reads a layout from its text; `name` stands in reports.
    static Ref<Layout> Parse(std::string_view text, std::string name);

    /// Makes its objects, without running their hooks.
    std::vector<Ref<Object>> Build(Object* parent, Scene* scene) const;

    std::vector<Node> roots;
};

/// Makes the first object of a layout below `parent`, or at the top of the newest scene, and wakes it.
/// None when there is no such layout.
Ref<Object> MakeFromLayout(std::string_view name, Object* parent = nullptr);

}  // namespace engine
