/*
 * Records spray in a grid of cubes and shows a material only where there is some. Begin sizes the
 * grid and must come first; AddSurface then marks the cubes that count towards the percentage.
 * RenderSphere and Fill raise the amounts in memory and set a flag, and Update copies them into a
 * texture when the flag is set. Masked makes materials whose shader reads that texture, so new
 * spray appears after the next Update.
 */
#include "game/garage/tools/PaintVolume.h"

#include "engine/render/Shaders.h"

using namespace engine;

namespace {

constexpr float smallest = 0.045f;  // cubes, in units
constexpr int most = 96;            // along the longest side
constexpr int columns = 8;          // of levels in the texture
// Out of 255. Fill(0.03) stores 7 and so does not count as covered.
constexpr uint8_t visible = 8;      // thinner paint does not count

// Put after a shader whose Shade was renamed to Whole; that source must provide place. The clamp
// keeps samples half a cube inside a level, so filtering does not pick up the neighbouring level
// in the texture. Two levels are blended by hand: a height of 2.75 cubes takes level 2 and a
// quarter of level 3. The literal 8.0 must stay equal to columns.
constexpr const char* Mask = R"(
    uniform sampler2D sprayed;
    uniform vec3 sprayLow, sprayCount;
    uniform float spraySize;
    float Level(vec2 at, float level) {
        vec2 corner = vec2(mod(level, 8.0), floor(level / 8.0)) * sprayCount.xz;
        return texture(sprayed, (corner + at) / vec2(textureSize(sprayed, 0))).r;
    }
    vec4 Shade(vec4 color, vec2 uv) {
        vec3 at = clamp((place - sprayLow) / spraySize, vec3(0.5), sprayCount - 0.5);
        float level = floor(at.y - 0.5), above = min(level + 1.0, sprayCount.y - 1.0);
        return Whole(color, uv) * smoothstep(0.15, 0.6, mix(Level(at.xz, level), Level(at.xz, above), at.y - 0.5 - level));
    })";

}  // namespace

void PaintVolume::Begin(Vec3 low, Vec3 high) {
    const Vec3 extent = high - low;
    // A longest side of 2 would give cubes of 0.021, so the smallest size of 0.045 is used, which
    // makes 45 cubes and 2 more for the margin. The margin puts one empty cube before the box and
    // about one behind it.
    size_ = std::max(smallest, std::max({extent.x, extent.y, extent.z}) / float(most - 2));
    low_ = low - size_;
    count_ = glm::ivec3(glm::ceil(extent / size_)) + 2;
    cubes_.assign(size_t(count_.x) * size_t(count_.y) * size_t(count_.z), {});
    // Levels lie eight to a row, rounded up: 47 levels take 6 rows.
    texture_ =
        std::make_shared<Texture>(Bitmap(count_.x * columns, count_.z * ((count_.y + columns - 1) / columns), 1));
    changed_ = true;
}

PaintVolume::Cube* PaintVolume::At(Vec3 world) {
    // Rounds down, as a plain cast would put -0.3 into cube 0 although it lies outside.
    const glm::ivec3 at(glm::floor((world - low_) / size_));
    const bool inside = glm::all(glm::greaterThanEqual(at, glm::ivec3(0))) && glm::all(glm::lessThan(at, count_));
    // x runs fastest, then z, then y. Update relies on this order when it reads whole rows.
    return inside ? &cubes_[size_t((at.y * count_.z + at.z) * count_.x + at.x)] : nullptr;
}

void PaintVolume::AddSurface(const Mesh& mesh, uint32_t firstIndex, uint32_t count, const Mat4& place) {
    for (uint32_t i = firstIndex; i + 2 < firstIndex + count; i += 3) {
        const auto corner = [&](uint32_t n) {
            return Vec3(place * Vec4(mesh.vertices[mesh.indices[i + n]].position, 1));
        };
        const Vec3 a = corner(0), u = corner(1) - a, v = corner(2) - a;
        // Makes the steps along both edges shorter than a cube: an edge of 0.4 with cubes of 0.045
        // gets 10 steps of 0.04. The added one also keeps a triangle without size from dividing by
        // zero.
        const int steps = int(std::ceil(std::max(glm::length(u), glm::length(v)) / size_)) + 1;
        for (int p = 0; p <= steps; ++p)
            for (int q = 0; p + q <= steps; ++q)
                if (Cube* cube = At(a + u * (float(p) / float(steps)) + v * (float(q) / float(steps))))
                    cube->surface = true;
    }
}

void PaintVolume::RenderSphere(Vec3 center, float radius) {
    for (float y = -radius; y <= radius; y += size_)
        for (float z = -radius; z <= radius; z += size_)
            for (float x = -radius; x <= radius; x += size_) {
                Cube* cube = At(center + Vec3(x, y, z));
                if (!cube) continue;
                // Full up to half the radius, then falling to nothing at its edge: at three
                // quarters it is 0.5, stored as 127.
                const float amount = std::clamp(2 - 2 * glm::length(Vec3(x, y, z)) / radius, 0.0f, 1.0f);
                // The larger amount stays, so passing over a place again neither adds up nor thins
                // it.
                cube->sprayed = std::max(cube->sprayed, uint8_t(amount * 255));
            }
    changed_ = true;
}

void PaintVolume::Fill(float least) {
    for (Cube& cube : cubes_) cube.sprayed = std::max(cube.sprayed, uint8_t(least * 255));
    changed_ = true;
}

float PaintVolume::PaintInPercentage() const {
    int total = 0, painted = 0;
    for (const Cube& cube : cubes_) {
        total += cube.surface;
        painted += cube.surface && cube.sprayed > visible;
    }
    return total ? float(painted) / float(total) : 1;
}

Ref<Material> PaintVolume::Masked(const Ref<Material>& material) const {
    // Works on a copy, so the given material stays whole. It takes the current texture and box, so
    // ask for it after Begin; a later Begin makes a new texture that this copy does not know.
    const Ref<Material> masked = Make<Material>(*material);
    masked->shader += " sprayed";
    masked->queue = 2500;  // what lies below shows through
    // The combined shader is added once for each base shader and then found by its name.
    if (const Shader* whole = FindShader(material->shader); whole && !FindShader(masked->shader))
        AddShader(masked->shader,
                  {"#define Shade Whole\n" + std::string(whole->source) + "\n#undef Shade\n" + Mask, whole->defaults});
    masked->values.Set("sprayed", texture_.get());
    masked->values.Set("sprayLow", Vec4(low_, 0));
    masked->values.Set("sprayCount", Vec4(count_, 0));
    masked->values.Set("spraySize", size_);
    return masked;
}

void PaintVolume::Update() {
    // Before Begin the flag is false, so the missing texture is not touched.
    if (!std::exchange(changed_, false)) return;
    Bitmap levels(texture_->Width(), texture_->Height(), 1);
    for (int y = 0; y < count_.y; ++y)
        for (int z = 0; z < count_.z; ++z) {
            const Cube* row = &cubes_[size_t((y * count_.z + z) * count_.x)];
            // Level 10 goes to column 2 of row 1, the place where Level in the shader looks for
            // it.
            uint8_t* to = levels.At(y % columns * count_.x, y / columns * count_.z + z);
            for (int x = 0; x < count_.x; ++x) to[x] = row[x].sprayed;
        }
    texture_->Set(std::move(levels));
}
