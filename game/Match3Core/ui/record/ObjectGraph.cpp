/*
 * Converts the player's record to and from a stream of tagged binary records. Writing visits the
 * members three times, for their types, the details of those types and their values, while lists
 * and arrays leave a reference in place and are written after the root object. Reading parses the
 * records into generic Data kept by object number, then replaces references, enumerations and list
 * objects with plain values, and at last copies these by name into a new UserData. Whatever the
 * parser refuses is thrown as Damaged and ends as an empty result.
 */
#include "game/Match3Core/ui/record/ObjectGraph.h"

#include "engine/core/Log.h"

#include <functional>
#include <map>
#include <stdexcept>

namespace Match3Core {

using engine::Data;

namespace {

// The one-byte base type is part of the format here and in the next two enumerations: Put writes
// as many bytes as the type has, so a wider one would shift all that follows.
enum RecordType : uint8_t {
    Header = 0,
    ClassWithId = 1,
    SystemClass = 4,
    Class = 5,
    Text = 6,
    Array = 7,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    PrimitiveArray = 15,
};
enum MemberType : uint8_t {
    Primitive = 0,
    String = 1,
    ObjectMember = 2,
    SystemClassMember = 3,
    ClassMember = 4,
    Primitives = 7
};
enum PrimitiveType : uint8_t { Boolean = 1, Int32 = 8, Int64 = 9 };

// These two numbers are fixed, which is why Writer hands out its own from 3 on.
constexpr int rootId = 1, libraryId = 2;
constexpr std::string_view library = "Wrenchvale, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
constexpr std::string_view recordClass = "Match3Core.UserData", languageClass = "Match3Core.Language",
                           dropClass = "Match3Core.DropType";
constexpr std::string_view listOf = "System.Collections.Generic.List`1[[";
const std::string listOfTruths =
    std::string(listOf) +
    "System.Boolean, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089]]";
const std::string listOfDrops = fmt::format("{}{}, {}]]", listOf, dropClass, library);

// --- writing ---

class Writer {
public:
    // Writes the lowest byte first: an int32_t of 300 becomes 44, 1, 0, 0. Negative numbers keep
    // their two's complement, so -1 is four bytes of 255. The size comes from T, so callers name
    // the type wherever the argument's own would be wider, as with size().
    template <class T>
        requires(std::is_integral_v<T> || std::is_enum_v<T>)
    void Put(T number) {
        for (size_t i = 0; i < sizeof(T); ++i) out.push_back(char(uint64_t(number) >> (8 * i)));
    }
    void Put(std::string_view text) {
        // The length goes first, seven bits to a byte with the lowest first, and the high bit says
        // that more follow: 300 becomes 172, 2. GetText reads it back.
        size_t length = text.size();
        for (; length > 127; length >>= 7) Put<uint8_t>(length | 128);
        Put<uint8_t>(length);
        out += text;
    }
    void PutReference(int id) {
        Put(Reference);
        Put<int32_t>(id);
    }

    std::string out;
    int nextId = 3;
    std::vector<std::function<void()>> later;  // what members refer to follows after them
};

// Members that are plain numbers here, but enumerations in the file.
struct LanguageMember {
    int32_t value;
};
// A type of its own lets the overloads below tell this list from the plain int32_t array. It holds
// a reference, so the record has to outlive it.
struct DropsMember {
    const std::vector<int32_t>& values;
};

/// How each kind of member stands in the class's description, and what stands in its place.
struct MemberWriter {
    Writer& to;
    int firstList = 0;  // describes the class of the others

    void Type(LanguageMember) { to.Put(ClassMember); }
    void Type(DropsMember) { to.Put(SystemClassMember); }
    void Type(bool) { to.Put(Primitive); }
    void Type(int32_t) { to.Put(Primitive); }
    void Type(int64_t) { to.Put(Primitive); }
    void Type(const std::string&) { to.Put(String); }
    void Type(const std::vector<bool>&) { to.Put(SystemClassMember); }
    void Type(const std::vector<int32_t>&) { to.Put(Primitives); }

