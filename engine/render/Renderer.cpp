#include "engine/render/Renderer.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/render/BlurRounds.h"
#include "engine/render/Font.h"
#include "engine/render/Gl.h"
#include "engine/render/PageTexture.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

constexpr uint32_t None = ~0u;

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

void DescribeVertices() {
    const auto field = [](GLuint at, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(at);
        glVertexAttribPointer(at, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<void*>(offset));
    };
    field(0, 3, GL_FLOAT, offsetof(Vertex, position));
    field(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, extra));
}

/// What a box in the world covers in clip space.
std::pair<Vec2, Vec2> Cover(const Mat4& matrix, Vec3 low, Vec3 high) {
    Vec2 min(1e30f), max(-1e30f);
    const int corners = low.z == high.z ? 4 : 8;
    for (int i = 0; i < corners; ++i) {
        const Vec4 at = matrix * Vec4(i & 1 ? high.x : low.x, i & 2 ? high.y : low.y, i & 4 ? high.z : low.z, 1);
        if (at.w <= 0.0001f) return {Vec2(-1), Vec2(1)};  // reaches behind the camera: may be anywhere
        min = glm::min(min, Vec2(at) / at.w);
        max = glm::max(max, Vec2(at) / at.w);
    }
    return {min, max};
}

bool IsSeeThrough(const Material* material) { return material && material->queue >= 2500; }

/// To the ball around a model. What surrounds the eye, like a hall, counts as the farthest.
float Distance(const Model& model, const Mat4& transform, Vec3 eye) {
    const Vec3 low(transform * Vec4(model.Low(), 1)), high(transform * Vec4(model.High(), 1));
    const float distance = glm::distance(eye, (low + high) / 2.f) - glm::distance(low, high) / 2;
    return distance > 0 ? distance : INFINITY;
}

Bitmap WhitePixel() {
    Bitmap pixel(1, 1);
    std::ranges::fill(pixel.pixels, uint8_t(255));
    return pixel;
}

Mesh WholeScreen() {
    Mesh mesh;
    mesh.Quad({{-1, -1}, {2, 2}}, {0, 0}, {1, 1}, 0xffffffff);
    return mesh;
}

}  // namespace

SmoothPicture::~SmoothPicture() { Release(); }

void SmoothPicture::Release() const {
    if (!frame || made != gl::context) return;
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(2, buffers);
}

unsigned SmoothPicture::Target() const {
    if (made == gl::context && madeWidth == width && madeHeight == height) return frame;
    Release();
    made = gl::context;
    madeWidth = width;
    madeHeight = height;
    glGenRenderbuffers(2, buffers);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    const std::pair<GLenum, GLenum> uses[] = {{GL_COLOR_ATTACHMENT0, GL_RGBA8},
                                              {GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8}};
    for (size_t i = 0; i < 2; ++i) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffers[i]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, uses[i].second, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, uses[i].first, GL_RENDERBUFFER, buffers[i]);
    }
    return frame;
}

Renderer::Renderer() : white(WhitePixel()), whole(WholeScreen()) {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(2, buffers);
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    DescribeVertices();
    const auto* by = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    const std::string_view name = by ? by : "";
    smoothEdges = name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos;
}

Renderer::~Renderer() {
    for (const auto& kind : programs)
        for (const auto& [name, program] : kind) glDeleteProgram(program.name);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(2, buffers);
}

void Renderer::Draw(DrawList& list, const RenderTexture& screen) {
    batches.clear();
    passes.clear();
    indices.clear();
    shapeAt.clear();
    drawCalls = 0;

    for (const DrawList::MaskShape& shape : list.Shapes()) {
        shapeAt.push_back(uint32_t(indices.size()));
        const auto from = list.Indices().begin() + shape.shape.first;
        indices.insert(indices.end(), from, from + shape.shape.count);
    }
    const std::span<const uint32_t> sorted = list.Sorted();
    for (const View& view : list.Views()) Plan(list, sorted, view, false);
    const View overlay{.matrix = glm::ortho(0.f, float(screen.Width()), 0.f, float(screen.Height()), -1000.f, 1000.f)};
    Plan(list, sorted, overlay, true);

    static std::vector<const Texture*> textures;
    textures.clear();
    for (const Batch& batch : batches)
        if (std::ranges::find(textures, batch.state->texture) == textures.end())
            textures.push_back(batch.state->texture);
    PageTexture::DecodeTogether(textures);

    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.Vertices().size() * sizeof(Vertex)), list.Vertices().data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);

    bool first = true;
    for (const Pass& pass : passes) {
        const RenderTexture& target = pass.view.target ? *pass.view.target : screen;
        Execute(list, pass, target, &target == &screen && first);
        first = first && &target != &screen;
    }
}

