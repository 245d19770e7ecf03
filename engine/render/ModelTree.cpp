/*
 * Reads a binary glTF file into a flat list of nodes and builds objects from that list. GlbFile
 * splits the bytes into JSON and raw numbers and checks each reach into them; ReadModel turns one
 * mesh of the file into a Model; Parse walks the scene from its roots and puts every node behind
 * its parent. Errors in the file travel as exceptions up to Parse, which reports them and returns
 * none. Positions, normals and rotations are mirrored on the way in, so all three must change
 * together.
 */
#include "engine/render/ModelTree.h"

#include <glm/gtc/type_ptr.hpp>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"

namespace engine {
namespace {

/// The two parts of a .glb file: a description in JSON, and the numbers that it speaks of.
class GlbFile {
public:
    // Walks the chunks that follow the 12 bytes of header; chunks of other kinds are skipped. The
    // numbers are not copied, so `bytes` must outlive this object.
    GlbFile(std::string_view bytes) {
        // Number gives 0 where bytes are lacking, so a file that is too short fails here as well.
        if (Number(bytes, 0) != 0x46546c67 || Number(bytes, 4) != 2) throw std::runtime_error("this is no .glb file");
        for (size_t at = 12; at + 8 <= bytes.size();) {
            const size_t length = Number(bytes, at);
            const uint32_t kind = Number(bytes, at + 4);
            if (at + 8 + length > bytes.size()) throw std::runtime_error("the file ends too early");
            const std::string_view chunk = bytes.substr(at + 8, length);
            if (kind == 0x4e4f534a) {
                std::string error;
                json = Data::Parse(chunk, &error);
                if (!error.empty()) throw std::runtime_error(error);
            } else if (kind == 0x004e4942) {
                numbers = chunk;
            }
            at += 8 + length;
        }
    }

    const Data& operator[](std::string_view list) const { return json[list]; }

    /// An entry of one of the lists that everything is named by.
    const Data& At(std::string_view list, const Data& index) const {
        const Data::List& all = json[list].AsList();
        // A negative index becomes a huge size_t, so the one comparison below refuses it too.
        const size_t i = size_t(index.AsInt(-1));
        if (i >= all.size()) throw std::runtime_error("there is no " + index.ToJson() + " in " + std::string(list));
        return all[i];
    }

