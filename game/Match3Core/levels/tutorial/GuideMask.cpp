#include "game/Match3Core/levels/tutorial/GuideMask.h"

#include <algorithm>

#include "engine/core/Tween.h"

namespace Match3Core {

REGISTER(GuideMask)

using engine::Vec2;

namespace {
constexpr engine::Color shade{0.08f, 0.05f, 0.15f, 0.62f}, rim{1, 0.95f, 0.7f, 1};
constexpr float cornerRadius = 22, rimWidth = 6;
constexpr int arcParts = 8;

/// Where windows begin and end, so that between two neighbouring lines everything is open or everything closed.
std::vector<float> Lines(std::vector<float> places) {
    std::ranges::sort(places);
    const auto same = std::ranges::unique(places, [](float a, float b) { return b - a < 0.5f; });
    places.erase(same.begin(), same.end());
    return places;
}

engine::Vertex At(Vec2 place, uint32_t color) { return {.position = {place, 0}, .color = color}; }
}  // namespace

void GuideMask::Open(std::vector<engine::Rect> windows) {
    windows_ = std::move(windows);
    SetDirty();
}

void GuideMask::FadeIn() {
    if (!IsActive()) color.a = 0;  // else it goes on from where it is
    SetActive(true);
    touchable = true;
    engine::Tween::KillAll(this);
    engine::Tween::Fade(this, 1).Over(0.2f);
}

void GuideMask::FadeOut() {
    touchable = false;
    engine::Tween::KillAll(this);
    engine::Tween::Fade(this, 0).Over(0.15f).OnComplete([this] { SetActive(false); });
}

bool GuideMask::IsOpenAt(Vec2 local) const {
    return std::ranges::any_of(windows_, [&](const engine::Rect& window) { return window.Contains(local); });
}

void GuideMask::Build(engine::Mesh& mesh) {
    const uint32_t dark = engine::Pack(shade), bright = engine::Pack(rim);
    const engine::Rect all = LocalRect();
    std::vector<float> across{all.Min().x, all.Max().x}, up{all.Min().y, all.Max().y};
    for (const engine::Rect& window : windows_) {
        across.insert(across.end(), {window.Min().x, window.Max().x});
        up.insert(up.end(), {window.Min().y, window.Max().y});
    }
    const std::vector<float> xs = Lines(across), ys = Lines(up);
    const auto isOpen = [&](int x, int y) {
        if (x < 0 || y < 0 || x + 1 >= int(xs.size()) || y + 1 >= int(ys.size())) return false;
        return IsOpenAt({(xs[x] + xs[x + 1]) / 2, (ys[y] + ys[y + 1]) / 2});
    };
    const auto quad = [&](Vec2 from, Vec2 to, uint32_t color) {
        mesh.Quad({glm::min(from, to), glm::abs(to - from)}, {0, 0}, {0, 0}, color);
    };

    std::vector<std::pair<int, int>> open;
    for (int y = 0; y + 1 < int(ys.size()); ++y)
        for (int x = 0; x + 1 < int(xs.size()); ++x)
            if (isOpen(x, y))
                open.emplace_back(x, y);
            else
                quad({xs[x], ys[y]}, {xs[x + 1], ys[y + 1]}, dark);

    for (const auto& [x, y] : open) {  // the rims lie on the dark
        const Vec2 low{xs[x], ys[y]}, high{xs[x + 1], ys[y + 1]};
        const auto isRound = [&, x = x, y = y](int dx, int dy) { return !isOpen(x + dx, y) && !isOpen(x, y + dy); };
        const auto inset = [&](int dx, int dy) { return isRound(dx, dy) ? cornerRadius : 0; };
        for (int side : {-1, 1}) {
            const float edgeX = side < 0 ? low.x : high.x, edgeY = side < 0 ? low.y : high.y;
            if (!isOpen(x + side, y))
                quad({edgeX, low.y + inset(side, -1)}, {edgeX + float(side) * rimWidth, high.y - inset(side, 1)},
                     bright);
            if (!isOpen(x, y + side))
                quad({low.x + inset(-1, side), edgeY}, {high.x - inset(1, side), edgeY + float(side) * rimWidth},
                     bright);
            for (int other : {-1, 1}) {  // the corner on that side, below or above
                if (!isRound(side, other)) continue;
                const Vec2 way(side, other), corner{edgeX, other < 0 ? low.y : high.y},
                    centre = corner - way * cornerRadius;
                const auto onArc = [&](int part, float radius) {
                    const float angle = float(part) / arcParts * glm::half_pi<float>();
                    return centre + way * Vec2(std::cos(angle), std::sin(angle)) * radius;
                };
                const float outer = cornerRadius + rimWidth;
                for (int part = 0; part < arcParts; ++part)
                    mesh.Triangle(mesh.Add(At(corner, dark)), mesh.Add(At(onArc(part, cornerRadius), dark)),
                                  mesh.Add(At(onArc(part + 1, cornerRadius), dark)));
                for (int part = 0; part < arcParts; ++part)
                    mesh.Quad(At(onArc(part, cornerRadius), bright), At(onArc(part, outer), bright),
                              At(onArc(part + 1, outer), bright), At(onArc(part + 1, cornerRadius), bright));
            }
        }
    }
}

}  // namespace Match3Core
