#include "engine/render/Shaders.h"

using namespace engine;

// The shaders of cars and tools. Light is added up in squares of the colours, which is close to what eyes see.
//   car    base (colour), metal, rough (0 mirrors, 1 is dull), coat (clear varnish), glow (shines by itself)
//   worn   the same, with rust (how much of it), rustColor and fade (how far the paint has bleached)
//   glass  base (its alpha: how dark), dirt
//   room   light (a picture of it; the model's own colours are those of the things)
// A model's own colours tell how much light reaches a corner.

namespace {

constexpr const char* Light = R"(
    uniform vec4 _Qz_AMBIENT_SKY_, _Qz_AMBIENT_EQUADOR_, _Qz_AMBIENT_GROUND_, _BBoxMin_G, _BBoxMax_G, _EnviCubeMapPos_G;
    uniform float _Qz_DiffuseAmount_, _Qz_SpecularAmount_;
    uniform sampler2D _Qz_LightCube_;

    // What the box around the scene shows in a direction; the picture has the upper half in its middle square.
    vec3 Mirrored(vec3 ray, float rough) {
        vec3 walls = (mix(_BBoxMin_G.xyz, _BBoxMax_G.xyz, step(0.0, ray)) - place) / ray;
        vec3 d = place + ray * min(walls.x, min(walls.y, walls.z)) - _EnviCubeMapPos_G.xyz;
        d /= abs(d.x) + abs(d.y) + abs(d.z);
        vec2 at = d.y >= 0.0 ? d.xz : (1.0 - abs(d.zx)) * (step(0.0, d.xz) * 2.0 - 1.0);
        vec3 seen = textureLod(_Qz_LightCube_, at * 0.5 + 0.5, rough * 6.0).rgb;
        return seen * seen * 3.0 * _Qz_SpecularAmount_;
    }

    vec3 Around(vec3 n) {
        vec3 end = n.y > 0.0 ? _Qz_AMBIENT_SKY_.rgb : _Qz_AMBIENT_GROUND_.rgb;
        return mix(_Qz_AMBIENT_EQUADOR_.rgb, end, abs(n.y)) * _Qz_DiffuseAmount_;
    }

    vec3 Lit(vec3 own, float metal, float rough, float coat, float open) {
        vec3 n = normalize(normal), toEye = normalize(eye - place);
        float facing = max(dot(n, toEye), 0.0), edge = 1.0 - facing, edge2 = edge * edge;
        vec3 ray = reflect(-toEye, n);
        float sun = max(dot(n, toLight), 0.0) * smoothstep(0.1, 0.7, open);
        vec3 f0 = mix(vec3(0.04), own, metal);
        float smoothness = 1.0 - rough;
        vec3 mirror = f0 + (max(vec3(smoothness), f0) - f0) * edge2 * edge2 * edge + coat * 0.05;
        float polish = smoothness * smoothness, toSun = max(dot(ray, toLight), 0.0), narrow = 4.0 + 300.0 * polish;
        float glint = toSun / (narrow - narrow * toSun + toSun) * (0.1 + 3.0 * polish);  // falls off like a power
        return own * (1.0 - metal) * (Around(n) * open + sunlight * sun)
             + mirror * (Mirrored(ray, rough) * min(open * 1.6, 1.0) + sunlight * glint * step(0.3, open));
    }

    // Bright things keep their colour.
    vec3 Seen(vec3 light) { return sqrt(light * (1.0 + light * 0.12) / (1.0 + light * 0.42)); }
)";

constexpr const char* Car = R"(
    uniform vec4 base;
    uniform float metal, rough, coat, glow;
    vec4 Shade(vec4 color, vec2 uv) {
        vec3 own = base.rgb * base.rgb;
        return vec4(Seen(Lit(own, metal, rough, coat, color.r) + own * glow), 1.0);
    })";

// Two colours, and a paintable texture that says where the second one lies.
constexpr const char* Layers = R"(
    uniform vec4 base, second;
    uniform float metal, rough, coat, _LayerLerpSlider;
    uniform sampler2D _LayerLerp;
    vec4 Shade(vec4 color, vec2 uv) {
        vec3 own = mix(base.rgb, second.rgb, texture(_LayerLerp, uv).r * _LayerLerpSlider);
        return vec4(Seen(Lit(own * own, metal, rough, coat, color.r)), 1.0);
    })";