    /// Calls `take(i, values)` for each item of an accessor; values that it lacks are 0.
    template <class F> void Read(const Data& index, F&& take) const {
        const Data &accessor = At("accessors", index), &view = At("bufferViews", accessor["bufferView"]);
        const std::string& type = accessor["type"].AsText();
        // "VEC3" gives 3 from its last letter. The clamp keeps the width within the four values
        // that Read hands on.
        const size_t width = type == "SCALAR" ? 1 : type.size() == 4 ? size_t(std::clamp(type[3] - '0', 1, 4)) : 4;
        const int64_t kind = accessor["componentType"].AsInt();
        const size_t bytes = kind <= 5121 ? 1 : kind <= 5123 ? 2 : 4, count = size_t(accessor["count"].AsInt());
        // Without a stride the items lie close together: three floats make 12 bytes from one to
        // the next.
        const size_t stride = size_t(view["byteStride"].AsInt(int64_t(width * bytes)));
        const size_t from = size_t(view["byteOffset"].AsInt() + accessor["byteOffset"].AsInt());
        // Negative numbers from the JSON have become huge by now, and the separate tests catch
        // them before they enter the sum. The last item needs just its own width: 3 items of 12
        // bytes, 12 apart, need 2 * 12 + 12 = 36 bytes.
        if (count && (count > numbers.size() || from > numbers.size() || stride > numbers.size() ||
                      from + (count - 1) * stride + width * bytes > numbers.size()))
            throw std::runtime_error("an accessor reaches beyond the file");
        const bool normalized = accessor["normalized"].AsBool();
        const auto convert = [&]<class T>(T, const char* at) {
            T value;
            // Copied rather than read through a cast pointer, since an offset in the file need not
            // suit the alignment of T.
            std::memcpy(&value, at, sizeof value);
            // Whole numbers are spread over 0 to 1 or -1 to 1: an unsigned byte of 255 gives 1. A
            // signed -128 would give slightly less than -1, hence the max.
            return normalized ? std::max(double(value) / double(std::numeric_limits<T>::max()), -1.0) : double(value);
        };
        for (size_t i = 0; i < count; ++i) {
            glm::dvec4 values(0);
            for (size_t n = 0; n < width; ++n) {
                const char* at = numbers.data() + from + i * stride + n * bytes;
                values[int(n)] = kind == 5120   ? convert(int8_t(), at)
                                 : kind == 5121 ? convert(uint8_t(), at)
                                 : kind == 5122 ? convert(int16_t(), at)
                                 : kind == 5123 ? convert(uint16_t(), at)
                                 : kind == 5125 ? convert(uint32_t(), at)
                                                : convert(float(), at);
            }
            take(i, values);
        }
    }

private:
    // Gives 0 instead of reading past the end.
    static uint32_t Number(std::string_view bytes, size_t at) {
        uint32_t number = 0;
        if (at + 4 <= bytes.size()) std::memcpy(&number, bytes.data() + at, 4);
        return number;
    }
    Data json;
    // A view into the bytes given to the constructor.
    std::string_view numbers;
};

// The file's x runs to the left of what looks along its z; ours to the right.
Vec3 Mirror(glm::dvec4 v) { return {-v.x, v.y, v.z}; }

// Gathers all primitives of a mesh into one vertex and one index list, with a section for each
// primitive. A bad reference or index throws.
Ref<Model> ReadModel(const GlbFile& file, const Data& mesh) {
    Mesh all;
    std::vector<Model::Section> sections;
    std::map<int64_t, size_t> corners;  // sections may share their corners
    for (const Data& primitive : mesh["primitives"].AsList()) {
        const Data& attributes = primitive["attributes"];
        // The accessor of the positions identifies a set of corners. If it was met before, emplace
        // changes nothing and `known` tells where its vertices begin; if not, they will begin at
        // the present end of the list.
        const auto [known, isNew] = corners.emplace(attributes["POSITION"].AsInt(-1), all.vertices.size());
        const size_t first = known->second, firstIndex = all.indices.size();
        // Fills one attribute into vertices that exist already. Shared corners were filled by the
        // first primitive that used them, and an absent attribute leaves the defaults of Vertex.
        const auto each = [&](const char* attribute, auto&& take) {
            if (isNew && attributes.Find(attribute))
                file.Read(attributes[attribute], [&](size_t i, const glm::dvec4& v) {
                    // An attribute may have more items than there are positions; the surplus is
                    // ignored.
                    if (first + i < all.vertices.size()) take(all.vertices[first + i], v);
                });
        };
        // Positions must come first, because they create the vertices that the other attributes
        // write to.
        if (isNew)
            file.Read(attributes["POSITION"], [&](size_t, const glm::dvec4& v) { all.Add({.position = Mirror(v)}); });
        each("NORMAL", [](Vertex& vertex, glm::dvec4 v) { vertex.extra = PackNormal(Mirror(v)); });
        each("TEXCOORD_0", [](Vertex& vertex, glm::dvec4 v) { vertex.uv = {float(v.x), float(v.y)}; });
        each("COLOR_0", [](Vertex& vertex, glm::dvec4 v) {
            vertex.color = Pack({float(v.x), float(v.y), float(v.z), float(v.w)});
        });
        file.Read(primitive["indices"], [&](size_t, const glm::dvec4& v) {
            // The file counts corners from the start of the primitive's own, so they are shifted
            // to their place in the common list: corner 2 of a set that begins at 24 becomes 26.
            const uint32_t index = uint32_t(first) + uint32_t(v.x);
            if (index >= all.vertices.size()) throw std::runtime_error("a triangle has a corner that is not there");
            all.indices.push_back(index);
        });
        // Drops an unfinished last triangle, 8 indices becoming 6, so that the next section starts
        // with a whole one.
        all.indices.resize(all.indices.size() - (all.indices.size() - firstIndex) % 3);
        Model::Section section{uint32_t(firstIndex), uint32_t(all.indices.size() - firstIndex), {}};
        // Only the name is taken from the file's material; the asset of that name supplies the
        // rest.
        if (primitive.Find("material"))
            section.material = Assets::Get<Material>(file.At("materials", primitive["material"])["name"].AsText());
        sections.push_back(section);
    }
    return Make<Model>(std::move(all), std::move(sections));
}

}  // namespace

Ref<ModelTree> ModelTree::Load(std::string_view name) {
    const auto bytes = Assets::ReadFile("models/" + std::string(name) + ".glb");
    return bytes ? Parse(*bytes, name) : nullptr;
}

// The try spans the whole body, so whatever GlbFile, ReadModel or the walk throws ends in the
// handler, and a half-read tree is never returned.
Ref<ModelTree> ModelTree::Parse(std::string_view bytes, std::string_view name) try {
    const GlbFile file(bytes);
    const Ref<ModelTree> tree = Make<ModelTree>();
    // Adds a node and then all below it. A lambda cannot name itself, so it is handed to itself as
    // the first argument.
    const auto add = [&](const auto& add, const Data& index, int parent, const std::string& path) -> void {
        const Data& node = file.At("nodes", index);
        // A proper tree holds no more nodes than the file lists, so growing beyond that number
        // means a loop, which would otherwise recurse without end.
        if (tree->nodes.size() > file["nodes"].AsList().size()) throw std::runtime_error("a node is below itself");
        Node made{.name = node["name"].AsText(), .parent = parent};
        // Components that the file gives replace the defaults, and the others stay.
        const auto list = [&](const char* key, glm::dvec4 values) {
            const Data::List& given = node[key].AsList();
            for (size_t i = 0; i < std::min<size_t>(given.size(), 4); ++i) values[int(i)] = given[i].AsNumber();
            return values;
        };
        made.position = Mirror(list("translation", {0, 0, 0, 0}));
        made.scale = Vec3(list("scale", {1, 1, 1, 0}));
        const glm::dvec4 turn = list("rotation", {0, 0, 0, 1});
        // Mirroring x keeps a turn about x and reverses those about y and z. The file lists x, y,
        // z, w, while Quat takes w first.
        made.rotation = Quat(float(turn.w), float(turn.x), float(-turn.y), float(-turn.z));
        const std::string own = path + made.name;
        if (node.Find("mesh")) {
            // Read anew for each node, so two nodes with the same mesh get separate models, each
            // with its own name.
            made.model = ReadModel(file, file.At("meshes", node["mesh"]));
            // Model::Load compares against exactly this text, so both must keep the same form.
            made.model->assetName = fmt::format("{}:{}", name, own);
        }
        // The number is taken and the node stored before its children are visited, which is what
        // puts parents first.
        const int number = int(tree->nodes.size());
        tree->nodes.push_back(std::move(made));
        for (const Data& child : node["children"].AsList()) add(add, child, number, own + "/");
    };
    for (const Data& root : file.At("scenes", file["scene"].AsInt())["nodes"].AsList()) add(add, root, -1, "");
    return tree;
} catch (const std::exception& problem) {
    Log::Error("models/{}.glb: {}", name, problem.what());
    return nullptr;
}

// One pass is enough because parents come first: made[node.parent] exists by the time a child asks
// for it.
void ModelTree::Build(Object& parent) const {
    std::vector<Ref<Object>> made;
    for (const Node& node : nodes) {
        const Ref<Object> object = NewObject(node.name, node.parent < 0 ? &parent : made[size_t(node.parent)].Get());
        object->layer = parent.layer;
        object->SetLocalPosition(node.position);
        object->SetLocalRotation(node.rotation);
        object->SetLocalScale(node.scale);
        if (node.model) object->Add<MeshRenderer>()->model = node.model;
        made.push_back(object);
    }
}

}  // namespace engine
