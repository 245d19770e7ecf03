// The renderer's shaders: how they are put together, compiled and given their values.
#include <glm/gtc/type_ptr.hpp>

#include "engine/core/Log.h"
#include "engine/render/Font.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

// For shapes whose corners are already in world space, so that `view` alone places them. `extra`
// goes through unchanged for "letters" to read. Location 3 holds it here but holds the normal in
// ModelVertex, so a mesh must be laid out for the shader that draws it.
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

// Normals arrive packed into 0 to 1 and are unpacked to -1 to 1, so a stored 0.5 means 0. An
// `outlineWidth` above 0 pushes each corner out along its normal, then borrows the depth of a
// point 14 widths farther from the eye: at a width of 0.02 that is 0.28 units. Multiplying by
// gl_Position.w cancels the later division by w, so only the depth changes and not the place on
// the screen.
constexpr const char* ModelVertex = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
layout(location = 3) in vec4 normalIn;
uniform mat4 view, world;
uniform mat3 turn;
uniform vec4 tint;
uniform vec3 eye;
uniform float outlineWidth;
out vec2 uv;
out vec4 color;
out vec3 normal, place, local;
void main() {
    vec4 at = world * vec4(position, 1.0);
    uv = uvIn, color = colorIn * tint, normal = turn * (normalIn.xyz * 2.0 - 1.0), place = at.xyz, local = position;
    if (outlineWidth > 0.0) at.xyz += normalize(normal) * outlineWidth;
    gl_Position = view * at;
    if (outlineWidth > 0.0) {  // deep enough to show around the model, and not along each of its parts
        vec4 behind = view * vec4(at.xyz + normalize(at.xyz - eye) * outlineWidth * 14.0, 1.0);
        gl_Position.z = behind.z / behind.w * gl_Position.w;
    }
})";

// What a flat shader's source may use. Make() puts the source right behind this text, so these
// names are already declared there and must not be declared again.
constexpr const char* FlatHead = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec2 uv;
in vec4 color;
in vec4 extra;
out vec4 result;
)";

// The same for models, with light and the place in the world added. There is no `extra` here, so a
// source that reads it, like "letters", compiles only as Flat.
constexpr const char* ModelHead = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
uniform vec3 eye, toLight, sunlight, sky, ground;
in vec2 uv;
in vec4 color;
in vec3 normal, place, local;
out vec4 result;
)";

// The line break keeps `main` off the last line of the source, which may end in a comment.
constexpr const char* PlainTail = "\nvoid main() { result = Shade(color, uv); }";

// With a fogRange of (10, 0.05) fog begins 10 units from the eye, is half at 20 and full at 30.
// The fog colour is multiplied by the alpha because `result` already is; otherwise see-through
// parts would glow in the fog. Both uniforms are filled by name, like those of a shader's source.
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

}  // namespace