    void Detail(LanguageMember) {
        to.Put(languageClass);
        to.Put<int32_t>(libraryId);
    }
    void Detail(DropsMember) { to.Put(listOfDrops); }
    void Detail(bool) { to.Put(Boolean); }
    void Detail(int32_t) { to.Put(Int32); }
    void Detail(int64_t) { to.Put(Int64); }
    // The type byte says all about a text, so nothing follows, but the Detail pass visits texts
    // too and needs an overload.
    void Detail(const std::string&) {}
    void Detail(const std::vector<bool>&) { to.Put(listOfTruths); }
    void Detail(const std::vector<int32_t>&) { to.Put(Int32); }

    // An enumeration is written in place, not by reference. Its number is negative but comes from
    // the shared counter, so with nextId at 3 it gets -3 and 3 is not used again.
    void Value(LanguageMember language) { Enumeration(-to.nextId++, languageClass, language.value); }
    void Value(DropsMember drops) { Drops(drops.values); }
    void Value(bool value) { to.Put<uint8_t>(value); }
    void Value(int32_t value) { to.Put(value); }
    void Value(int64_t value) { to.Put(value); }
    void Value(const std::string& value) {
        to.Put(Text);
        to.Put<int32_t>(to.nextId++);
        to.Put(value);
    }
    void Value(const std::vector<int32_t>& value) {
        const int id = to.nextId++;
        // The number is taken now and kept by the closure, so that the reference and the array
        // written later agree. The closure also holds the vector by reference and needs the record
        // to stay unchanged until it has run.
        to.PutReference(id);
        to.later.push_back([this, id, &value] {
            to.Put(PrimitiveArray);
            to.Put<int32_t>(id);
            to.Put<int32_t>(value.size());
            to.Put(Int32);
            for (int32_t item : value) to.Put(item);
        });
    }
    void Value(const std::vector<bool>& value) {
        const int id = to.nextId++;
        to.PutReference(id);
        to.later.push_back([this, id, &value] {
            const int items = to.nextId++;
            // Only the first list of flags describes the class; later ones name that list's number
            // and reuse its description. In the record's order boosterTutorialShow carries it and
            // DayPassLevelSend points to it.
            if (!firstList) {
                firstList = id;
                ListClass(id, listOfTruths);
                // Three type bytes, for _items, _size and _version, and then one detail for each
                // in the same order.
                to.Put(Primitives);
                to.Put(Primitive);
                to.Put(Primitive);
                to.Put(Boolean);
                to.Put(Int32);
                to.Put(Int32);
            } else {
                to.Put(ClassWithId);
                to.Put<int32_t>(id);
                to.Put<int32_t>(firstList);
            }
            ListItems(items, value.size());
            to.Put(PrimitiveArray);
            to.Put<int32_t>(items);
            to.Put<int32_t>(value.size());
            to.Put(Boolean);
            for (bool item : value) to.Put<uint8_t>(item);
        });
    }

    // An enumeration stands as an object that holds its number.
    void Enumeration(int id, std::string_view type, int32_t value) {
        to.Put(Class);
        to.Put<int32_t>(id);
        to.Put(type);
        to.Put<int32_t>(1);
        // Resolve knows an enumeration by this member name.
        to.Put("value__");
        to.Put(Primitive);
        to.Put(Int32);
        to.Put<int32_t>(libraryId);
        to.Put(value);
    }
    void Drops(const std::vector<int32_t>& value) {
        const int id = to.nextId++;
        to.PutReference(id);
        to.later.push_back([this, id, &value] {
            const int items = to.nextId++;
            // The class is written in full without a look at firstList, since DailyBonuseArray is
            // the only member that comes here.
            ListClass(id, listOfDrops);
            to.Put(ClassMember);
            to.Put(Primitive);
            to.Put(Primitive);
            to.Put(fmt::format("{}[]", dropClass));
            to.Put<int32_t>(libraryId);
            to.Put(Int32);
            to.Put(Int32);
            ListItems(items, value.size());
            to.Put(Array);
            to.Put<int32_t>(items);
            to.Put<uint8_t>(0);  // of one dimension
            to.Put<int32_t>(1);
            to.Put<int32_t>(value.size());
            to.Put(ClassMember);
            to.Put(dropClass);
            to.Put<int32_t>(libraryId);
            // Each item repeats its whole class description under a fresh number. Reader refuses a
            // second description under a number it has seen, so these must not be shared.
            for (int32_t item : value) Enumeration(-to.nextId++, dropClass, item);
        });
    }

