#include "engine/render/Sprite.h"

namespace engine {
namespace {

/// One stretch of a sprite along one axis: where it lies and which part of the picture it shows.
struct Stretch {
    float from, to, uvFrom, uvTo;
    bool middle;
};

/// An axis of a sprite: `low` and `high` are its borders, `size` the picture's length; `tile` above 0 repeats the
/// middle.
struct Axis {
    float position, length, size, low, high, uvFrom, uvTo, tile;
};

void Divide(const Axis& axis, std::vector<Stretch>& out) {
    out.clear();
    const float borders = axis.low + axis.high, shrink = borders > axis.length ? axis.length / borders : 1;
    const float start = axis.position + axis.low * shrink, end = axis.position + axis.length - axis.high * shrink;
    const auto uv = [&](float at) { return axis.uvFrom + (axis.uvTo - axis.uvFrom) * at / axis.size; };
    const float middle = axis.size - borders, room = end - start;
    // A tiny tile on a large field would drown the frame in triangles; beyond this many it is stretched.
    const bool tiled = axis.tile > 0 && room / axis.tile <= 256;
    // Short of room, a middle that only fills is cut: squeezed, it would be drawn from the picture's small blurred copy
    // and stick out at the sides. One that is longer than the borders has a shape to keep, like the ends of a ribbon.
    const float cut = !tiled && middle <= borders ? std::max(0.f, middle - room) / 2 : 0;
    const float uvStart = uv(axis.low + cut), uvEnd = uv(axis.size - axis.high - cut);

    if (axis.low > 0) out.push_back({axis.position, start, axis.uvFrom, uv(axis.low), false});
    for (float at = start; at < end - 1e-4f;) {
        const float next = tiled ? std::min(at + axis.tile, end) : end;
        out.push_back({at, next, uvStart, tiled ? uvStart + (uvEnd - uvStart) * (next - at) / axis.tile : uvEnd, true});
        at = next;
    }
    if (axis.high > 0) out.push_back({end, axis.position + axis.length, uv(axis.size - axis.high), axis.uvTo, false});
}

/// Cuts off what lies outside [low, high].
void Keep(std::vector<Stretch>& stretches, float low, float high) {
    for (Stretch& s : stretches) {
        const float from = std::clamp(s.from, low, high), to = std::clamp(s.to, low, high);
        const float step = s.to > s.from ? (s.uvTo - s.uvFrom) / (s.to - s.from) : 0;
        s = {from, to, s.uvFrom + (from - s.from) * step, s.uvFrom + (to - s.from) * step, s.middle};
    }
    std::erase_if(stretches, [](const Stretch& s) { return s.to <= s.from; });
}

struct Grid {
    std::vector<Stretch> columns, rows;
};
/// Shapes are made one after the other on the main thread, so all can use the same memory.
Grid& Divide(const Sprite& sprite, Rect rect, float borderScale, float tileScale) {
    static Grid grid;
    const Vec4 border = sprite.border * borderScale;
    const Vec2 size = sprite.size * borderScale;
    const Vec2 tile =
        tileScale <= 0
            ? Vec2(0)
            : (sprite.size - Vec2(sprite.border.x + sprite.border.z, sprite.border.y + sprite.border.w)) * tileScale;
    Divide({rect.position.x, rect.size.x, size.x, border.x, border.z, sprite.uvMin.x, sprite.uvMax.x, tile.x},
           grid.columns);
    Divide({rect.position.y, rect.size.y, size.y, border.y, border.w, sprite.uvMin.y, sprite.uvMax.y, tile.y},
           grid.rows);
    return grid;
}

void Add(Mesh& mesh, const Grid& grid, Color color, bool center) {
    const uint32_t packed = Pack(color);
    for (const Stretch& row : grid.rows)
        for (const Stretch& column : grid.columns) {
            if (!center && row.middle && column.middle) continue;
            mesh.Quad({{column.from, row.from}, {column.to - column.from, row.to - row.from}},
                      {column.uvFrom, row.uvFrom}, {column.uvTo, row.uvTo}, packed);
        }
}

/// Where a ray from the centre of the square [0, 1]² leaves it.
Vec2 OnSquare(float degrees) {
    const Vec2 ray(std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees)));
    return Vec2(0.5f) + ray * 0.5f / std::max(std::abs(ray.x), std::abs(ray.y));
}

void AddSector(Mesh& mesh, const Sprite& sprite, Rect rect, const Fill& fill, Color color) {
    const uint32_t packed = Pack(color), center = uint32_t(mesh.vertices.size());
    const auto add = [&](Vec2 at) {
        mesh.Add({{rect.position + rect.size * at, 0}, glm::mix(sprite.uvMin, sprite.uvMax, at), packed});
    };
    const float turn = fill.reversed ? 360 * fill.amount : -360 * fill.amount, end = fill.start + turn;
    add(Vec2(0.5f));
    add(OnSquare(fill.start));
    // The edge runs through every corner on the way.
    const float step = fill.reversed ? 90 : -90;
    const float first =
        fill.reversed ? std::floor((fill.start - 45) / 90) * 90 + 135 : std::ceil((fill.start - 45) / 90) * 90 - 45;
    for (float corner = first; fill.reversed ? corner < end : corner > end; corner += step) add(OnSquare(corner));
    add(OnSquare(end));
    for (uint32_t i = center + 1; i + 1 < mesh.vertices.size(); ++i) mesh.Triangle(center, i, i + 1);
}

}  // namespace

void AddSimple(Mesh& mesh, const Sprite& sprite, Rect rect, Color color) {
    mesh.Quad(rect, sprite.uvMin, sprite.uvMax, Pack(color));
}

void AddSliced(Mesh& mesh, const Sprite& sprite, Rect rect, Color color, bool center, float borderScale) {
    Add(mesh, Divide(sprite, rect, borderScale, 0), color, center);
}

void AddTiled(Mesh& mesh, const Sprite& sprite, Rect rect, Color color, float tileScale) {
    Add(mesh, Divide(sprite, rect, 1, tileScale), color, true);
}

void AddFilled(Mesh& mesh, const Sprite& sprite, Rect rect, const Fill& fill, Color color) {
    const float amount = std::clamp(fill.amount, 0.f, 1.f);
    if (amount == 0) return;
    if (fill.direction == FillDirection::Radial) {
        if (amount == 1)
            AddSimple(mesh, sprite, rect, color);
        else
            AddSector(mesh, sprite, rect, fill, color);
        return;
    }
    Grid& grid = Divide(sprite, rect, 1, 0);
    const bool across = fill.direction == FillDirection::Horizontal;
    const float start = across ? rect.position.x : rect.position.y, length = across ? rect.size.x : rect.size.y;
    const float low = fill.reversed ? start + length * (1 - amount) : start;
    Keep(across ? grid.columns : grid.rows, low, low + length * amount);
    Add(mesh, grid, color, true);
}

}  // namespace engine
