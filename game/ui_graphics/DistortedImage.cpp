/*
 * Rebuilds a small mesh on each Draw and adds it to the list with the object's transform. Build
 * empties the mesh, moves the corners to the rectangle if asked, and then uses either
 * DistortedImageRenderer or CreateMesh2. The latter lays four corner pieces, then the tiled sides
 * between them, then the inside. Its later steps find the corner pieces by vertex number, so they
 * rely on that order and on a mesh that was empty.
 */
#include "game/ui_graphics/DistortedImage.h"

#include "game/ui_graphics/DistortedImageRenderer.h"

using namespace engine;

REGISTER(DistortedImage)

namespace {
// Points that nearly coincide give a zero direction, as normalizing no length at all would yield
// no usable numbers.
Vec3 Direction(Vec3 from, Vec3 to) { return glm::distance(from, to) > 1e-5f ? glm::normalize(to - from) : Vec3(0); }
Vec3 RightOf(Vec3 direction) { return {direction.y, -direction.x, 0}; }
}  // namespace

void DistortedImage::Build(Mesh& mesh) {
    mesh.Clear();
    if (fixControlPointsToRectCorners) {
        const Vec2 low = LocalRect().Min(), high = LocalRect().Max();
        // The fields themselves are overwritten: once the flag is switched off, the corners stay
        // where the rectangle last put them.
        bl = {low, 0};
        tl = {low.x, high.y, 0};
        tr = {high, 0};
        br = {high.x, low.y, 0};
    }
    // Filled by position: the four corners have one type, so a swapped pair would compile
    // unnoticed.
    const DistortedImageRenderer shape{color, sprite, tl, tr, bl, br, innerColor};
    if (implementation == Implementation::FillMesh) shape.FillMeshDistortCorners(mesh);
    if (implementation == Implementation::CreateMesh2) CreateMesh2(mesh);
}

void DistortedImage::Draw(DrawList& list, const DrawStyle& given) {
    // A few triangles, made anew each time: so corners and colours can be animated by whoever likes.
    Build(mesh_);
    DrawStyle style = given;
    if (sprite) style.texture = sprite->texture.get();
    list.Add(mesh_, GetObject().World(), style);
}

uint32_t DistortedImage::AddVertex(Mesh& toFill, Vec3 position, Vec2 uv) const {
    return toFill.Add({position, sprite ? glm::mix(sprite->uvMin, sprite->uvMax, uv) : uv, Pack(color)});
}

void DistortedImage::CreateMesh2(Mesh& toFill) const {
    const Vec2 size = sprite ? glm::max(sprite->size, Vec2(1)) : Vec2(100);
    const Vec4 border = sprite ? sprite->border : Vec4(0);
    // Borders become parts of the sprite: in a width of 100, borders of 20 on the left and 30 on
    // the right give l = 0.2 and r = 0.7.
    const float l = border.x / size.x, b = border.y / size.y, r = 1 - border.z / size.x, t = 1 - border.w / size.y;
    // Each corner adds four vertices: 0 to 3 here, then 4 to 7 for br, 8 to 11 for tr, and 12 to
    // 15 for tl. The numbers used below depend on this order.
    CreateMeshCorner2(toFill, bl, Direction(tl, bl), Direction(br, bl), {{{l, b}, {0, b}, {l, 0}, {0, 0}}});
    CreateMeshCorner2(toFill, br, Direction(bl, br), Direction(tr, br), {{{r, b}, {r, 0}, {1, b}, {1, 0}}});
    CreateMeshCorner2(toFill, tr, Direction(br, tr), Direction(tl, tr), {{{r, t}, {1, t}, {r, 1}, {1, 1}}});
    CreateMeshCorner2(toFill, tl, Direction(tr, tl), Direction(bl, tl), {{{l, t}, {l, 1}, {0, t}, {0, 1}}});

    // The lower and the upper side run to the left. On all four the sprite's rim lies outside, where the corners have
    // it.
    const auto mid = [&](size_t i, size_t j) {
        return (toFill.vertices[i].position + toFill.vertices[j].position) / 2.f;
    };
    CreateMeshSide2(toFill, mid(4, 5), mid(0, 2), {{{l, b}, {r, b}, {r, 0}, {l, 0}}}, size.x);
    CreateMeshSide2(toFill, mid(4, 6), mid(8, 9), {{{1, b}, {1, t}, {r, t}, {r, b}}}, size.y);
    CreateMeshSide2(toFill, mid(10, 8), mid(13, 12), {{{l, 1}, {r, 1}, {r, t}, {l, t}}}, size.x);
    CreateMeshSide2(toFill, mid(1, 0), mid(12, 14), {{{l, b}, {l, t}, {0, t}, {0, b}}}, size.y);

    for (const size_t corner : {4, 0, 12, 4, 12, 8}) {
        // The inside gets copies at the same places, so that the band's own vertices keep their
        // colour.
        Vertex inner = toFill.vertices[corner];
        inner.color = Pack(innerColor);
        toFill.indices.push_back(toFill.Add(inner));
    }
}

void DistortedImage::CreateMeshCorner2(Mesh& toFill, Vec3 referencePoint, Vec3 direction1, Vec3 direction2,
                                       const Uvs& uvs) const {
    // Dividing by the sine keeps the band's sides half a width from the middle line. For a width
    // of 10, a right angle moves the tip by 5 along both directions, and an angle of 30 degrees by
    // 10.
    const float sine = glm::length(glm::cross(direction1, direction2));
    // Edges that run straight on, or back again, have no tip.
    const Vec3 toTip = sine > 0.001f ? (direction1 + direction2) * (outlineWidth / 2 / sine) : Vec3(0);
    const Vec3 inner = referencePoint - toTip;
    const uint32_t n = AddVertex(toFill, inner, uvs[0]);
    AddVertex(toFill, inner + RightOf(direction1) * outlineWidth, uvs[1]);
    AddVertex(toFill, inner - RightOf(direction2) * outlineWidth, uvs[2]);
    AddVertex(toFill, referencePoint + toTip, uvs[3]);
    toFill.Triangle(n + 2, n + 1, n);
    toFill.Triangle(n + 2, n + 3, n + 1);
}

void DistortedImage::CreateMeshSide2(Mesh& toFill, Vec3 start, Vec3 end, const Uvs& uvs, float size) const {
    const Vec3 direction = Direction(start, end), half = RightOf(direction) * (outlineWidth / 2);
    // A length of 250 with tiles of 100 gives three, the last with a part of 0.5. No length gives
    // no tiles.
    const int count = int(std::ceil(glm::distance(start, end) / size));
    for (int i = 0; i < count; ++i) {
        const Vec3 from = start + direction * (size * float(i)), to = i + 1 == count ? end : from + direction * size;
        const float part = glm::distance(from, to) / size;  // the last tile is cut
        const uint32_t n = AddVertex(toFill, from + half, uvs[0]);
        AddVertex(toFill, to + half, glm::mix(uvs[0], uvs[1], part));
        AddVertex(toFill, to - half, glm::mix(uvs[3], uvs[2], part));
        AddVertex(toFill, from - half, uvs[3]);
        toFill.Triangle(n + 3, n + 1, n);
        toFill.Triangle(n + 2, n + 1, n + 3);
    }
}
