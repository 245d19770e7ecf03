/*
 * Makes a distance picture from a coverage picture in two passes. The first finds each edge pixel,
 * places a short straight piece of edge in it by its normal and coverage, and lowers the squared
 * distance noted for the pixels around. The second takes the roots and maps them to bytes, with
 * the side of the edge read from the coverage.
 */
#include "engine/render/DistanceField.h"

namespace engine {
namespace {

/// How far a straight edge with this normal lies from the middle of a pixel, covered as much as `covered`.
float EdgeOffset(Vec2 normal, float covered) {
    // The normal points out of the letter, so a negative offset lies towards its inside. For
    // normal (1, 0) a coverage of 0.25 gives -0.25.
    const float large = std::max(std::abs(normal.x), std::abs(normal.y)),
                little = std::min(std::abs(normal.x), std::abs(normal.y));
    const float corner = little / large / 2;  // up to here the edge only cuts off a corner
    // The corner triangle's area is d * d / (2 * large * little), with d measured from the pixel's
    // corner. Solving for d and taking off the way from middle to corner gives the offset.
    if (covered < corner) return std::sqrt(2 * large * little * covered) - (large + little) / 2;
    if (covered > 1 - corner) return (large + little) / 2 - std::sqrt(2 * large * little * (1 - covered));
    return (covered - 0.5f) * large;
}

}  // namespace

Bitmap DistanceField(const uint8_t* coverage, int width, int height, int pitch, int spread) {
    Bitmap image(width + 2 * spread, height + 2 * spread, 1);
    const auto covered = [&](int x, int y) {
        return x < 0 || y < 0 || x >= width || y >= height ? 0.f : float(coverage[y * pitch + x]) / 255;
    };
    // Squared distances, starting at the limit: pixels that no edge reaches end up at exactly 0 or
    // 255.
    std::vector<float> nearest(image.pixels.size(), float(spread * spread));

    // Each pixel on the edge holds a short piece of it, and tells its distance to all pixels around.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const float here = covered(x, y), left = covered(x - 1, y), right = covered(x + 1, y),
                        below = covered(x, y - 1), above = covered(x, y + 1);
            // A full pixel still counts as edge when one of its four neighbours is empty, or a
            // border that runs exactly between pixels would be missed.
            if (here == 0 || (here == 1 && left > 0 && right > 0 && below > 0 && above > 0)) continue;
            Vec2 normal(2 * (left - right) + covered(x - 1, y - 1) + covered(x - 1, y + 1) - covered(x + 1, y - 1) -
                            covered(x + 1, y + 1),
                        2 * (below - above) + covered(x - 1, y - 1) + covered(x + 1, y - 1) - covered(x - 1, y + 1) -
                            covered(x + 1, y + 1));
            // Coverage that is equal on opposite sides gives no direction, and a zero vector
            // cannot be normalized.
            if (normal == Vec2(0)) continue;  // a speck
            normal = glm::normalize(normal);
            const Vec2 edge = Vec2(x, y) + normal * EdgeOffset(normal, here);
            // px and py count from the letter's corner and run from -spread into the margin;
            // adding `spread` gives the place in the image.
            for (int py = std::max(y - spread, -spread); py <= std::min(y + spread, height + spread - 1); ++py)
                for (int px = std::max(x - spread, -spread); px <= std::min(x + spread, width + spread - 1); ++px) {
                    const Vec2 away = Vec2(px, py) - edge;
                    // The piece of edge reaches half a pixel to both sides along its line; only
                    // what lies beyond that counts.
                    const float across = glm::dot(away, normal),
                                along = std::max(std::abs(away.x * normal.y - away.y * normal.x) - 0.5f, 0.f);
                    float& known = nearest[size_t(py + spread) * size_t(image.width) + size_t(px + spread)];
                    known = std::min(known, across * across + along * along);
                }
        }
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // With a spread of 4, one pixel from the edge is 0.25: 96 outside, 160 inside.
            const float distance = std::sqrt(nearest[size_t(y) * size_t(image.width) + size_t(x)]) / float(spread);
            const bool inside = covered(x - spread, y - spread) > 0.5f;
            *image.At(x, y) =
                uint8_t(std::lround(std::clamp(inside ? 128 + distance * 127 : 128 - distance * 128, 0.f, 255.f)));
        }
    return image;
}

}  // namespace engine