/// Finds out with which draw calls a view can be drawn, and puts their indices in order.
void Renderer::Plan(DrawList& list, std::span<const uint32_t> sorted, const View& view, bool overlay) {
    const auto& commands = list.Commands();
    const size_t firstBatch = batches.size();
    next.resize(commands.size());
    for (const uint32_t number : sorted) {
        const Command& command = commands[number];
        if (command.overlay != overlay || !(view.layers >> command.layer & 1)) continue;
        next[number] = None;
        const bool alone = command.model || command.blur > 0;
        const auto [min, max] = alone ? std::pair(Vec2(-1), Vec2(1)) : Cover(view.matrix, command.min, command.max);
        if (min.x > 1 || min.y > 1 || max.x < -1 || max.y < -1) continue;

        Batch* home = nullptr;
        for (size_t i = batches.size(); !alone && i > firstBatch && i + 16 > batches.size(); --i) {
            Batch& batch = batches[i - 1];
            if (batch.state->SameState(command)) {
                home = &batch;
                break;
            }
            if (batch.min.x < max.x && batch.min.y < max.y && batch.max.x > min.x && batch.max.y > min.y) break;
        }
        if (home) {
            next[home->tail] = number;
            home->tail = number;
            home->min = glm::min(home->min, min);
            home->max = glm::max(home->max, max);
        } else {
            batches.push_back({&command, number, number, min, max, 0, 0});
        }
    }
    PutNearestFirst(list, firstBatch, view.eye);
    for (size_t i = firstBatch; i < batches.size(); ++i) {
        Batch& batch = batches[i];
        batch.first = uint32_t(indices.size());
        if (batch.state->model || batch.state->blur > 0) continue;
        for (uint32_t number = batch.head; number != None; number = next[number]) {
            const auto from = list.Indices().begin() + commands[number].first;
            indices.insert(indices.end(), from, from + commands[number].count);
        }
        batch.count = uint32_t(indices.size()) - batch.first;
    }
    // A view that only fills its picture leaves that to the next one, whose models can then have smooth edges.
    View planned = view;
    if (!passes.empty() && !view.clearColor && !overlay) {
        const View& before = passes.back().view;
        if (passes.back().firstBatch == firstBatch && before.clearColor && before.target == view.target &&
            before.viewport.position == view.viewport.position && before.viewport.size == view.viewport.size) {
            planned.clearColor = true;
            planned.background = before.background;
            passes.pop_back();
        }
    }
    passes.push_back({planned, overlay, firstBatch, batches.size()});
}

/// The order of opaque models cannot be seen, and what the near ones hide costs little.
void Renderer::PutNearestFirst(const DrawList& list, size_t firstBatch, Vec3 eye) {
    const auto isOpaque = [&](const Batch& batch) {
        const Command& command = *batch.state;
        return command.model && !IsSeeThrough(command.material) && list.ModelOf(command).tint.a >= 1;
    };
    for (auto from = batches.begin() + long(firstBatch); from != batches.end();) {
        from = std::find_if(from, batches.end(), isOpaque);
        const auto to = std::find_if_not(from, batches.end(), isOpaque);
        for (Batch& batch : std::span(from, to))
            batch.distance = Distance(*batch.state->model, list.ModelOf(*batch.state).transform, eye);
        std::ranges::stable_sort(from, to, {}, &Batch::distance);
        from = to;
    }
}

