/*
 * Turns the text of a layout into a tree of nodes, and that tree into objects with components.
 * Layout::Parse goes by the indents and only takes down attributes, fields and template names.
 * Layout::Build then walks the nodes: Expand works in a node's templates before its object is
 * made, ReadFrame turns attributes into a frame, and the fields of components wait in a list until
 * the whole tree stands. Templates come from Kit(), a table shared by all layouts and filled at
 * the first lookup. An unknown attribute or component class is reported and the rest is still
 * made.
 */
#include "engine/core/Layout.h"

#include "engine/core/Fields.h"
#include "engine/core/Layers.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/ModelTree.h"

namespace engine {

namespace {

using Node = Layout::Node;
using Part = Layout::Part;

// The attributes that building understands. One that is read outside the attribute loop of
// Layout::Build, such as "margin", must stand here or that loop would report it. Nodes written
// with a template are not checked, since their other names may be parameters.
constexpr std::string_view ownAttributes[] = {"at",    "size",   "anchor", "pivot", "margin", "scale",
                                              "angle", "active", "layer",  "tag",   "slot",   "model"};
bool IsOwn(std::string_view name) {
    return std::find(std::begin(ownAttributes), std::end(ownAttributes), name) != std::end(ownAttributes);
}

// --- reading the text ---

/// Takes a line off the text, and with it those after it while they end in a backslash.
std::string TakeLine(std::string_view& text, int& count) {
    std::string line;
    // The count rises with each line taken, so the numbers in reports stay right after a joined
    // line. Leading spaces of a continuation are dropped: "a b\" followed by "   c" gives "a bc",
    // so a space that is wanted must stand before the backslash.
    for (bool goesOn = true; goesOn && !text.empty(); ++count) {
        const size_t length = std::min(text.find('\n'), text.size());
        std::string_view part = text.substr(0, length);
        text.remove_prefix(std::min(text.size(), length + 1));
        if (!line.empty()) part.remove_prefix(std::min(part.find_first_not_of(' '), part.size()));
        goesOn = part.ends_with('\\');
        if (goesOn) part.remove_suffix(1);
        line += part;
    }
    return line;
}

// Reads one line from left to right; each method takes what it has read off the front of `rest`.
// That is a view, so the text behind it must outlive the Line. `problem` is left for Layout::Parse
// to log.
struct Line {
    std::string_view rest;
    std::string problem;

