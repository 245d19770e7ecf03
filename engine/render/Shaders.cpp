/*
 * Keeps the table of shader sources by name, each with the default values of its uniforms. The
 * table is filled with the stock shaders when first asked for; AddShader writes to it and
 * FindShader reads from it. Renderer::Make wraps a source in a head and a `main`, so a source
 * holds just its uniforms and `Shade`, and copies the defaults into the program.
 */
#include "engine/render/Shaders.h"

#include <map>

namespace engine {
namespace {

// Turns pairs like {"gloss", 0.3f} into defaults, which are matched to uniforms by name.
MaterialValues Values(std::initializer_list<std::pair<const char*, float>> list) {
    MaterialValues values;
    for (const auto& [name, value] : list) values.Set(name, value);
    return values;
}

// Being local, the table is made at the first call, so a shader can be added even while other
// globals are still being set up. std::less<> allows a search by string_view without making a
// string.
std::map<std::string, Shader, std::less<>>& Shaders() {
    static std::map<std::string, Shader, std::less<>> shaders{
        {"plain", {"vec4 Shade(vec4 color, vec2 uv) { return texture(picture, uv) * color; }"}},

        {"shade",
         {R"(
            uniform float hue, saturation, brightness;
            uniform vec4 flash;
            vec4 Shade(vec4 color, vec2 uv) {
                vec4 own = texture(picture, uv) * color;
                float angle = radians(hue), c = cos(angle), s = sin(angle);
                vec3 axis = vec3(0.57735);
                vec3 turned = own.rgb * c + cross(axis, own.rgb) * s + axis * dot(axis, own.rgb) * (1.0 - c);
                vec3 grey = vec3(dot(turned, vec3(0.299, 0.587, 0.114)));
                vec3 shaded = clamp(mix(grey, turned, saturation) * brightness, 0.0, own.a);
                return vec4(mix(shaded, flash.rgb * own.a, flash.a), own.a);
            })",
          Values({{"saturation", 1}, {"brightness", 1}})}},

        {"scroll", {R"(
            uniform vec2 offset;
            vec4 Shade(vec4 color, vec2 uv) { return texture(picture, uv + offset) * color; })"}},

        {"outline", {R"(
            uniform vec4 outlineColor;
            vec4 Shade(vec4 color, vec2 uv) { return vec4(outlineColor.rgb, 1.0); })"}},

        {"lit",
         {R"(
            uniform float gloss, rim;
            vec4 Shade(vec4 color, vec2 uv) {
                vec4 own = texture(picture, uv) * color;
                vec3 n = normalize(normal), toEye = normalize(eye - place), h = normalize(toLight + toEye);
                float sun = dot(n, toLight) * 0.5 + 0.5, edge = 1.0 - max(dot(n, toEye), 0.0);
                vec3 around = mix(ground, sky, n.y * 0.5 + 0.5);
                vec3 light = around + sunlight * sun * sun;
                // A bright window of sky in smooth paint, and more of it towards the edges.
                vec3 mirrored = reflect(-toEye, n);
                float shine = pow(max(dot(n, h), 0.0), 8.0 + 120.0 * gloss) + 0.35 * smoothstep(0.25, 0.6, mirrored.y) * (0.25 + edge);
                return vec4(own.rgb * light + (sunlight * shine * gloss + sky * edge * edge * edge * rim) * own.a, own.a);
            })",
          Values({{"gloss", 0.3f}, {"rim", 0.2f}})}},
    };
    return shaders;
}

}  // namespace

// Replacing changes the entry in place. Programs that Renderer::Use already keeps are not rebuilt
// by it, so replace a shader before its first use.
void AddShader(std::string name, Shader shader) { Shaders()[std::move(name)] = std::move(shader); }

// The pointer outlasts later additions, since a std::map does not move its entries, but replacing
// the shader changes what it points to.
const Shader* FindShader(std::string_view name) {
    const auto found = Shaders().find(name);
    return found == Shaders().end() ? nullptr : &found->second;
}

}  // namespace engine