/// What lies below a blur is drawn on a smaller picture from the start: there it costs a fraction, and nobody can tell.
void Renderer::Execute(const DrawList& list, const Pass& pass, const RenderTexture& target, bool first) {
    size_t clearFrom = pass.firstBatch;
    float radius = 0;
    for (size_t i = pass.firstBatch; i < pass.lastBatch; ++i)
        if (batches[i].state->blur > 0) {
            radius = batches[i].state->blur;
            clearFrom = i + 1;
        }
    if (pass.view.blur > 0) {
        radius = pass.view.blur;
        clearFrom = pass.lastBatch;
    }

    const BlurRounds* rounds = pass.view.blur > 0 ? Single<BlurRounds>() : nullptr;
    if (rounds && rounds->fullRadius > 0) {
        // While the blur fades in, its picture is finer and its rounds are narrower.
        const float strength = std::min(radius / rounds->fullRadius, 1.f);
        const int finest = std::min(rounds->downSample, 2);  // two more pictures of the full size cost several frames
        const int downSample = std::max(int(std::round(float(rounds->downSample) * strength)), finest);
        if (halves.empty()) halves.push_back(std::make_unique<RenderTexture>(1, 1));
        RenderTexture& small = *halves.front();
        small.Resize(std::max(target.Width() / downSample, 1), std::max(target.Height() / downSample, 1));
        glDisable(GL_SCISSOR_TEST);
        if (!first && !pass.view.clearColor) Copy(target, small);
        Begin(pass, small, first);
        DrawBatches(list, pass, pass.firstBatch, clearFrom);
        for (const float size : rounds->sizes) Blur(small, size * strength * float(target.Height()) / 1080);
        Begin(pass, target, first, false);
        Copy(small, target);
    } else if (radius > 0) {
        const auto [small, deviation] = Smaller(target, radius);
        if (!first && !pass.view.clearColor) Shrink(target, *small);
        Begin(pass, *small, first);
        DrawBatches(list, pass, pass.firstBatch, clearFrom);
        Blur(*small, deviation);
        Begin(pass, target, first, false);
        Copy(*small, target);
    } else if (smoothEdges && pass.view.clearColor &&
               std::any_of(batches.begin() + long(pass.firstBatch), batches.begin() + long(pass.lastBatch),
                           [](const Batch& batch) { return batch.state->model != nullptr; })) {
        smooth.Resize(target.Width(), target.Height());
        Begin(pass, smooth, true);
        DrawBatches(list, pass, clearFrom, pass.lastBatch);
        glDisable(GL_SCISSOR_TEST);
        if (target.Target()) return Copy(smooth, target);
        resolved.Resize(target.Width(), target.Height());  // a window may store colours in another way
        Copy(smooth, resolved);
        return Copy(resolved, target);
    } else {
        Begin(pass, target, first);
    }
    DrawBatches(list, pass, clearFrom, pass.lastBatch);
    glDisable(GL_SCISSOR_TEST);
}