    void ListClass(int id, std::string_view name) {
        to.Put(SystemClass);
        to.Put<int32_t>(id);
        to.Put(name);
        to.Put<int32_t>(3);
        for (const char* member : {"_items", "_size", "_version"}) to.Put(member);
    }
    void ListItems(int items, size_t count) {
        to.PutReference(items);
        to.Put<int32_t>(count);
        // The second count fills _version, which Resolve does not look at.
        to.Put<int32_t>(count);
    }
};

/// Visits the members in the file's order, each as the type that it has there.
template <class Visit> void EachMember(const UserData& record, Visit visit) {
    // Both special cases read from the record and not from member, because this body is compiled
    // for each member's type, and a text could not be made into a LanguageMember.
    const auto one = [&]<class T>(std::string_view name, const T& member) {
        if (name == "language") return visit(LanguageMember{record.language});
        if (name == "DailyBonuseArray") return visit(DropsMember{record.DailyBonuseArray});
        visit(member);
    };
#define VISIT_MEMBER(Class, name) one(#name, record.name);
    ENGINE_EACH(VISIT_MEMBER, UserData, USER_DATA_MEMBERS)
#undef VISIT_MEMBER
}

}  // namespace

std::string ObjectGraph::Write(const UserData& record) {
    Writer to;
    MemberWriter members{to};
    to.Put(Header);
    // The root's number, the header's own number and the two parts of the version. Root checks the
    // first and skips the rest.
    for (int32_t number : {rootId, -1, 1, 0}) to.Put(number);
    to.Put(Library);
    to.Put<int32_t>(libraryId);
    to.Put(library);

    to.Put(Class);
    to.Put<int32_t>(rootId);
    to.Put(recordClass);
    to.Put<int32_t>(UserData::Fields().fields.size());
    // Names, types, details and values stand in four separate runs and are matched by position
    // alone, so all of them must keep the order of USER_DATA_MEMBERS.
    for (const engine::Field& field : UserData::Fields().fields) to.Put(field.name);
    EachMember(record, [&](const auto& member) { members.Type(member); });
    EachMember(record, [&](const auto& member) { members.Detail(member); });
    to.Put<int32_t>(libraryId);
    EachMember(record, [&](const auto& member) { members.Value(member); });
    // Runs in the order in which the references were given out. Only now is the root object
    // complete, so nothing lands between its values.
    for (size_t i = 0; i < to.later.size(); ++i) to.later[i]();
    to.Put(End);
    return std::move(to.out);
}

// --- reading ---

namespace {

struct Damaged : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) {}

    // Reads up to the end record before it resolves anything, since the lists come after the root
    // object that refers to them. Bytes behind the end record are not looked at.
    Data Root() {
        if (Get<uint8_t>() != Header || Get<int32_t>() != rootId) throw Damaged("no header");
        for (int field = 0; field < 3; ++field) Get<int32_t>();  // the header's own id, and the version
        while (!ended_) Record();
        const auto root = objects_.find(rootId);
        if (root == objects_.end()) throw Damaged("no record in it");
        Data record = Data::EmptyMap();
        for (const auto& [name, value] : root->second.AsMap()) record.Set(name, Resolve(value));
        return record;
    }

private:
    struct Member {
        std::string name;
        uint8_t type = 0, primitive = 0;
    };
    // A class as its first object described it, kept under that object's number for ClassWithId to
    // find.
    struct Shape {
        std::string name;
        std::vector<Member> members;
    };
    // These bounds keep a damaged count or length from asking for huge amounts of memory, and
    // nested records from using up the stack.
    static constexpr int mostItems = 4096, longestText = 1 << 16, mostMembers = 256, deepest = 8,
                         mostResolved = 1 << 20;

