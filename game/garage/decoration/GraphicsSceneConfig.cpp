// No car has a flat room: `--screen FlatRoom` shows one.
#include "game/garage/decoration/GraphicsSceneConfig.h"

#include "game/shared/QzUtil.h"

using namespace engine;
using VisualObject = GraphicsSceneConfig::VisualObject;

Vec3 GraphicsSceneConfig::VisualSprite::spritePosition() const {
    // Without a sprite there is no pivot, so the top left corner stands in.
    if (!sprite) return {left, -top, 0};
    // Height is negative because y grows downward, so pivot y 0 lies at the bottom. With left 100,
    // right 300, top 250, bottom 400 and a centred pivot the place is (200, 325), returned as
    // (200, -325).
    const Vec2 place = glm::clamp(sprite->pivot, 0.f, 1.f) * Vec2(width(), height()) + Vec2(left, bottom);
    return {place.x, -place.y, 0};
}

// The point is inside when it lies on the same side of all three edges, so the corners may run
// either way round.
bool GraphicsSceneConfig::Triangle::IsInside(float x, float y) const {
    const auto side = [&](Vec2 a, Vec2 b) { return (y - a.y) * (b.x - a.x) - (x - a.x) * (b.y - a.y) >= 0; };
    return side(p1, p2) == side(p2, p3) && side(p2, p3) == side(p3, p1);
}

const std::string& VisualObject::animationSettingsName() const {
    return sceneObjectInfo.animationSettingsName.empty() ? name : sceneObjectInfo.animationSettingsName;
}

std::string VisualObject::displayName() const {
    return sceneObjectInfo.displayName.empty() ? QzUtil::FirstCharToUpper(name) : sceneObjectInfo.displayName;
}

// A negative index turns into a huge size_t and fails the same range check, giving null.
const GraphicsSceneConfig::Variation* VisualObject::ownedVariation() const {
    const auto index = size_t(ownedVariationIndex());
    return index < variations.size() ? &variations[index] : nullptr;
}

// Needs Init to have set the room. An object without dependencies is unlocked.
bool VisualObject::isUnlocked() const {
    return std::ranges::all_of(sceneObjectInfo.backwardDependencies,
                               [&](const auto& other) { return room->IsOwned(other); });
}

namespace {
std::vector<int> DepthsOf(const std::vector<GraphicsSceneConfig::Variation>& variations) {
    std::vector<int> depths;
    for (const auto& variation : variations)
        for (const auto& sprite : variation.sprites) depths.push_back(sprite.depth);
    // The single 0 keeps max and min from running on an empty range, which is undefined.
    return depths.empty() ? std::vector{0} : depths;
}
}  // namespace

int VisualObject::maxDepth() const { return std::ranges::max(DepthsOf(variations)); }

// Unlike maxDepth this counts the default variation too, on a copy so that the list on offer stays
// as it is.
int VisualObject::startingDepth() const {
    std::vector<Variation> all = variations;
    if (hasDefaultVariation) all.push_back(defaultVariation);
    return std::ranges::min(DepthsOf(all));
}

bool VisualObject::IsHit(float x, float y) const {
    return std::ranges::any_of(hitboxes, [&](const Shape& shape) { return shape.IsInside({x, y}); });
}

// Only the first outline source that is not empty is asked: the owned variation's triangles, the
// object's triangles, the drawn shapes, then the plain hitboxes. A miss there is final.
// Overlapping hits keep the greatest depth.
GraphicsSceneConfig::HitResult VisualObject::GetHitResult(float x, float y) const {
    HitResult result;
    const auto hit = [&](int depth) { result = {true, result.isHit ? std::max(result.hitDepth, depth) : depth}; };
    const Variation* owned = ownedVariation();
    const auto& triangles = owned && !owned->hitboxTriangles.empty() ? owned->hitboxTriangles : hitboxTriangles;
    // A smaller z means further in front: z -0.012 becomes depth 12.
    if (!triangles.empty()) {
        for (const Triangle& triangle : triangles)
            if (triangle.IsInside(x, y)) hit(-int(std::nearbyint(triangle.GetZ(x, y) * 1000)));
    } else if (!hitboxesList.empty()) {
        for (const DrawnShape& drawn : hitboxesList)
            if (drawn.shape.IsInside({x, y})) hit(drawn.depth);
    } else {
        // The depth is filled in even on a miss, so callers must look at isHit first.
        result = {IsHit(x, y), maxDepth()};
    }
    return result;
}
