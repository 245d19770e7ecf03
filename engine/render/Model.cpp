/*
 * Keeps a mesh with its sections and bounding box, finds models by name within their tree, and
 * packs normals into vertex bytes.
 */
#include "engine/render/Model.h"

#include "engine/render/Gl.h"
#include "engine/render/ModelTree.h"

namespace engine {

Model::Model(Mesh given, std::vector<Section> parts) : mesh(std::move(given)), sections(std::move(parts)) {
    // Without sections, one without a material spans all the indices.
    if (sections.empty()) sections.push_back({0, uint32_t(mesh.indices.size()), {}});
    if (mesh.vertices.empty()) return;
    low = high = mesh.vertices[0].position;
    for (const Vertex& vertex : mesh.vertices) {
        low = glm::min(low, vertex.position);
        high = glm::max(high, vertex.position);
    }
}

Model::~Model() {
    // Names of buffers mean something only in the context that made them, so after a change of
    // context nothing is deleted.
    if (!buffers[0] || context != gl::context) return;
    glDeleteVertexArrays(1, &buffers[0]);
    glDeleteBuffers(2, &buffers[1]);
}

Ref<Model> Model::Load(std::string_view name) {
    // "cars/Pip:Doors/Left" asks for the tree "cars/Pip"; without a colon the whole name is taken.
    const size_t colon = std::min(name.find(':'), name.size());
    const Ref<ModelTree> tree = Assets::Get<ModelTree>(name.substr(0, colon));
    if (!tree) return nullptr;
    for (const ModelTree::Node& node : tree->nodes)
        if (node.model && node.model->assetName == name) return node.model;
    return nullptr;
}

uint32_t PackNormal(Vec3 normal) {
    // -1 becomes 1, 0 becomes 128 and 1 becomes 255.
    const auto byte = [](float value) { return uint32_t(std::lround(std::clamp(value, -1.f, 1.f) * 127.f + 128.f)); };
    return byte(normal.x) | byte(normal.y) << 8 | byte(normal.z) << 16 | 255u << 24;
}

}  // namespace engine