    template <class T> T Get() {
        // at_ never passes the end, so the subtraction cannot wrap around.
        if (bytes_.size() - at_ < sizeof(T)) throw Damaged("it ends too early");
        uint64_t number = 0;
        for (size_t i = 0; i < sizeof(T); ++i) number |= uint64_t(uint8_t(bytes_[at_++])) << (8 * i);
        return T(number);
    }
    int Count(int most) {
        const int32_t count = Get<int32_t>();
        if (count < 0 || count > most) throw Damaged("too large");
        return count;
    }
    std::string GetText() {
        uint32_t length = 0;
        for (int shift = 0;; shift += 7) {
            const uint8_t part = Get<uint8_t>();
            length |= uint32_t(part & 127) << shift;
            if (part < 128) break;
            // Five bytes are the most that 32 bits need. A fifth one, at shift 28, that announces
            // another is refused, so the shift never reaches 35.
            if (shift > 21) throw Damaged("too large");
        }
        if (length > longestText || length > bytes_.size() - at_) throw Damaged("a text is too long");
        at_ += length;
        return std::string(bytes_.substr(at_ - length, length));
    }
    Data GetPrimitive(uint8_t type) {
        switch (type) {
            case Boolean: return Get<uint8_t>() != 0;
            case Int32: return Get<int32_t>();
            case Int64: return Get<int64_t>();
            default: throw Damaged("a number of another kind");
        }
    }

    static bool IsKnown(const std::string& name) {
        // Lists are known by the start of their name and enumerations by its end, so the library
        // and version named inside a list's type do not matter.
        return name == recordClass || name.starts_with(listOf) || name.ends_with("Language") ||
               name.ends_with("DropType");
    }
    Data GetClass(bool ofLibrary) {
        const int32_t id = Get<int32_t>();
        Shape shape{GetText(), std::vector<Member>(Count(mostMembers))};
        // The root number and the record's class must come together: neither another class as the
        // root nor a second record passes.
        if (!IsKnown(shape.name) || (id == rootId) != (shape.name == recordClass))
            throw Damaged("an object of another class");
        for (Member& member : shape.members) member.name = GetText();
        for (Member& member : shape.members) member.type = Get<uint8_t>();
        for (Member& member : shape.members) {
            // Each detail has to be read to stay in step with the stream, but only the primitive
            // kind is needed later. The other types carry none.
            if (member.type == Primitive || member.type == Primitives)
                member.primitive = Get<uint8_t>();
            else if (member.type == SystemClassMember || member.type == ClassMember)
                GetText();
            if (member.type == ClassMember) Get<int32_t>();
        }
        if (ofLibrary) Get<int32_t>();
        // Kept before the members are read, because they may bring classes of their own. A
        // std::map leaves its elements in place when it grows, so the shape stays valid meanwhile.
        const auto [kept, isNew] = shapes_.try_emplace(id, std::move(shape));
        if (!isNew) throw Damaged("two classes of one number");  // the first may still be being read
        return GetMembers(id, kept->second);
    }
    Data GetMembers(int32_t id, const Shape& shape) {
        Data object = Data::EmptyMap();
        // Plain numbers stand bare in the stream; whatever else a member holds is a record with
        // its own tag.
        for (const Member& member : shape.members)
            object.Set(member.name, member.type == Primitive ? GetPrimitive(member.primitive) : Record());
        return objects_[id] = std::move(object);
    }
    Data GetItems(int32_t id, int count, const std::function<Data()>& next) {
        Data::List list;
        for (int i = 0; i < count; ++i) list.push_back(next());
        return objects_[id] = Data(std::move(list));
    }