/// Makes a picture, or a view's part of it, the one that is drawn on.
void Renderer::Begin(const Pass& pass, const RenderTexture& target, bool first, bool clear) {
    const View& view = pass.view;
    glBindFramebuffer(GL_FRAMEBUFFER, target.Target());
    const Vec2 size(target.Width(), target.Height());
    const glm::ivec2 low(glm::round(view.viewport.Min() * size)),
        extent = glm::ivec2(glm::round(view.viewport.Max() * size)) - low;
    const bool whole = extent == glm::ivec2(size);
    glDisable(GL_SCISSOR_TEST);
    if (first && !(whole && view.clearColor)) {  // nothing of the last frame may show
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glEnable(GL_SCISSOR_TEST);
    glViewport(low.x, low.y, extent.x, extent.y);
    glScissor(low.x, low.y, extent.x, extent.y);
    if (clear && view.clearColor) {
        const Color back = view.background;
        glClearColor(back.r * back.a, back.g * back.a, back.b * back.a, back.a);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    currentMask = 0;
    depthIsOld = view.clearDepth;
}

void Renderer::DrawBatches(const DrawList& list, const Pass& pass, size_t from, size_t to) {
    const View& view = pass.view;
    for (size_t i = from; i < to; ++i) {
        const Batch& batch = batches[i];
        const Command& state = *batch.state;
        if (state.blur > 0) continue;  // a later one covers it
        SetMask(list, state, view.matrix);
        if (state.model) {
            DrawModel(list, state, view);
            continue;
        }
        std::string_view shader = state.values ? "shade" : "plain";
        if (state.material) shader = state.material->shader;
        if (state.texture && state.texture->letters) shader = "letters";
        const Program& program = Use(shader, Flat);
        Apply(program, list.scene, state.material, state.values);
        glUniformMatrix4fv(program.At("view"), 1, GL_FALSE, glm::value_ptr(view.matrix));
        Bind(state.texture);
        const bool isAmongModels = state.material && state.material->values.Has("amongModels") && !depthIsOld;
        if (isAmongModels) {
            glEnable(GL_DEPTH_TEST);
            glDepthMask(GL_FALSE);
        }
        DrawIndices(batch.first, batch.count);
        if (isAmongModels) {
            glDepthMask(GL_TRUE);
            glDisable(GL_DEPTH_TEST);
        }
    }
}

void Renderer::DrawIndices(uint32_t first, uint32_t count) {
    glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(size_t(first) * sizeof(uint32_t)));
    ++drawCalls;
}

/// Draws the shapes of a mask and of those around it into the stencil: inside all of them it counts as deep as they are
/// many.
void Renderer::SetMask(const DrawList& list, const Command& command, const Mat4& view) {
    if (command.mask == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    static std::vector<MaskId> chain;
    chain.clear();
    for (MaskId mask = command.mask; mask; mask = list.MaskParents()[mask - 1]) chain.push_back(mask);
    if (command.mask != currentMask) {
        currentMask = command.mask;
        glClear(GL_STENCIL_BUFFER_BIT);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        Program& program = Use("mask", Flat);
        glUniformMatrix4fv(program.At("view"), 1, GL_FALSE, glm::value_ptr(view));
        for (size_t depth = 0; depth < chain.size(); ++depth) {
            glStencilFunc(GL_EQUAL, GLint(depth), 255);
            for (size_t i = 0; i < list.Shapes().size(); ++i) {
                const auto& [mask, shape] = list.Shapes()[i];
                if (mask != chain[chain.size() - 1 - depth]) continue;
                Bind(shape.texture);
                DrawIndices(shapeAt[i], shape.count);
            }
        }
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
    }
    // Outside a mask still means inside the masks around it.
    const GLint depth = GLint(chain.size());
    glStencilFunc(GL_EQUAL, command.outsideMask ? depth - 1 : depth, 255);
}

void Renderer::Bind(const Texture* texture) {
    glActiveTexture(GL_TEXTURE0);
    const unsigned name = (texture ? texture : &white)->Handle();
    glBindTexture(GL_TEXTURE_2D, name);
}

void Renderer::Bind(const Model& model) {
    if (model.context == gl::context) return glBindVertexArray(model.buffers[0]);
    model.context = gl::context;
    glGenVertexArrays(1, &model.buffers[0]);
    glGenBuffers(2, &model.buffers[1]);
    glBindVertexArray(model.buffers[0]);
    glBindBuffer(GL_ARRAY_BUFFER, model.buffers[1]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, model.buffers[2]);
    const Mesh& mesh = model.mesh;
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(Vertex)), mesh.vertices.data(),
                 GL_STATIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * sizeof(uint32_t)), mesh.indices.data(),
                 GL_STATIC_DRAW);
    DescribeVertices();
}

void Renderer::DrawModel(const DrawList& list, const Command& command, const View& view) {
    const auto& [transform, tint] = list.ModelOf(command);
    const Lighting& light = list.light;
    const Kind kind = list.scene.GetVector("fogRange").y > 0 ? SolidInFog : Solid;
    const Program& program = Use(command.material ? std::string_view(command.material->shader) : "lit", kind);
    Apply(program, list.scene, command.material, command.values);
    const auto set = [&](const char* name, Vec3 value) { glUniform3fv(program.At(name), 1, glm::value_ptr(value)); };
    glUniformMatrix4fv(program.At("view"), 1, GL_FALSE, glm::value_ptr(view.matrix));
    glUniformMatrix4fv(program.At("world"), 1, GL_FALSE, glm::value_ptr(transform));
    // A scale of 0 has no inverse; then the directions as they are must do.
    const glm::mat3 turn(transform), turned = glm::determinant(turn) != 0 ? glm::transpose(glm::inverse(turn)) : turn;
    glUniformMatrix3fv(program.At("turn"), 1, GL_FALSE, glm::value_ptr(turned));
    glUniform4f(program.At("tint"), tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a);
    set("eye", view.eye);
    set("toLight", -glm::normalize(light.direction));
    set("sunlight", {light.sun.r, light.sun.g, light.sun.b});
    set("sky", {light.sky.r, light.sky.g, light.sky.b});
    set("ground", {light.ground.r, light.ground.g, light.ground.b});
    Bind(command.texture);

    if (std::exchange(depthIsOld, false)) glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);  // a second coat of the same model shows
    const bool seeThrough = IsSeeThrough(command.material);
    if (!seeThrough && tint.a >= 1) glDisable(GL_BLEND);  // costs less
    glDepthMask(!seeThrough);                             // hides nothing that lies behind and comes later
    // A mirrored thing shows its triangles the other way round.
    glEnable(GL_CULL_FACE);
    const bool farSide = command.material && command.material->shader == "outline";
    glFrontFace((glm::determinant(turn) < 0) != farSide ? GL_CW : GL_CCW);
    Bind(*command.model);
    const Model::Section& section = command.model->Sections()[command.count];
    DrawIndices(section.first, section.count);
    glBindVertexArray(arrays);
    glDepthMask(GL_TRUE);
    glEnable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
}

