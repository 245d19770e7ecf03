#include "engine/render/TexturePass.h"

#include "engine/core/Application.h"
#include "engine/render/Gl.h"
#include "engine/render/Shaders.h"

namespace engine::TexturePass {

namespace {

constexpr const char* VertexSource = R"(#version 300 es
    layout(location = 0) in vec3 world;
    layout(location = 1) in vec4 uvs;
    uniform vec4 _Channel;
    out vec3 place;
    out vec2 at;
    void main() {
        place = world;
        at = _Channel.y > 0.5 ? uvs.zw : uvs.xy;
        gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
    })";

constexpr const char* Head = R"(#version 300 es
precision highp float;
in vec3 place;
in vec2 at;
out vec4 result;
)";
constexpr const char* Tail = "\nvoid main() { result = Shade(vec4(1.0), at); }";

struct Corner {
    Vec3 world;
    Vec4 uvs;
};

/// They go with their context, which goes with the run.
PerRun<std::map<std::string, GLuint>> programs;

GLuint ProgramOf(const std::string& name) {
    const Shader* shader = FindShader(name);
    if (!shader) return 0;
    const auto [program, isNew] = programs->try_emplace(name);
    if (isNew) program->second = gl::Compile("TexturePass " + name, VertexSource, Head + shader->source + Tail);
    return program->second;
}

void SetValues(GLuint program, const MaterialValues& values) {
    GLint count = 0, unit = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[100] = "";
        GLint length = 0;
        GLenum type = 0;
        glGetActiveUniform(program, GLuint(i), sizeof name, nullptr, &length, &type, name);
        const GLint place = glGetUniformLocation(program, name);
        const Vec4 value = values.GetVector(name);
        if (type == GL_FLOAT) glUniform1f(place, value.x);
        if (type == GL_FLOAT_VEC4) glUniform4f(place, value.x, value.y, value.z, value.w);
        if (type != GL_SAMPLER_2D) continue;
        const auto entry = std::ranges::find(values.Entries(), std::string_view(name), &MaterialValues::Entry::name);
        glActiveTexture(GLenum(GL_TEXTURE0 + ++unit));
        glBindTexture(GL_TEXTURE_2D, entry != values.Entries().end() && entry->texture ? entry->texture->Handle() : 0);
        glUniform1i(place, unit);
    }
    glActiveTexture(GL_TEXTURE0);
}

/// Makes a texture the target for a while, with all switched off that would keep or mix what is drawn.
class Aim {
public:
    explicit Aim(const RenderTexture& target) {
        target.Changed();
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame_);
        glGetIntegerv(GL_VERTEX_ARRAY_BINDING, &array_);
        glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &buffer_);
        glBindFramebuffer(GL_FRAMEBUFFER, target.Target());
        glViewport(0, 0, target.Width(), target.Height());
        for (const GLenum test : {GL_BLEND, GL_DEPTH_TEST, GL_CULL_FACE, GL_SCISSOR_TEST, GL_STENCIL_TEST})
            if (glIsEnabled(test)) glDisable(wereOn_.emplace_back(test));
    }
    Aim(const Aim&) = delete;
    ~Aim() {
        for (const GLenum test : wereOn_) glEnable(test);
        glBindVertexArray(GLuint(array_));
        glBindBuffer(GL_ARRAY_BUFFER, GLuint(buffer_));
        glBindFramebuffer(GL_FRAMEBUFFER, GLuint(frame_));
    }

private:
    GLint frame_ = 0, array_ = 0, buffer_ = 0;
    std::vector<GLenum> wereOn_;
};

void Draw(const RenderTexture& target, const std::vector<Corner>& corners, const Material& material) {
    const GLuint program = gl::context ? ProgramOf(material.shader) : 0;
    if (!program) return;
    const Aim aim(target);
    glUseProgram(program);
    SetValues(program, material.values);
    GLuint array = 0, buffer = 0;
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &buffer);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Corner)), corners.data(), GL_STREAM_DRAW);
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
    glVertexAttribPointer(1, 4, GL_FLOAT, GL_FALSE, sizeof(Corner), reinterpret_cast<void*>(offsetof(Corner, uvs)));
    glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size()));
    glDeleteBuffers(1, &buffer);
    glDeleteVertexArrays(1, &array);
}

}  // namespace

void Clear(const RenderTexture& target, Color color) {
    if (!gl::context) return;
    const Aim aim(target);
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Blit(const RenderTexture& target, const Material& material) {
    Draw(target, {{Vec3(0), {0, 0, 0, 0}}, {Vec3(0), {2, 0, 2, 0}}, {Vec3(0), {0, 2, 0, 2}}}, material);
}

void DrawUnwrapped(const RenderTexture& target, const Model& model, size_t section, const Mat4& world,
                   const Material& material, std::span<const Vec2> secondUvs) {
    const Mesh& mesh = model.Geometry();
    const Model::Section& stretch = model.Sections().at(section);
    std::vector<Corner> corners;
    for (const uint32_t index : std::span(mesh.indices).subspan(stretch.first, stretch.count)) {
        const Vertex& vertex = mesh.vertices[index];
        corners.push_back({Vec3(world * Vec4(vertex.position, 1)),
                           {vertex.uv, index < secondUvs.size() ? secondUvs[index] : vertex.uv}});
    }
    Draw(target, corners, material);
}

}  // namespace engine::TexturePass
