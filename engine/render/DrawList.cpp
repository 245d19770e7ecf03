/*
 * Collects a frame's geometry in shared vertex and index buffers, with commands that name
 * stretches of them. Triangles are written first, then cut to their clip regions, and then joined
 * to the last command or given a new one. Models and blurs get commands without triangles, and
 * mask shapes use the buffers but are listed apart. Clip and mask ids are places in this frame's
 * lists plus one, so they end with Clear. Sorted and Views put things in drawing order once all
 * has been added.
 */
#include "engine/render/DrawList.h"

namespace engine {
namespace {

/// Layer, order, the material's queue and sequence in one number, so that sorting compares but once.
uint64_t Place(Sorting sorting, const Material* material, size_t sequence) {
    // From the top: 12 bits of layer, 24 of order, 8 of queue and 20 of sequence, which holds for
    // up to 1048576 commands. The default queue 2000 becomes 125; queues within the same 16 count
    // as equal and fall back to the sequence.
    const uint64_t queue = uint64_t(std::clamp(material ? material->queue : 2000, 0, 4095)) / 16;
    // The shift makes negative layers sort first as unsigned numbers: -1 becomes 2047, 0 becomes
    // 2048.
    const uint64_t layer = uint64_t(std::clamp(sorting.layer.id, -2048, 2047) + 2048);
    const uint64_t order = uint64_t(std::clamp(sorting.order, -(1 << 23), (1 << 23) - 1) + (1 << 23));
    return layer << 52 | order << 28 | queue << 20 | sequence;
}

/// The product of two packed colours.
uint32_t Multiply(uint32_t a, uint32_t b) {
    if (b == 0xffffffff) return a;
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        // Divides by 255 with rounding but without a division: 128 * 128 + 128 = 16512, and (16512
        // + 64) >> 8 = 64.
        const uint32_t product = (a >> shift & 255) * (b >> shift & 255) + 128;
        result |= ((product + (product >> 8)) >> 8) << shift;
    }
    return result;
}

uint32_t Tint(const DrawStyle& style) {
    const uint32_t packed = Pack(style.tint);
    // Additive drawing lives in the vertex colours alone, as a highest byte of 0 that Multiply
    // keeps at 0. A command has no field for it, so additive and covering things can share one.
    return style.additive ? packed & 0x00ffffff : packed;
}

// Takes the last row of the matrix as 0, 0, 0, 1: there is no division by w, so projections do not
// belong here.
Vec3 Apply(const Mat4& m, Vec3 p) { return Vec3(m[0]) * p.x + Vec3(m[1]) * p.y + Vec3(m[2]) * p.z + Vec3(m[3]); }

}  // namespace

bool DrawList::Command::SameState(const Command& other) const {
    // Values and materials are compared by address, not by content. Models and blurs never match,
    // because their `first` and `count` do not describe a stretch of indices.
    return texture == other.texture && material == other.material && values == other.values && mask == other.mask &&
           outsideMask == other.outsideMask && !model && !other.model && blur == 0 && other.blur == 0;
}

void DrawList::Clear() {
    // Clearing keeps the vectors' memory for the next frame. The light, the scene values and
    // sceneMask are not touched.
    vertices.clear();
    indices.clear();
    commands.clear();
    models.clear();
    regions.clear();
    maskParents.clear();
    shapes.clear();
    views.clear();
}

DrawList::Command DrawList::Describe(const DrawStyle& style) const {
    // The number of commands so far is the sequence, so the description must be made just before
    // its command is appended.
    return {.place = Place(style.sorting, style.material, commands.size()),
            .texture = style.texture,
            .material = style.material,
            .values = style.values,
            .mask = style.mask,
            .layer = uint8_t(style.layer & 31),
            .overlay = style.overlay,
            .outsideMask = style.outsideMask};
}

/// Makes what was written since the two marks part of the last command, or a command of its own.
void DrawList::Append(Command command, size_t firstVertex, size_t firstIndex, ClipId clip) {
    // Ids are one more than the place in `regions`. Each parent cuts what its child has left over,
    // until one leaves nothing.
    for (; clip; clip = regions[clip - 1].parent)
        if (!Cut(regions[clip - 1], firstVertex, firstIndex)) break;
    if (indices.size() == firstIndex) {
        vertices.resize(firstVertex);
        return;
    }
    // By index: vertices that were cut off still stand there.
    command.min = command.max = vertices[indices[firstIndex]].position;
    for (size_t i = firstIndex + 1; i < indices.size(); ++i) {
        const Vec3 position = vertices[indices[i]].position;
        command.min = glm::min(command.min, position);
        command.max = glm::max(command.max, position);
    }
    command.first = uint32_t(firstIndex);
    command.count = uint32_t(indices.size() - firstIndex);
    if (!commands.empty()) {
        Command& last = commands.back();
        // Joins only stretches that touch: the indices of a mask shape in between keep two
        // commands apart. The shift drops queue and sequence from the comparison; an equal
        // material already means an equal queue.
        if (last.first + last.count == firstIndex && last.place >> 28 == command.place >> 28 &&
            last.layer == command.layer && last.overlay == command.overlay && last.SameState(command)) {
            last.count += command.count;
            last.min = glm::min(last.min, command.min);
            last.max = glm::max(last.max, command.max);
            return;
        }
    }
    commands.push_back(command);
}

