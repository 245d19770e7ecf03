/*
 * Does the part of reading, writing, copying and binding fields that does not depend on their
 * types. A FieldList walks its own fields and those of its bases through function pointers, moving
 * the object's address along with toBase, while a Reading names the place and counts the problems.
 * References are looked up by path, or by the field's own name when the data left them out.
 */
#include "engine/core/Fields.h"

#include <charconv>

#include "engine/core/Log.h"
#include "engine/core/Palette.h"

namespace engine {

void Reading::Report(std::string_view problem) {
    ++problems;
    Log::Error("{}{}{}", where, where.empty() ? "" : ": ", problem);
}

Object* Reading::FindObject(std::string_view path) const {
    if (path == ".") return owner;
    // The nearest match wins: each ancestor's own name is tested before what lies below it, then
    // the search climbs one level.
    for (Object* at = owner; at; at = at->Parent())
        if (at->name == path)
            return at;
        else if (Ref<Object> found = at->FindBelow(path))
            return found.Get();
    return nullptr;
}

const FieldList& Record::Fields() {
    static const FieldList none{"Record", nullptr, nullptr, {}};
    return none;
}

FieldList::Found FieldList::Find(std::string_view name, void* of) const {
    // A class's own field hides one of the same name in a base. The address moves with each step
    // up, so a field gets the part of the object it was made for.
    for (const Field& field : fields)
        if (field.name == name) return {&field, of};
    return base ? base->Find(name, toBase(of)) : Found{};
}

void FieldList::Read(void* of, const Data& data, Reading& reading) const {
    if (!data.IsMap()) return reading.Report("named members were expected, not " + data.ToJson().substr(0, 60));
    for (const auto& [key, value] : data.AsMap()) {
        const Found found = Find(key, of);
        if (found && found.field->read) {
            // The place grows while a member is read and is put back afterwards: a problem in
            // "size" inside "box" is reported at box.size, and the next member starts from the
            // outer place again.
            const std::string where = reading.where;
            reading.where = where.empty() ? key : where + "." + key;
            found.field->read(found.of, value, reading);
            reading.where = where;
        } else if (reading.strict) {
            reading.Report(fmt::format("{} has no field \"{}\"", name, key));
        }
    }
}

Data FieldList::Write(const void* of) const {
    Data data = base ? base->Write(toBase(const_cast<void*>(of))) : Data::EmptyMap();
    for (const Field& field : fields)
        if (field.write) data.Set(field.name, field.write(of));
    return data;
}

void FieldList::Copy(void* to, const void* from, const Copies& copies) const {
    if (base) base->Copy(toBase(to), toBase(const_cast<void*>(from)), copies);
    for (const Field& field : fields)
        if (field.copy) field.copy(to, from, copies);
}

void FieldList::Bind(void* of, const Data& given, Reading& reading) const {
    if (base) base->Bind(toBase(of), given, reading);
    for (const Field& field : fields)
        if (field.bind && !given.Find(field.name)) field.bind(of, field.name, reading);
}

Managed* FindForField(const std::string& path, Reading& reading, Managed* (*pick)(Object&)) {
    if (path.empty()) return nullptr;  // a template's parameter that was left out
    Object* object = reading.FindObject(path);
    if (!object) {
        reading.Report("there is no object \"" + path + "\"");
        return nullptr;
    }
    Managed* found = pick(*object);
    if (!found) reading.Report("\"" + path + "\" has no component of the field's class");
    return found;
}

namespace {
/// `_closeButton`, `m_CloseButton`, `closeButton` and `CloseButton` are one name.
bool SameName(std::string_view field, std::string_view object) {
    // Both prefixes may go, m_ first. Only the first letter ignores case, so closeButton does not
    // match closebutton.
    if (field.starts_with("m_")) field.remove_prefix(2);
    if (field.starts_with("_")) field.remove_prefix(1);
    return field.size() == object.size() && !field.empty() && std::tolower(field[0]) == std::tolower(object[0]) &&
           field.substr(1) == object.substr(1);
}
Object* FindByFieldName(Object& at, std::string_view name) {
    for (const auto& child : at.Children())
        if (SameName(name, child->name)) return child.Get();
    // The direct children have all been tried by now; only then is each child's branch searched in
    // turn.
    for (const auto& child : at.Children())
        if (Object* found = FindByFieldName(*child, name)) return found;
    return nullptr;
}
}  // namespace

bool BindObjects(const char* name, Reading& reading, bool children, Managed* (*pick)(Object&), void* to,
                 void (*put)(void* to, Managed* found)) {
    if (!reading.owner) return false;
    Object* object = FindByFieldName(*reading.owner, name);
    if (!object) return false;
    // A single reference is bound only if the named object itself passes pick. A list counts as
    // bound once that object is found, even when none of its children pass and nothing is put.
    if (!children) {
        Managed* found = pick(*object);
        if (found) put(to, found);
        return found;
    }
    for (const auto& child : object->Children())
        if (Managed* found = pick(*child)) put(to, found);
    return true;
}

Managed* PickComponent(Object& object, bool (*is)(Component&)) {
    for (const auto& component : object.Components())
        if (is(*component)) return component.operator->();
    return nullptr;
}

bool ReadVector(const Data& data, float* to, int count) {
    if (data.IsNumber()) {  // one number for all
        std::fill(to, to + count, float(data.AsNumber()));
        return true;
    }
    if (data.IsList()) {
        for (int i = 0; i < count && i < int(data.AsList().size()); ++i) to[i] = float(data.AsList()[i].AsNumber());
        return !data.AsList().empty();
    }
    const std::string& text = data.AsText();  // "1,2" or "300x200"
    const char *at = text.data(), *const end = at + text.size();
    // "300x200" gives 300, skips the x and gives 200. Fewer numbers than count leave the rest of
    // the target untouched; text left over after count numbers makes the answer false, though the
    // numbers already written stay.
    for (int i = 0; i < count && at < end; ++i) {
        const auto [next, error] = std::from_chars(at, end, to[i]);
        if (error != std::errc()) return false;
        at = next < end && (*next == ',' || *next == 'x') ? next + 1 : next;
    }
    return at == end && !text.empty();
}

Color ReadColor(const Data& data, Reading& reading) {
    const std::string& text = data.AsText();
    // Palette names win over numbers. After a problem the colour has its defaults, apart from
    // numbers that were read before it.
    if (auto color = Palette::Find(text)) return *color;
    Color color;
    if (text.empty() || !ReadVector(data, &color.r, 4)) reading.Report("there is no colour " + data.ToJson());
    return color;
}

void Mapping<Curve>::Read(Curve& to, const Data& data, Reading& reading) {
    to = Curve();
    if (auto ease = EnumFromName<Ease>(data.AsText()))
        to = *ease;
    else if (!data.IsList())
        return reading.Report("there is no ease " + data.ToJson());
    for (const Data& key : data.AsList()) {
        Vec4 values(0);
        ReadVector(key, &values.x, 4);
        // A third number alone is the slope on both sides; a fourth sets the slope out apart.
        to.keys.push_back({values.x, values.y, values.z, key.AsList().size() < 4 ? values.z : values.w});
    }
    // Keys without slopes are joined smoothly.
    const auto given = data.AsList();
    for (size_t i = 0; i < to.keys.size(); ++i) {
        if (given[i].AsList().size() > 2) continue;
        // The slope is that of the line between both neighbours, and an end key stands in for the
        // one it lacks. Keys [0, 0], [1, 1], [3, 6] get 1, 6 / 3 = 2 and 5 / 2 = 2.5. A lone key
        // has no span and gets 0.
        const Curve::Key &before = to.keys[i ? i - 1 : 0], &after = to.keys[std::min(i + 1, to.keys.size() - 1)];
        const float span = after.time - before.time;
        to.keys[i].in = to.keys[i].out = span > 0 ? (after.value - before.value) / span : 0;
    }
}

Data Mapping<Curve>::Write(const Curve& from) {
    if (from.named) return NameOf(from.ease);
    Data list = Data::EmptyList();
    // All four numbers are written, so slopes worked out on reading come back as given ones.
    for (const Curve::Key& key : from.keys) list.Add(Data(Data::List{key.time, key.value, key.in, key.out}));
    return list;
}

std::string PathOf(const Managed* target) {
    if (auto* object = dynamic_cast<const Object*>(target)) return object->Path();
    if (auto* component = dynamic_cast<const Component*>(target)) return component->GetObject().Path();
    return {};
}

}  // namespace engine