// Needs a current GL context. The caller owns the program it gets; 0 means failure, which is
// already in the log. Compiling is not checked by itself, because a stage that did not compile
// makes the linking fail too.
GLuint gl::Compile(std::string_view name, const std::string& vertex, const std::string& fragment) {
    const GLuint program = glCreateProgram();
    for (const auto& [kind, source] :
         {std::pair(GL_VERTEX_SHADER, &vertex), std::pair(GL_FRAGMENT_SHADER, &fragment)}) {
        const GLuint shader = glCreateShader(kind);
        const char* text = source->c_str();
        glShaderSource(shader, 1, &text, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        // This only marks the shader: GL keeps it while it is attached. Its log can therefore
        // still be read below, and it goes away together with the program.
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
    // Stops at the first stage that has something to say, so a later one cannot overwrite its
    // message.
    for (GLsizei i = 0; i < count && !log[0]; ++i) glGetShaderInfoLog(shaders[i], sizeof log, nullptr, log);
    Log::Error("The shader \"{}\" does not work: {}", name, log);
    glDeleteProgram(program);
    return 0;
}

// Null is an ordinary answer: scenes and materials may carry values that this program does not
// read, and GL does not list uniforms that have no effect. The pointer holds only as long as
// `uniforms` does not grow, which it does in Make().
Renderer::Uniform* Renderer::Program::Find(std::string_view uniform) {
    const auto found = std::ranges::find(uniforms, uniform, &Uniform::name);
    return found == uniforms.end() ? nullptr : &*found;
}

// Builds one program and lists its uniforms. The renderer's own shaders come before added ones of
// the same name. A name that is unknown or a source that fails ends as "plain", so there is still
// something to draw with.
Renderer::Program Renderer::Make(std::string_view shader, Kind kind) {
    Program program;
    const auto compile = [&](const std::string& source) {
        if (kind == Flat) return gl::Compile(shader, FlatVertex, FlatHead + source + PlainTail);
        return gl::Compile(shader, ModelVertex, ModelHead + source + (kind == SolidInFog ? FogTail : PlainTail));
    };
    const Shader* known = FindShader(shader);
    if (const auto own = OwnShaders.find(shader); own != OwnShaders.end())
        program.name = compile(own->second);
    else if (known)
        program.name = compile(known->source);
    else
        Log::Error("No shader is called \"{}\".", shader);
    // FindShader cannot give null here: Shaders() starts out with "plain", and entries are
    // replaced but not removed.
    if (!program.name) program.name = compile(FindShader("plain")->source);

    const std::pair<const char*, int*> ours[] = {
        {"view", &program.view},         {"world", &program.world}, {"turn", &program.turn},
        {"tint", &program.tint},         {"eye", &program.eye},     {"toLight", &program.toLight},
        {"sunlight", &program.sunlight}, {"sky", &program.sky},     {"ground", &program.ground}};
    // A uniform that the program lacks gets the place -1. That is usual for flat programs, which
    // have `view` but no light.
    for (const auto& [name, place] : ours) *place = glGetUniformLocation(program.name, name);
    // glUniform1i below writes to the program in use, so this must come first. Noting it in
    // programInUse keeps Use() from switching again.
    glUseProgram(programInUse = program.name);
    GLint count = 0;
    glGetProgramiv(program.name, GL_ACTIVE_UNIFORMS, &count);
    // `unit` is raised before it is used, so a shader's own textures get 1, 2 and so on. Unit 0 is
    // left to `picture`, whose sampler starts at 0 and is not set here.
    for (GLint i = 0, unit = 0; i < count; ++i) {
        char name[100] = "";
        GLint length = 0;
        GLenum type = 0;
        // `length` receives the number of elements of an array, not of letters in the name. An
        // array is listed under its first element, such as "taps[0]".
        glGetActiveUniform(program.name, GLuint(i), sizeof name, nullptr, &length, &type, name);
        const auto isThis = [&](const auto& own) { return name == std::string_view(own.first); };
        // These are set through their own places, so values of the same name in a scene or
        // material do not reach them.
        if (name == std::string_view("picture") || std::ranges::any_of(ours, isThis)) continue;
        Uniform& uniform = program.uniforms.emplace_back(Uniform{name, glGetUniformLocation(program.name, name), type});
        if (type == GL_SAMPLER_2D) glUniform1i(uniform.place, uniform.unit = ++unit);
        if (!known) continue;
        for (const auto& value : known->defaults.Entries())
            if (value.name == uniform.name) uniform.own = value.value;
    }
    return program;
}

// Compiles at the first use of a name with a kind and keeps the result. A fallback is kept under
// the name asked for as well, so a bad shader is reported once for each kind and not at each draw.
Renderer::Program& Renderer::Use(std::string_view shader, Kind kind) {
    auto found = programs[kind].find(shader);
    if (found == programs[kind].end())
        found = programs[kind].try_emplace(std::string(shader), Make(shader, kind)).first;
    if (programInUse != found->second.name) glUseProgram(programInUse = found->second.name);
    return found->second;
}

/// Gives a program, which is in use, what is the same for all that a view shows.
void Renderer::Prepare(Program& program, const DrawList& list, const View& view) {
    // Marks the program as prepared in the same step as it checks, so further calls return here
    // until viewsBegun changes.
    if (std::exchange(program.preparedFor, viewsBegun) == viewsBegun) return;
    // Starts again from the shader's defaults, so that nothing stays behind from the scene of an
    // earlier view.
    for (Uniform& uniform : program.uniforms) {
        uniform.base = uniform.own;
        uniform.baseTexture = nullptr;
    }
    for (const auto& [name, value, texture, file] : list.scene.Entries())
        if (Uniform* uniform = program.Find(name)) {
            uniform->base = value;
            uniform->baseTexture = texture;
        }
    const auto set = [](int place, Vec3 value) {
        if (place >= 0) glUniform3fv(place, 1, glm::value_ptr(value));
    };
    const auto setColor = [&](int place, Color color) { set(place, {color.r, color.g, color.b}); };
    // GL_FALSE, because glm stores matrices by columns, just as GL reads them.
    glUniformMatrix4fv(program.view, 1, GL_FALSE, glm::value_ptr(view.matrix));
    set(program.eye, view.eye);
    set(program.toLight, -glm::normalize(list.light.direction));
    setColor(program.sunlight, list.light.sun);
    setColor(program.sky, list.light.sky);
    setColor(program.ground, list.light.ground);
}

/// Lays the material's and the renderer's own values over those of shader and scene, and sends what has changed since
/// the last thing drawn.
void Renderer::Apply(Program& program, const Material* material, const MaterialValues* values) {
    // Each draw starts from the base of the view; otherwise a value set by one material would stay
    // for the next that does not name it.
    for (Uniform& uniform : program.uniforms) {
        uniform.next = uniform.base;
        uniform.nextTexture = uniform.baseTexture;
    }
    // The later layer wins. If `gloss` is 0.3 by default, 0.5 in the scene and 0.8 in the
    // material, 0.8 is sent; the next draw without a material goes back to 0.5.
    for (const MaterialValues* layer : {material ? &material->values : nullptr, values}) {
        if (!layer) continue;
        for (const auto& [name, value, texture, file] : layer->Entries())
            if (Uniform* uniform = program.Find(name)) {
                uniform->next = value;
                uniform->nextTexture = texture;
            }
    }
    for (Uniform& uniform : program.uniforms) {
        if (uniform.type == GL_SAMPLER_2D) {
            // Textures are bound each time, without a look at `sent`: units are shared by all
            // programs, so another one may have changed them.
            Bind(uniform.nextTexture, uniform.unit);
            continue;
        }
        // GL keeps the numbers of each program while others are in use, so `sent` stays true
        // across switches. Setting such a uniform elsewhere without updating `sent` would break
        // this.
        if (uniform.sent == uniform.next) continue;
        const Vec4 value = uniform.sent = uniform.next;
        // Values are held as four floats, of which the type takes as many as it needs. Other
        // types, like the int `count` of "blur", are not sent from here.
        switch (uniform.type) {
            case GL_FLOAT: glUniform1f(uniform.place, value.x); break;
            case GL_FLOAT_VEC2: glUniform2f(uniform.place, value.x, value.y); break;
            case GL_FLOAT_VEC3: glUniform3f(uniform.place, value.x, value.y, value.z); break;
            case GL_FLOAT_VEC4: glUniform4f(uniform.place, value.x, value.y, value.z, value.w); break;
            default: break;
        }
    }
}

}  // namespace engine