void DrawList::Add(const Mesh& mesh, const Mat4& transform, const DrawStyle& style) {
    if (mesh.Empty() || style.tint.a <= 0) return;
    const size_t firstVertex = vertices.size(), firstIndex = indices.size();
    const uint32_t tint = Tint(style);
    vertices.resize(firstVertex + mesh.vertices.size());
    // Taken after the resize, which may move the buffer.
    Vertex* out = &vertices[firstVertex];
    for (const Vertex& vertex : mesh.vertices)
        *out++ = {Apply(transform, vertex.position), vertex.uv, Multiply(vertex.color, tint), vertex.extra};
    indices.resize(firstIndex + mesh.indices.size());
    uint32_t* index = &indices[firstIndex];
    // The mesh counts its vertices from 0, the shared buffer from firstVertex.
    for (const uint32_t i : mesh.indices) *index++ = uint32_t(firstVertex) + i;
    Append(Describe(style), firstVertex, firstIndex, style.clip);
}

void DrawList::Add(const Sprite& sprite, Rect rect, const Mat4& transform, const DrawStyle& style) {
    if (style.tint.a <= 0) return;
    const uint32_t first = uint32_t(vertices.size());
    const uint32_t tint = Tint(style);
    // One corner and the two sides give all four corners, without three more full transforms.
    const Vec3 corner = Apply(transform, {rect.position, 0}), right = Vec3(transform[0]) * rect.size.x,
               up = Vec3(transform[1]) * rect.size.y;
    const size_t firstIndex = indices.size();
    vertices.insert(vertices.end(), {{corner, sprite.uvMin, tint},
                                     {corner + right, {sprite.uvMax.x, sprite.uvMin.y}, tint},
                                     {corner + right + up, sprite.uvMax, tint},
                                     {corner + up, {sprite.uvMin.x, sprite.uvMax.y}, tint}});
    indices.insert(indices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
    Command command = Describe(style);
    // Replaces the style's texture before Append compares states, so sprites from one texture can
    // be joined.
    command.texture = sprite.texture.get();
    Append(command, first, firstIndex, style.clip);
}

void DrawList::Add(TextBlock& text, const Mat4& transform, const DrawStyle& style) {
    DrawStyle own = style;
    const Mesh& mesh = text.Geometry();
    own.texture = text.Letters();
    // Goes on as a plain mesh, so text is clipped and joined by the same rules.
    Add(mesh, transform, own);
}

void DrawList::Add(const Model& model, size_t section, const Mat4& transform, const DrawStyle& style) {
    if (style.tint.a <= 0) return;
    Command command = Describe(style);
    command.model = &model;
    // For a model these two are no index range: `first` is the entry in `models` that ModelOf
    // reads, `count` the section.
    command.first = uint32_t(models.size());
    command.count = uint32_t(section);
    models.push_back({transform, style.tint});
    commands.push_back(command);
}

void DrawList::AddBlur(float radius, const DrawStyle& style) {
    if (radius <= 0) return;
    Command command = Describe(style);
    command.blur = radius;
    // Pushed without Append, as there is nothing to cut. Its sequence puts it above equals added
    // before it and below those added later.
    commands.push_back(command);
}

void DrawList::Add(const View& view) { views.push_back(view); }

ClipId DrawList::Clip(Rect rect, const Mat4& transform, ClipId parent) {
    const Vec2 low = rect.Min(), high = rect.Max();
    const std::array<Vec3, 4> corners{Apply(transform, {low, 0}), Apply(transform, {high.x, low.y, 0}),
                                      Apply(transform, {high, 0}), Apply(transform, {low.x, high.y, 0})};
    // From the sides, not from the transform's depth axis: that one may have no length.
    const Vec3 normal = glm::cross(corners[1] - corners[0], corners[3] - corners[0]);
    Region region{.parent = parent};
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 inward = glm::cross(normal, corners[(i + 1) % 4] - corners[i]);
        // Dividing by the length makes a plane's result a true distance, at least 0 on the inner
        // side.
        const float length = glm::length(inward);
        // A rectangle without an area shows nothing.
        region.planes[i] = length > 0 ? Vec4(inward, -glm::dot(inward, corners[i])) / length : Vec4(0, 0, 0, -1);
    }
    regions.push_back(region);
    return ClipId(regions.size());
}