    void Skip() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t"), rest.size())); }
    std::string_view Word(std::string_view ends) {
        const std::string_view word = rest.substr(0, rest.find_first_of(ends));
        rest.remove_prefix(word.size());
        return word;
    }
    Data Value() {
        if (rest.empty()) return "";
        // A bare word ends at a space or tab. It stays a text unless all of it is a number or it
        // is true or false: in "0,-120" strtod stops at the comma, so the word is kept for
        // ReadVector to take apart.
        if (rest[0] != '"' && rest[0] != '[' && rest[0] != '{') {
            const std::string word(Word(" \t"));
            if (word == "true" || word == "false") return word == "true";
            char* end = nullptr;
            const double number = std::strtod(word.c_str(), &end);
            // strtod would also accept hexadecimal, "nan" and "inf"; words with an x or n are kept
            // as text.
            if (word.empty() || *end || word.find_first_of("xXnN") != word.npos) return word;
            // "12" becomes an integer, while "12.0" and "1e3" become floating-point numbers. Below
            // 1e15 a double still holds each whole number exactly.
            return word.find_first_of(".eE") == word.npos && std::abs(number) < 1e15 ? Data(int64_t(number))
                                                                                     : Data(number);
        }
        size_t end = 0;  // a text or a JSON value, up to where its brackets close
        int depth = 0;
        bool quoted = false;
        // Brackets inside quotes do not count, and the character after a backslash in quotes is
        // passed over, so an escaped quote closes nothing. In "[1,[2]] x=3" the depth goes 1, 2,
        // 1, 0 and the scan stops at the last bracket, leaving " x=3" for the next member.
        for (; end < rest.size(); ++end) {
            const char c = rest[end];
            if (quoted && c == '\\')
                ++end;
            else if (c == '"')
                quoted = !quoted;
            else if (!quoted && (c == '[' || c == '{'))
                ++depth;
            else if (!quoted && (c == ']' || c == '}'))
                --depth;
            if (!quoted && depth == 0) break;
        }
        const std::string_view text = rest.substr(0, end + 1);
        rest.remove_prefix(std::min(rest.size(), end + 1));
        std::string error;
        Data value = Data::Parse(text, &error);
        if (!error.empty()) problem = "cannot read " + std::string(text);
        return value;
    }
    Data Members() {
        Data members = Data::EmptyMap();
        // A "#" starts a comment only where a key could begin. Within a bare value, as in
        // "color=#fff", it belongs to the word.
        for (Skip(); !rest.empty() && rest[0] != '#'; Skip()) {
            const std::string key(Word("= \t"));
            if (rest.empty() || rest[0] != '=') {
                members.Set(key, true);  // a word alone is a switch
                continue;
            }
            rest.remove_prefix(1);
            members.Set(key, Value());
        }
        return members;
    }
};

// --- templates ---

auto& Kit() {
    static std::unordered_map<std::string, Node> kit;
    return kit;
}

const Node* FindTemplate(const std::string& name) {
    if (Kit().empty()) {
        // This entry keeps the table from being empty, so a kit without any files is not listed
        // again at every lookup.
        Kit()[""];
        for (const std::string& file : Assets::ListFiles("kit", ".layout"))
            if (const auto text = Assets::ReadFile(file)) {
                const Ref<Layout> templates = Layout::Parse(*text, file);
                // Only the top nodes of a file become templates. When two share a name, the one
                // read last stays.
                for (Node& node : templates->roots) Kit()[node.name] = node;
            }
    }
    auto found = Kit().find(name);
    return found == Kit().end() ? nullptr : &found->second;
}

/// Puts parameters in place of "$name".
void Fill(Data& value, const Data& parameters) {
    if (value.IsText() && value.AsText().find('$') != std::string::npos) {
        const std::string text = value.AsText();
        // A text that is nothing but one parameter takes over its value, type included: with
        // count=3, "$count" becomes the number 3, but "x$count" becomes the text "x3". The value
        // put in is not searched for further parameters.
        if (text[0] == '$')
            if (const Data* whole = parameters.Find(std::string_view(text).substr(1))) {
                value = *whole;
                return;
            }
        std::string filled;
        for (size_t i = 0; i < text.size();) {
            if (text[i] != '$') {
                filled += text[i++];
                continue;
            }
            size_t end = i + 1;
            // A name runs on through letters, digits and underscores, so "$a-$b" holds two
            // parameters.
            while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_'))
                ++end;
            const Data& with = parameters[std::string_view(text).substr(i + 1, end - i - 1)];
            filled += with.IsText() || with.IsNull() ? with.AsText() : with.ToJson();
            i = end;
        }
        value = filled;
    } else if (value.IsList()) {
        Data::List list = value.AsList();
        for (Data& item : list) Fill(item, parameters);
        value = list;
    } else if (value.IsMap()) {
        Data::Map map = value.AsMap();
        for (auto& member : map) Fill(member.value, parameters);
        value = map;
    }
}

// Children are filled before their own templates are looked up, so a template can hand its
// parameters on to another through a child's attributes. The template name in `from` is not
// filled.
void Fill(Node& node, const Data& parameters) {
    Fill(node.attributes, parameters);
    for (Part& part : node.parts) Fill(part.fields, parameters);
    for (Node& child : node.children) Fill(child, parameters);
}

// Goes only one level deep: a list or map in `over` replaces the one below it as a whole.
void Merge(Data& under, const Data& over) {
    for (const auto& [key, value] : over.AsMap()) under.Set(key, value);
}

// Searches depth first for a node that has a "slot" attribute, whatever its value. The node passed
// in is not considered itself.
Node* FindSlot(Node& node) {
    for (Node& child : node.children) {
        if (child.attributes.Find("slot")) return &child;
        if (Node* slot = FindSlot(child)) return slot;
    }
    return nullptr;
}

/// Lays what was written at the place of use over what the template holds.
void Overlay(Node& under, const Node& over) {
    Merge(under.attributes, over.attributes);
    if (!over.from.empty()) under.from = over.from;
    for (const Part& part : over.parts) {
        // Components are matched by type, and children below by name, so writing one again at the
        // place of use changes the template's own instead of adding a second.
        auto same =
            std::find_if(under.parts.begin(), under.parts.end(), [&](const Part& p) { return p.type == part.type; });
        if (same == under.parts.end())
            under.parts.push_back(part);
        else
            Merge(same->fields, part.fields);
    }
    Node* slot = nullptr;
    for (const Node& child : over.children) {
        auto same = std::find_if(under.children.begin(), under.children.end(),
                                 [&](const Node& c) { return c.name == child.name; });
        if (same != under.children.end()) {
            Overlay(*same, child);
            continue;
        }
        // A child that the template does not have goes into the slot, or directly below the node
        // when there is no slot.
        if (!slot) slot = FindSlot(under);
        (slot ? *slot : under).children.push_back(child);
        slot = nullptr;  // the list may have moved
    }
}

/// A node with its templates worked in; its children still have theirs.
Node Expand(Node node, const std::string& file) {
    // A template may itself be made from a template, so this goes on until no name is left. The
    // limit ends a chain that leads back to itself; the node then keeps what has been worked in so
    // far.
    for (int depth = 0; !node.from.empty(); ++depth) {
        const Node* kit = FindTemplate(node.from);
        if (!kit || depth > 20) {
            Log::Error("{}:{}: {}: there is no template \"{}\"", file, node.line, node.name, node.from);
            break;
        }
        Node made = *kit;
        // The template's own attributes serve as defaults for its parameters. If the template has
        // title=none and the node title=reward, "$title" inside the template becomes "reward".
        Data parameters = kit->attributes;
        Merge(parameters, node.attributes);
        Fill(made, parameters);
        const std::string from = made.from;
        // Cleared so that Overlay does not put this name over the template's own `from`, which the
        // next round has to follow.
        node.from.clear();
        Overlay(made, node);
        made.name = node.name;
        made.line = node.line;
        made.from = from;
        node = std::move(made);
    }
    return node;
}

// --- making objects ---

Frame ReadFrame(const Data& attributes, Reading& reading) {
    // The order of steps below matters: the anchor decides the pivot and which axes stretch,
    // "pivot" may then replace that pivot, and the margin needs the final pivot and adds to the
    // place set by "at".
    Frame frame;
    const std::string& anchor = attributes["anchor"].AsText();
    if (!anchor.empty()) {
        float numbers[4];
        // Four numbers are the lower corner x and y, then the upper corner x and y. Anything else
        // is read as words.
        if (ReadVector(attributes["anchor"], numbers, 4)) {
            frame.anchorMin = {numbers[0], numbers[1]};
            frame.anchorMax = {numbers[2], numbers[3]};
        } else {
            // Takes the words between hyphens one by one. For "top-left", "top" sets both y
            // anchors to 1, the search finds the hyphen at 3 and goes on at 4, and "left" sets
            // both x anchors to 0; the pivot becomes (0, 1). "center" changes nothing.
            for (size_t at = 0; at != anchor.npos; at = anchor.find('-', at), at += at != anchor.npos) {
                const std::string word = anchor.substr(at, anchor.find('-', at) - at);
                if (word == "left")
                    frame.anchorMin.x = frame.anchorMax.x = 0;
                else if (word == "right")
                    frame.anchorMin.x = frame.anchorMax.x = 1;
                else if (word == "bottom")
                    frame.anchorMin.y = frame.anchorMax.y = 0;
                else if (word == "top")
                    frame.anchorMin.y = frame.anchorMax.y = 1;
                else if (word == "wide") {
                    frame.anchorMin.x = 0;
                    frame.anchorMax.x = 1;
                } else if (word == "tall") {
                    frame.anchorMin.y = 0;
                    frame.anchorMax.y = 1;
                } else if (word == "fill") {
                    frame.anchorMin = {0, 0};
                    frame.anchorMax = {1, 1};
                } else if (word != "center")
                    reading.Report("there is no anchor \"" + word + "\"");
            }
        }
        frame.pivot = (frame.anchorMin + frame.anchorMax) * 0.5f;  // what hangs on a corner is measured from there
    }
    const bool wide = frame.anchorMin.x != frame.anchorMax.x, tall = frame.anchorMin.y != frame.anchorMax.y;
    // An axis whose two anchors differ stretches. It starts with no size of its own and ignores
    // "size"; the other axes are 100 unless "size" says otherwise.
    frame.sizeDelta = {wide ? 0 : 100, tall ? 0 : 100};
    if (const Data* size = attributes.Find("size")) {
        Vec2 given(0);
        Mapping<Vec2>::Read(given, *size, reading);
        if (!wide) frame.sizeDelta.x = given.x;
        if (!tall) frame.sizeDelta.y = given.y;
    }
    if (const Data* pivot = attributes.Find("pivot")) Mapping<Vec2>::Read(frame.pivot, *pivot, reading);
    if (const Data* at = attributes.Find("at")) {
        Vec3 place(0);
        if (!ReadVector(*at, &place.x, 3)) reading.Report("no place: " + at->ToJson());
        frame.anchored = Vec2(place);
    }
    if (const Data* margin = attributes.Find("margin")) {  // left, bottom, right, top
        Vec4 m(0);
        Mapping<Vec4>::Read(m, *margin, reading);
        // Margins count only on stretched axes. With left 10, right 30 and pivot 0.5, the size
        // shrinks by 40 and the place moves by 5 - 15 = -10, which puts the left edge 10 and the
        // right edge 30 inside the anchors.
        if (wide) {
            frame.sizeDelta.x -= m.x + m.z;
            frame.anchored.x += m.x * (1 - frame.pivot.x) - m.z * frame.pivot.x;
        }
        if (tall) {
            frame.sizeDelta.y -= m.y + m.w;
            frame.anchored.y += m.y * (1 - frame.pivot.y) - m.w * frame.pivot.y;
        }
    }
    return frame;
}

}  // namespace

Ref<Layout> Layout::Load(std::string_view name) {
    const std::string file = std::string(name) + ".layout";
    const auto text = Assets::ReadFile(file);
    return text ? Parse(*text, file) : nullptr;
}

Ref<Layout> Layout::Parse(std::string_view text, std::string name) {
    Ref<Layout> layout = Make<Layout>();
    layout->assetName = name;
    // This stack and `nodes` grow and shrink together. The entry at -1 stands for the top level
    // and is never popped, since no indent is below 0.
    std::vector<std::pair<int, std::vector<Node>*>> open{{-1, &layout->roots}};  // indent of a node, its children
    std::vector<Node*> nodes{nullptr};
    int next = 1;
    while (!text.empty()) {
        const int number = next;
        const std::string written = TakeLine(text, next);
        Line line{written, {}};
        const int indent = int(std::min(line.rest.find_first_not_of(' '), line.rest.size()));
        line.Skip();
        if (line.rest.empty() || line.rest[0] == '#' || line.rest[0] == '\r') continue;
        // Closes every node that is not further left than this line. A component written after
        // children at the same indent therefore still goes to their parent. Any deeper indent
        // counts as a child, not just two spaces.
        while (open.back().first >= indent) {
            open.pop_back();
            nodes.pop_back();
        }
        if (line.rest[0] == '.') {
            line.rest.remove_prefix(1);
            const std::string type(line.Word(" \t"));
            if (nodes.back())
                nodes.back()->parts.push_back({type, line.Members(), number});
            else
                line.problem = "a component without an object";
        } else {
            Node node{.name = std::string(line.Word(" \t:")), .line = number};
            line.Skip();
            if (!line.rest.empty() && line.rest[0] == ':') {
                line.rest.remove_prefix(1);
                line.Skip();
                node.from = line.Word(" \t");
            }
            node.attributes = line.Members();
            std::vector<Node>& siblings = *open.back().second;
            // Adding to this list may move the earlier siblings, but the loop above has already
            // dropped the pointers to them and their children. The open ancestors live in other
            // lists and stay where they are.
            siblings.push_back(std::move(node));
            open.emplace_back(indent, &siblings.back().children);
            nodes.push_back(&siblings.back());
        }
        if (!line.problem.empty()) Log::Error("{}:{}: {}", name, number, line.problem);
    }
    return layout;
}

std::vector<Ref<Object>> Layout::Build(Object* parent, Scene* scene) const {
    World& world = World::Current();
    struct Made {
        Ref<Component> component;
        Data fields;
        std::string where;
    };
    // Components whose fields are still to be read. They are held by Ref, and each keeps the place
    // in the file for its reports.
    std::vector<Made> made;
    auto build = [&](auto& build, const Node& written, Object* parent, bool inModel) -> Ref<Object> {
        // Only this node is expanded; each child is expanded in its own call, after the parameters
        // from here have been filled into it.
        const Node node = Expand(written, assetName);
        const Data& attributes = node.attributes;
        // Below a model, a node first looks for an object of its name that the model has made, and
        // its attributes and components then apply to that one. If there is none, a new object is
        // made, and its children no longer look in the model.
        Ref<Object> object = inModel ? parent->Find(node.name) : nullptr;
        inModel = bool(object);
        if (!object) object = world.Create(node.name, parent, scene);
        Reading reading{.owner = object.Get(), .where = fmt::format("{}:{}: {}", assetName, node.line, object->Path())};
        // The frame has to be set before the attributes are gone through, because "at" is a local
        // position only for an object without a frame.
        if ((parent && parent->HasFrame()) || attributes.Find("size") || attributes.Find("anchor"))
            object->SetFrame(ReadFrame(attributes, reading));
        // A single number as "angle" turns about z. A text as "active" means yes unless it is
        // empty, so a parameter filled with an empty text switches the object off.
        for (const auto& [key, value] : attributes.AsMap()) {
            Vec3 numbers(0);
            if (key == "at" && !object->HasFrame()) {
                Mapping<Vec3>::Read(numbers, value, reading);
                object->SetLocalPosition(numbers);
            } else if (key == "scale") {
                Mapping<Vec3>::Read(numbers, value, reading);
                object->SetLocalScale(numbers);
            } else if (key == "angle")
                object->SetLocalAngles(value.IsNumber() ? Vec3(0, 0, value.AsNumber())
                                                        : (Mapping<Vec3>::Read(numbers, value, reading), numbers));
            else if (key == "active")
                object->SetActive(value.IsText() ? !value.AsText().empty() : value.AsBool(true));
            else if (key == "layer") {
                // A negative layer, whether from an unknown name or given as a number, is reported
                // and replaced by 0.
                object->layer = value.IsNumber() ? int(value.AsInt()) : ObjectLayer(value.AsText());
                if (object->layer < 0) {
                    reading.Report("there is no layer " + value.ToJson());
                    object->layer = 0;
                }
            } else if (key == "tag")
                object->tag = value.AsText();
            else if (key == "model") {
                const Ref<ModelTree> tree = Assets::Get<ModelTree>(value.AsText());
                if (tree) tree->Build(*object);
                // From here on the node's components and children are matched with what the model
                // has made.
                inModel = bool(tree);
            } else if (written.from.empty() && !IsOwn(key))
                reading.Report("objects have no \"" + key + "\"");
        }
        for (const Part& part : node.parts) {
            Ref<Component> component;
            // On an object from a model, a component of the same class is reused and only gets the
            // fields; otherwise a new one is added.
            for (const Ref<Component>& own : object->Components())
                if (inModel && own->Class().name == part.type) component = own;
            if (!component) component = object->Add(part.type);
            if (component)
                made.push_back({component, part.fields, reading.where + "." + part.type});
            else
                reading.Report("there is no component class \"" + part.type + "\"");
        }
        for (const Node& child : node.children) build(build, child, object.operator->(), inModel);
        return object;
    };
    std::vector<Ref<Object>> roots;
    for (const Node& root : this->roots) roots.push_back(build(build, root, parent, false));
    for (Made& each : made) {  // now that every object that a field may name is there
        const ComponentClass& type = each.component->Class();
        void* self = type.self(each.component.operator->());
        Reading reading{.owner = &each.component->GetObject(), .where = each.where, .strict = true};
        // "enabled" is a switch of every component, not one of the class's fields, so it is
        // applied here and taken out before the fields are read. A class that has a field of that
        // name gets it as usual.
        if (const Data* enabled = each.fields.Find("enabled"); enabled && !type.fields->Find("enabled", self)) {
            each.component->SetEnabled(enabled->AsBool());
            Data rest = Data::EmptyMap();
            for (const auto& [key, value] : each.fields.AsMap())
                if (key != "enabled") rest.Set(key, value);
            each.fields = rest;
        }
        type.fields->Read(self, each.fields, reading);
        type.fields->Bind(self, each.fields, reading);
    }
    return roots;
}

Ref<Object> MakeFromLayout(std::string_view name, Object* parent) {
    Ref<Layout> layout = Assets::Get<Layout>(name);
    // A layout without any objects gives an empty Ref as well, as there is no first object to
    // return.
    if (!layout || layout->roots.empty()) return {};
    World& world = World::Current();
    return world.BuildLayout(*layout, parent);
}

}  // namespace engine