/// The picture on which a blur of a target is made: halved until a small Gaussian does, whose deviation comes along.
std::pair<const RenderTexture*, float> Renderer::Smaller(const RenderTexture& target, float radius) {
    float deviation = radius * float(target.Height()) / 1080;
    const RenderTexture* last = &target;
    for (size_t i = 0; i == 0 || deviation > 3; ++i) {
        if (i == halves.size()) halves.push_back(std::make_unique<RenderTexture>(1, 1));
        halves[i]->Resize(std::max(last->Width() / 2, 1), std::max(last->Height() / 2, 1));
        last = halves[i].get();
        deviation /= 2;
    }
    return {last, deviation};
}

void Renderer::Copy(const RenderTexture& from, const RenderTexture& to) {
    const unsigned source = from.Target(), drain = to.Target();  // making one binds it, so both come first
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, drain);
    glBlitFramebuffer(0, 0, from.Width(), from.Height(), 0, 0, to.Width(), to.Height(), GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, drain);
}

/// Through all the halves, so that each pixel counts.
void Renderer::Shrink(const RenderTexture& target, const RenderTexture& small) {
    glDisable(GL_SCISSOR_TEST);
    const RenderTexture* last = &target;
    for (size_t i = 0; last != &small; last = halves[i++].get()) Copy(*last, *halves[i]);
}

void Renderer::Blur(const RenderTexture& picture, float deviation) {
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    turned.Resize(picture.Width(), picture.Height());
    const float stretch = std::max(deviation / 3, 1.f);  // a wide blur looks at as many places, further apart
    DrawWhole(picture, turned, {stretch / float(picture.Width()), 0}, deviation / stretch);
    DrawWhole(turned, picture, {0, stretch / float(picture.Height())}, deviation / stretch);
}

void Renderer::DrawWhole(const RenderTexture& from, const RenderTexture& to, Vec2 stride, float deviation) {
    const Program& program = Use("blur", Flat);
    glUniformMatrix4fv(program.At("view"), 1, GL_FALSE, glm::value_ptr(Mat4(1)));
    glUniform2f(program.At("stride"), stride.x, stride.y);
    // Distances and weights. Between two pixels the sampler mixes them, so each look weighs two.
    std::array<Vec2, 5> taps{Vec2(0, 1)};
    int count = 1;
    float total = 1;
    const auto weigh = [&](float distance) { return std::exp(distance * distance / (-2 * deviation * deviation)); };
    for (float i = 1; i < deviation * 2.6f && count < 5; i += 2, ++count) {
        const float near = weigh(i), far = weigh(i + 1);
        taps[size_t(count)] = {i + far / (near + far), near + far};
        total += 2 * (near + far);
    }
    for (Vec2& tap : taps) tap.y /= total;
    glUniform2fv(program.At("taps[0]"), 5, glm::value_ptr(taps[0]));
    glUniform1i(program.At("count"), count);
    glBindFramebuffer(GL_FRAMEBUFFER, to.Target());
    Bind(&from);
    glViewport(0, 0, to.Width(), to.Height());
    glDisable(GL_BLEND);
    Bind(whole);
    DrawIndices(0, 6);
    glBindVertexArray(arrays);
    glEnable(GL_BLEND);
}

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