/// Cuts the triangles written since the two marks to a region. False when nothing is left.
bool DrawList::Cut(const Region& region, size_t firstVertex, size_t firstIndex) {
    for (const Vec4& plane : region.planes) {
        const auto distance = [&](const Vertex& vertex) { return glm::dot(Vec3(plane), vertex.position) + plane.w; };
        size_t outside = 0;
        // Counts the vertices that earlier planes cut off too, so this is only a shortcut; the
        // check for empty `kept` catches the rest.
        for (size_t i = firstVertex; i < vertices.size(); ++i) outside += distance(vertices[i]) < 0;
        if (outside == 0) continue;
        if (outside == vertices.size() - firstVertex) {
            indices.resize(firstIndex);
            return false;
        }

        const auto between = [&](uint32_t a, uint32_t b) {
            // Copies, not references: the push_back below may move the buffer.
            const Vertex from = vertices[a], to = vertices[b];
            // One end is inside and the other is not, so the divisor is never 0. Distances of 3
            // and -1 give t = 3 / 4.
            const float start = distance(from), t = start / (start - distance(to));
            uint32_t color = 0;
            // Each byte is blended alone; blending the packed number would carry from one channel
            // into the next. `extra` is not blended but taken from the first end.
            for (int shift = 0; shift < 32; shift += 8)
                color |=
                    uint32_t(std::lround(glm::mix(float(from.color >> shift & 255), float(to.color >> shift & 255), t)))
                    << shift;
            vertices.push_back(
                {glm::mix(from.position, to.position, t), glm::mix(from.uv, to.uv, t), color, from.extra});
            return uint32_t(vertices.size() - 1);
        };
        kept.clear();
        for (size_t i = firstIndex; i + 2 < indices.size(); i += 3) {
            std::array<uint32_t, 4> corners;
            size_t count = 0;
            // Walks the three sides, keeping inner corners and adding a point where a side crosses
            // the plane. A triangle leaves 0, 3 or 4 corners, in their old turning direction.
            for (size_t n = 0; n < 3; ++n) {
                const uint32_t a = indices[i + n], b = indices[i + (n + 1) % 3];
                const bool insideA = distance(vertices[a]) >= 0, insideB = distance(vertices[b]) >= 0;
                if (insideA) corners[count++] = a;
                if (insideA != insideB) corners[count++] = between(a, b);
            }
            // A fan from the first corner: four corners make 0, 1, 2 and 0, 2, 3.
            for (size_t n = 1; n + 1 < count; ++n) kept.insert(kept.end(), {corners[0], corners[n], corners[n + 1]});
        }
        indices.resize(firstIndex);
        // The next plane works on these triangles, so the result lies within all four.
        indices.insert(indices.end(), kept.begin(), kept.end());
        if (kept.empty()) return false;
    }
    return true;
}

MaskId DrawList::Mask(MaskId parent) {
    maskParents.push_back(parent);
    return MaskId(maskParents.size());
}

void DrawList::AddShape(MaskId mask, const Mesh& mesh, const Mat4& transform, const Texture* texture) {
    if (mesh.Empty()) return;
    const uint32_t firstVertex = uint32_t(vertices.size()), firstIndex = uint32_t(indices.size());
    for (const Vertex& vertex : mesh.vertices)
        vertices.push_back({Apply(transform, vertex.position), vertex.uv, vertex.color, vertex.extra});
    for (const uint32_t i : mesh.indices) indices.push_back(firstVertex + i);
    // No command is made, so the shape is not drawn as part of the picture; it is found only
    // through Shapes.
    shapes.push_back({mask, {.texture = texture, .first = firstIndex, .count = uint32_t(mesh.indices.size())}});
}

std::span<const uint32_t> DrawList::Sorted() {
    order.resize(commands.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = uint32_t(i);
    const auto place = [&](uint32_t i) { return commands[i].place; };
    // The sequence makes every place different, so the sort need not be stable. Things added in
    // drawing order already skip it.
    if (!std::ranges::is_sorted(order, {}, place)) std::ranges::sort(order, {}, place);
    return order;
}

// False sorts before true, so views with a target come first, then by order. Equals must stay as
// added, since a base camera and its stack share one order.
std::span<const View> DrawList::Views() {
    // Textures first: other views may show them.
    std::ranges::stable_sort(views, {}, [](const View& view) { return std::pair(view.target == nullptr, view.order); });
    return views;
}

}  // namespace engine