// The patterns of wear: large patches, small spots and streaks lie in one picture's red, green and blue.
constexpr const char* Worn = R"(
    uniform vec4 base, rustColor;
    uniform float metal, rough, coat, rust, fade;
    uniform sampler2D wear;
    vec4 Shade(vec4 color, vec2 uv) {
        vec3 w = texture(wear, local.zy * 0.55 + local.x * vec2(0.55, 0.35)).rgb;
        vec3 fine = texture(wear, local.zy * 2.3 + local.x * vec2(1.9, 1.3)).rgb;
        float low = smoothstep(0.75, 0.15, place.y) * 0.22;
        float rusty = smoothstep(0.0, 0.07, w.r + (fine.g - 0.5) * 0.35 + low + (0.7 - color.r) * 0.25 - 1.0 + rust);
        float edge = smoothstep(0.0, 0.07, w.r + (fine.g - 0.5) * 0.35 + low + (0.7 - color.r) * 0.25 - 0.93 + rust);
        vec3 paint = mix(base.rgb, vec3(dot(base.rgb, vec3(0.35))) + vec3(0.36, 0.32, 0.27), fade * (0.8 + 0.2 * w.b));
        paint *= 0.9 + 0.13 * fine.b;
        vec3 brown = rustColor.rgb * (0.45 + 0.9 * fine.r);
        vec3 own = mix(mix(paint, vec3(0.72, 0.62, 0.5), edge * 0.7), brown, rusty);
        return vec4(Seen(Lit(own * own, metal * (1.0 - rusty), mix(rough, 0.9, rusty), coat * (1.0 - rusty), color.r)), 1.0);
    })";

constexpr const char* Glass = R"(
    uniform vec4 base;
    uniform float dirt;
    uniform sampler2D wear;
    vec4 Shade(vec4 color, vec2 uv) {
        vec3 n = normalize(normal), toEye = normalize(eye - place);
        float edge = 1.0 - abs(dot(n, toEye)), mirror = 0.07 + 0.6 * edge * edge * edge;
        vec3 shine = Seen(Mirrored(reflect(-toEye, n), 0.0) * mirror);
        float dust = dirt * (0.35 + 0.75 * texture(wear, local.zy * 1.1 + local.x * 0.6).b);
        float cover = mix(base.a + mirror * 0.4, 0.92, dust);
        vec3 own = mix(base.rgb * base.a, vec3(0.62, 0.54, 0.42) * 0.9, dust);
        return vec4(own + shine * (1.0 - dust), max(cover, max(shine.r, shine.b) * 0.8));
    })";

constexpr const char* Room = R"(
    uniform sampler2D light;
    vec4 Shade(vec4 color, vec2 uv) { return vec4(min(texture(light, uv).rgb * 1.4142 * color.rgb, 1.0), 1.0); })";

const bool added = [] {
    MaterialValues car;
    car.Set("base", Color{0.8f, 0.8f, 0.8f});
    car.Set("rough", 0.5f);
    car.Set("_BBoxMin_G", Vec4(-5, -5, -5, 0));
    car.Set("_BBoxMax_G", Vec4(5, 5, 5, 0));
    car.Set("_Qz_AMBIENT_SKY_", Color{0.6f, 0.65f, 0.75f});
    car.Set("_Qz_AMBIENT_EQUADOR_", Color{0.5f, 0.45f, 0.4f});
    car.Set("_Qz_AMBIENT_GROUND_", Color{0.3f, 0.25f, 0.2f});
    car.Set("_Qz_DiffuseAmount_", 1.f);
    car.Set("_Qz_SpecularAmount_", 0.3f);  // until a scene tells what is around, that is white
    MaterialValues worn = car;
    worn.Set("rustColor", Color{0.55f, 0.27f, 0.12f});
    worn.Set("rust", 0.35f);
    AddShader("car", {std::string(Light) + Car, car});
    AddShader("layers", {std::string(Light) + Layers, car});
    AddShader("worn", {std::string(Light) + Worn, worn});
    AddShader("glass", {std::string(Light) + Glass, car});
    AddShader("room", {Room});
    return true;
}();

}  // namespace