    /// Answers the object of the next record; for a reference to one that may still come, a list of its number alone.
    Data Record() {
        // Counts the calls of Record inside one another and goes down again on each way out. A
        // file from Write reaches 3: the library record reads on into the root, and the root into
        // its language.
        struct Depth {
            int& depth;
            explicit Depth(int& depth) : depth(++depth) {
                if (depth > deepest) throw Damaged("too deep");
            }
            ~Depth() { --depth; }
        } depth(depth_);
        switch (Get<uint8_t>()) {
            // Nothing in it is used. Reading on gives the caller the object it waits for.
            case Library:
                Get<int32_t>();
                GetText();
                return Record();
            case SystemClass: return GetClass(false);
            case Class: return GetClass(true);
            case ClassWithId: {
                const int32_t id = Get<int32_t>();
                const auto shape = shapes_.find(Get<int32_t>());
                if (shape == shapes_.end()) throw Damaged("an object of no class");
                return GetMembers(id, shape->second);
            }
            case Text: {
                const int32_t id = Get<int32_t>();
                return objects_[id] = GetText();
            }
            // Resolve follows this once all objects are there.
            case Reference: return Data(Data::Map{{"reference", Get<int32_t>()}});
            case Null: return {};
            case PrimitiveArray: {
                const int32_t id = Get<int32_t>();
                const int count = Count(mostItems);
                const uint8_t kind = Get<uint8_t>();
                return GetItems(id, count, [&] { return GetPrimitive(kind); });
            }
            case Array: {
                const int32_t id = Get<int32_t>();
                if (Get<uint8_t>() != 0 || Get<int32_t>() != 1) throw Damaged("an array of another shape");
                const int count = Count(mostItems);
                if (Get<uint8_t>() != ClassMember) throw Damaged("an array of another kind");
                GetText();
                Get<int32_t>();
                return GetItems(id, count, [&] { return Record(); });
            }
            case End: ended_ = true; return {};
            default: throw Damaged("a record of another kind");
        }
    }

    /// Numbers, texts and lists, whatever stood for them.
    Data Resolve(const Data& value, int depth = 0) {
        // Long texts and lists weigh by their size: the sixteenth reference to a text of 65536
        // bytes passes the limit of 1048576.
        resolved_ += 1 + value.AsList().size() + value.AsText().size();
        if (resolved_ > mostResolved) throw Damaged("too many references");  // few bytes can name one thing many times
        // Plain values are done. An object nested too deeply becomes empty, which also ends a
        // circle of references.
        if (!value.IsMap() || depth > deepest) return value.IsMap() ? Data() : value;
        if (const Data* id = value.Find("reference")) {
            const auto found = objects_.find(int32_t(id->AsInt()));
            if (found == objects_.end()) throw Damaged("a reference to nothing");
            return Resolve(found->second, depth + 1);
        }
        if (const Data* number = value.Find("value__")) return *number;
        // What is left is taken for a list object. Its array may have spare places at the end, so
        // only the first _size items count: four items with a _size of 3 give three.
        Data::List list;
        const Data items = Resolve(value["_items"], depth + 1);
        for (const Data& item : items.AsList())
            if (int64_t(list.size()) < value["_size"].AsInt()) list.push_back(Resolve(item, depth + 1));
        return list;
    }

    std::string_view bytes_;
    size_t at_ = 0;
    int depth_ = 0;
    size_t resolved_ = 0;
    bool ended_ = false;
    std::map<int32_t, Shape> shapes_;
    std::map<int32_t, Data> objects_;
};

}  // namespace

std::optional<UserData> ObjectGraph::Read(std::string_view bytes) {
    try {
        Data members = Reader(bytes).Root();
        UserData record;
        // A new record, written out, serves as the list of names and kinds. Missing flags and
        // numbers become zero even where UserData starts with something else: a missing level is
        // 0, not 1.
        for (const Data anew = engine::WriteRecord(record); const auto& [name, value] : anew.AsMap()) {
            if (members.Find(name)) continue;  // else an older build wrote it
            if (value.IsBool()) members.Set(name, false);
            if (value.IsNumber()) members.Set(name, 0);
        }
        for (const auto& [name, value] : members.AsMap()) {  // a list or text that is missing keeps its first value
            engine::Reading reading{.where = "the player's record"};
            const engine::FieldList::Found member = UserData::Fields().Find(name, &record);
            // Names that UserData does not have are passed over, and empty values leave the member
            // as it is.
            if (!value.IsNull() && member) member.field->read(member.of, value, reading);
            // One value of the wrong kind drops the whole record, so that no half-read one gets
            // out.
            if (reading.problems) return {};
        }
        return record;
    } catch (const Damaged& damage) {
        engine::Log::Warning("The player's record cannot be read: {}.", damage.what());
        return {};
    }
}

}  // namespace Match3Core
