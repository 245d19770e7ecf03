// The renderer's shaders: how they are put together, compiled and given their values.
#include "engine/core/Log.h"
#include "engine/render/Font.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

constexpr const char* FlatVertex = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in vec4 extraIn;
uniform mat4 view;
out vec2 uv;
out vec4 color;
out vec4 extra;
void main() {
    uv = uvIn, color = colorIn, extra = extraIn;
    gl_Position = view * vec4(position, 1.0);
})";

constexpr const char* ModelVertex = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in vec4 normalIn;
uniform mat4 view, world;
uniform mat3 turn;
uniform vec4 tint;
uniform float outlineWidth;
out vec2 uv;
out vec4 color;
out vec3 normal, place, local;
void main() {
    vec4 at = world * vec4(position, 1.0);
    uv = uvIn, color = colorIn * tint, normal = turn * (normalIn.xyz * 2.0 - 1.0), place = at.xyz, local = position;
    if (outlineWidth > 0.0) at.xyz += normalize(normal) * outlineWidth;
    gl_Position = view * at;
})";

constexpr const char* FlatHead = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 uv;
in vec4 color;
in vec4 extra;
out vec4 result;
)";

constexpr const char* ModelHead = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec3 eye, toLight, sunlight, sky, ground;
in vec2 uv;
in vec4 color;
in vec3 normal, place, local;
out vec4 result;
)";

constexpr const char* PlainTail = "\nvoid main() { result = Shade(color, uv); }";

constexpr const char* FogTail = R"(
uniform vec4 fogColor;
uniform vec2 fogRange;  // where it begins, and how much denser each unit is
void main() {
    result = Shade(color, uv);
    float fog = clamp((distance(eye, place) - fogRange.x) * fogRange.y, 0.0, 1.0);
    result.rgb = mix(result.rgb, fogColor.rgb * result.a, fog);
})";

// Shaders of the renderer itself.
const std::map<std::string, std::string, std::less<>> OwnShaders{
    // The atlas holds distances to a letter's edge: 0.5 is on it. `extra` moves the edge and softens it.
    {"letters", R"(
        vec4 Shade(vec4 color, vec2 uv) {
            vec2 across = vec2(dFdx(uv.x), dFdy(uv.x)) * float(textureSize(picture, 0).x);
            float blurred = max(length(across) * 0.8 / )" +
                    std::to_string(2 * LetterSpread) + R"(.0, extra.y), distance = texture(picture, uv).r;
            return color * clamp((distance - extra.x) / blurred + 0.5, 0.0, 1.0);
        })"},
    {"mask", R"(
        vec4 Shade(vec4 color, vec2 uv) {
            if (texture(picture, uv).a * color.a < 0.5) discard;
            return vec4(0.0);
        })"},
    // One direction of a Gaussian; its first tap is the middle, the others stand for both sides.
    {"blur", R"(
        uniform vec2 stride;
        uniform vec2 taps[5];
        uniform int count;
        vec4 Shade(vec4 color, vec2 uv) {
            vec4 sum = texture(picture, uv) * taps[0].y;
            for (int i = 1; i < count; ++i) {
                vec2 away = stride * taps[i].x;
                sum += (texture(picture, uv + away) + texture(picture, uv - away)) * taps[i].y;
            }
            return sum;
        })"},
};

unsigned Compile(std::string_view name, const std::string& vertex, const std::string& fragment) {
    const GLuint program = glCreateProgram();
    for (const auto& [kind, source] :
         {std::pair(GL_VERTEX_SHADER, &vertex), std::pair(GL_FRAGMENT_SHADER, &fragment)}) {
        const GLuint shader = glCreateShader(kind);
        const char* text = source->c_str();
        glShaderSource(shader, 1, &text, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked) return program;
    char log[1000] = "";
    GLuint shaders[2] = {};
    GLsizei count = 0;
    glGetAttachedShaders(program, 2, &count, shaders);
    for (GLsizei i = 0; i < count && !log[0]; ++i) glGetShaderInfoLog(shaders[i], sizeof log, nullptr, log);
    Log::Error("The shader \"{}\" does not work: {}", name, log);
    glDeleteProgram(program);
    return 0;
}

}  // namespace

int Renderer::Program::At(std::string_view uniform) const {
    const auto found = uniforms.find(uniform);
    return found == uniforms.end() ? -1 : found->second.place;
}

Renderer::Program& Renderer::Use(std::string_view shader, Kind kind) {
    auto found = programs[kind].find(shader);
    if (found == programs[kind].end()) {
        found = programs[kind].try_emplace(std::string(shader)).first;
        Program& program = found->second;
        const auto compile = [&](const std::string& source) {
            if (kind == Flat) return Compile(shader, FlatVertex, FlatHead + source + PlainTail);
            return Compile(shader, ModelVertex, ModelHead + source + (kind == SolidInFog ? FogTail : PlainTail));
        };
        const Shader* known = FindShader(shader);
        if (const auto own = OwnShaders.find(shader); own != OwnShaders.end()) {
            program.name = compile(own->second);
        } else if (known) {
            program.name = compile(known->source);
            program.defaults = known->defaults;
        } else {
            Log::Error("No shader is called \"{}\".", shader);
        }
        if (!program.name) program.name = compile(FindShader("plain")->source);
        GLint count = 0;
        glGetProgramiv(program.name, GL_ACTIVE_UNIFORMS, &count);
        for (GLint i = 0; i < count; ++i) {
            char name[100] = "";
            GLint length = 0;
            GLenum type = 0;
            glGetActiveUniform(program.name, GLuint(i), sizeof name, nullptr, &length, &type, name);
            program.uniforms[name] = {glGetUniformLocation(program.name, name), type};
            // Else a value would stay from the last thing drawn; a texture without one is white.
            if (name != std::string_view("picture") && !program.defaults.Has(name)) program.defaults.Set(name, Vec4(0));
        }
    }
    glUseProgram(found->second.name);
    return found->second;
}

/// Fills the shader's uniforms: its defaults, over them the scene's, the material's and the renderer's own values.
void Renderer::Apply(const Program& program, const MaterialValues& scene, const Material* material,
                     const MaterialValues* values) {
    int unit = 0;
    for (const MaterialValues* layer : {&program.defaults, &scene, material ? &material->values : nullptr, values}) {
        if (!layer) continue;
        for (const auto& [name, value, texture, file] : layer->Entries()) {
            const auto found = program.uniforms.find(name);
            if (found == program.uniforms.end()) continue;
            const auto [place, type] = found->second;
            switch (type) {
                case GL_FLOAT: glUniform1f(place, value.x); break;
                case GL_FLOAT_VEC2: glUniform2f(place, value.x, value.y); break;
                case GL_FLOAT_VEC3: glUniform3f(place, value.x, value.y, value.z); break;
                case GL_FLOAT_VEC4: glUniform4f(place, value.x, value.y, value.z, value.w); break;
                case GL_SAMPLER_2D: {
                    glActiveTexture(GLenum(GL_TEXTURE0 + ++unit));  // first: new pixels are bound when they are sent
                    const unsigned handle = (texture ? texture : &white)->Handle();
                    glBindTexture(GL_TEXTURE_2D, handle);
                    glUniform1i(place, unit);
                    break;
                }
                default: break;
            }
        }
    }
}

}  // namespace engine
