/*
 * Turns a draw list into OpenGL calls. A frame is first planned into passes and batches, then its
 * vertices and indices go to the driver, and then each pass is drawn or its kept picture copied. A
 * target must be begun before batches are drawn on it, for that resets the notes on mask, depth
 * and bound textures by which later steps skip repeated work. Batches and indices are rebuilt for
 * each list, while scratch pictures and the buffers of models outlive it.
 */
#include "engine/render/Renderer.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <ranges>

#include "engine/render/Gl.h"
#include "engine/render/PageTexture.h"

namespace engine {
namespace {

constexpr size_t mostScratches = 24;   // more are left over from sizes that the window had
constexpr int pixelsAtOnce = 1 << 20;  // of new pages in a frame behind a curtain, unless one alone has more

void DescribeVertices() {
    const auto field = [](GLuint at, GLint size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(at);
        // Bytes are normalised, so 255 reaches the shader as 1.0. The offset refers to whatever is
        // bound to GL_ARRAY_BUFFER at this moment, so the right buffer must be bound before.
        glVertexAttribPointer(at, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<void*>(offset));
    };
    field(0, 3, GL_FLOAT, offsetof(Vertex, position));
    field(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    field(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, extra));
}

// Takes the place of a missing texture in `Bind`, so that drawing without one needs no special
// case there.
Bitmap WhitePixel() {
    Bitmap pixel(1, 1);
    std::ranges::fill(pixel.pixels, uint8_t(255));
    return pixel;
}

/// What smooth edges cost there is three times the rest.
bool DrawsByProcessor() {
    const auto* by = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    std::string name = by ? by : "";
    // The cast matters: `tolower` is undefined for a negative `char`.
    for (char& letter : name) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    constexpr std::string_view known[] = {"llvmpipe", "softpipe",    "swrast",       "software",
                                          "lavapipe", "swiftshader", "basic render", "openswr"};
    return std::ranges::any_of(known, [&](std::string_view one) { return name.find(one) != name.npos; });
}

Mesh WholeScreen() {
    Mesh mesh;
    mesh.Quad({{-1, -1}, {2, 2}}, {0, 0}, {1, 1}, 0xffffffff);
    return mesh;
}

}  // namespace

Renderer::Renderer() : white(WhitePixel()), whole(WholeScreen()) {
    glGenVertexArrays(1, &arrays);
    glGenBuffers(2, buffers);
    // The vertex array remembers the index buffer and the layout, but not the binding of
    // GL_ARRAY_BUFFER itself, which is why `DrawViews` binds that again before it uploads.
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    DescribeVertices();
    glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    smoothEdges = !DrawsByProcessor();
}

Renderer::~Renderer() {
    for (const auto& kind : programs)
        for (const auto& [name, program] : kind) glDeleteProgram(program.name);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(2, buffers);
}

void Renderer::Draw(DrawList& list, const RenderTexture& screen, bool behindCurtain) {
    // Done only before a frame: passes hold references into this map while they draw.
    if (scratches.size() > mostScratches) scratches.clear();
    // Holds for this call alone, so a rehearsal, which goes straight to `DrawViews`, leaves no
    // page out.
    isBehindCurtain = behindCurtain;
    hasSentPages = false;
    DrawViews(list, screen);
    isBehindCurtain = false;
}

/// From the top down, for what lies there may belong to the curtain.
void Renderer::LeaveOutPages() {
    static std::vector<const Texture*> sent;
    sent.clear();
    // The first waiting page goes whatever its size. With room for 1048576 pixels, a page of 1024
    // x 1024 uses up all of it and one of 512 x 512 below must wait. A page too large for what
    // remains does not stop a smaller one further down.
    int room = pixelsAtOnce;
    for (Batch& batch : batches | std::views::reverse) {
        const Texture* page = batch.state->texture;
        // Further batches with a page already chosen cost nothing and stay in.
        if (!page || !page->IsWaiting() || std::ranges::count(sent, page)) continue;
        const int pixels = page->Width() * page->Height();
        batch.isLeftOut = !sent.empty() && pixels > room;
        if (batch.isLeftOut) continue;
        room -= pixels;
        sent.push_back(page);
    }
    hasSentPages = !sent.empty();
}

void Renderer::DrawViews(DrawList& list, const RenderTexture& screen) {
    batches.clear();
    passes.clear();
    indices.clear();
    shapeAt.clear();
    drawCalls = 0;

    // Mask shapes go to the front of the index buffer, and `shapeAt` notes where each begins,
    // since `SetMask` may draw them many times.
    for (const DrawList::MaskShape& shape : list.Shapes()) {
        shapeAt.push_back(uint32_t(indices.size()));
        const auto from = list.Indices().begin() + shape.shape.first;
        indices.insert(indices.end(), from, from + shape.shape.count);
    }
    const std::span<const uint32_t> sorted = list.Sorted();
    for (const View& view : list.Views()) Plan(list, sorted, view, false);
    // One unit is one pixel here, counted from the lower left corner. Planned last, the overlay
    // lands on top of the views.
    const View overlay{.matrix = glm::ortho(0.f, float(screen.Width()), 0.f, float(screen.Height()), -1000.f, 1000.f)};
    Plan(list, sorted, overlay, true);

    // Must come before the decoding below, which skips the pages left out.
    if (isBehindCurtain) LeaveOutPages();
    static std::vector<const Texture*> textures;
    textures.clear();
    for (const Batch& batch : batches)
        if (!batch.isLeftOut && std::ranges::find(textures, batch.state->texture) == textures.end())
            textures.push_back(batch.state->texture);
    PageTexture::DecodeTogether(textures);

    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.Vertices().size() * sizeof(Vertex)), list.Vertices().data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
    glEnable(GL_BLEND);
    // Colours have to come multiplied by their alpha: half-clear red is (0.5, 0, 0, 0.5) and gives
    // (1, 0.5, 0.5) over white.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);

    programInUse = 0;
    kept.resize(passes.size());
    bool first = true;
    for (size_t i = 0; i < passes.size(); ++i) {
        const Pass& pass = passes[i];
        const RenderTexture& target = pass.view.target ? *pass.view.target : screen;
        // A pass that may not be kept also loses its old picture, so nothing outdated can return
        // when its number is used again.
        if (!MayKeep(i, target, screen))
            kept[i] = nullptr;
        else if (const RenderTexture* picture = KeptPicture(list, i, target)) {
            Copy(*picture, target);
            first = false;
            continue;
        }
        Execute(list, pass, target, &target == &screen && first);
        // Stays true until something has reached the screen; passes with a target of their own do
        // not count.
        first = first && &target != &screen;
    }
}

/// Makes a picture, or a view's part of it, the one that is drawn on.
void Renderer::Begin(const Pass& pass, const RenderTexture& target, bool first, bool clear) {
    const View& view = pass.view;
    glBindFramebuffer(GL_FRAMEBUFFER, target.DeepTarget());
    target.Changed();
    const Vec2 size(target.Width(), target.Height());
    // Edges are rounded rather than sizes, so neighbours leave no gap: thirds of 100 pixels meet
    // at 33 and 67, and are 33, 34 and 33 wide.
    const glm::ivec2 low(glm::round(view.viewport.Min() * size)),
        extent = glm::ivec2(glm::round(view.viewport.Max() * size)) - low;
    const bool whole = extent == glm::ivec2(size);
    glDisable(GL_SCISSOR_TEST);
    // Runs without the scissor, which would confine the clearing to the view's part. A whole view
    // with a clear colour needs no black: it is cleared below or, when `clear` is false, covered
    // by the picture that the caller copies.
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
    // The stencil of this target holds no mask that `SetMask` could rely on.
    currentMask = 0;
    // The clearing itself waits for the first model, so a view without models never pays for it.
    depthIsOld = view.clearDepth;
    ++viewsBegun;
    bound = {};
    unitInUse = -1;
}

void Renderer::DrawBatches(const DrawList& list, const Pass& pass, size_t from, size_t to) {
    const View& view = pass.view;
    for (size_t i = from; i < to; ++i) {
        const Batch& batch = batches[i];
        const Command& state = *batch.state;
        if (state.blur > 0 || batch.isLeftOut) continue;  // a later one covers a blur
        // Before the shader is chosen, because building a mask switches to another program and
        // binds the textures of its shapes.
        SetMask(list, state, view.matrix);
        if (state.model) {
            DrawModel(list, state, view);
            continue;
        }
        std::string_view shader = state.values ? "shade" : "plain";
        if (state.material) shader = state.material->shader;
        // Letters win over the shader of a material, whose values are still applied.
        if (state.texture && state.texture->letters) shader = "letters";
        Program& program = Use(shader, Flat);
        Prepare(program, list, view);
        Apply(program, state.material, state.values);
        Bind(state.texture);
        // Tests against the depth of models without adding to it. While the depth is old there is
        // nothing valid to test against, so the batch is drawn plainly.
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
    // OpenGL wants the offset in bytes: index 6 starts at 24.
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
    // Mask numbers start at 1, with 0 for none, hence the - 1. The chain runs from the innermost
    // mask outwards.
    for (MaskId mask = command.mask; mask; mask = list.MaskParents()[mask - 1]) chain.push_back(mask);
    // Batches in a row under the same mask reuse the stencil.
    if (command.mask != currentMask) {
        currentMask = command.mask;
        glClear(GL_STENCIL_BUFFER_BIT);
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        glUniformMatrix4fv(Use("mask", Flat).view, 1, GL_FALSE, glm::value_ptr(view));
        for (size_t depth = 0; depth < chain.size(); ++depth) {
            // For B within A, the shapes of A raise 0 to 1, then those of B raise 1 to 2, so B
            // counts only inside A. Where shapes of one mask overlap, the second finds the value
            // already raised and adds nothing.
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
    // For B within A, inside is 2 and outside is 1: in A but not in B.
    glStencilFunc(GL_EQUAL, command.outsideMask ? depth - 1 : depth, 255);
}

void Renderer::Bind(const Texture* texture, int unit) {
    // The unit must be active before `Handle`, which may bind the texture while sending it.
    if (unitInUse != unit) glActiveTexture(GLenum(GL_TEXTURE0 + (unitInUse = unit)));
    const unsigned name = (texture ? texture : &white)->Handle();  // binds it there too when it sends new pixels
    if (std::exchange(bound.at(size_t(unit)), name) != name) glBindTexture(GL_TEXTURE_2D, name);
}

void Renderer::Bind(const Model& model) {
    // Buffers are made at the first draw in each context. Names from an earlier context mean
    // nothing in the new one, so they are simply overwritten.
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
    const Kind kind = list.scene.GetVector("fogRange").y > 0 ? SolidInFog : Solid;
    Program& program = Use(command.material ? std::string_view(command.material->shader) : "lit", kind);
    Prepare(program, list, view);
    Apply(program, command.material, command.values);
    glUniformMatrix4fv(program.world, 1, GL_FALSE, glm::value_ptr(transform));
    // A scale of 0 has no inverse; then the directions as they are must do.
    const glm::mat3 turn(transform), turned = glm::determinant(turn) != 0 ? glm::transpose(glm::inverse(turn)) : turn;
    glUniformMatrix3fv(program.turn, 1, GL_FALSE, glm::value_ptr(turned));
    glUniform4f(program.tint, tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a);
    Bind(command.texture);

    // Clearing obeys the depth mask, so this relies on the mask being GL_TRUE, as it is left at
    // the end.
    if (std::exchange(depthIsOld, false)) glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);  // a second coat of the same model shows
    const bool seeThrough = IsSeeThrough(command);
    if (!seeThrough && tint.a >= 1) glDisable(GL_BLEND);  // costs less
    glDepthMask(!seeThrough);                             // hides nothing that lies behind and comes later
    // A mirrored thing shows its triangles the other way round.
    glEnable(GL_CULL_FACE);
    const bool farSide = command.material && command.material->shader == "outline";
    // Exactly one of the two flips the order: a mirrored outline is back to GL_CCW. For an
    // outline, culling thus leaves the triangles that face away.
    glFrontFace((glm::determinant(turn) < 0) != farSide ? GL_CW : GL_CCW);
    Bind(*command.model);
    // For a model, `count` is the number of a section, not of indices.
    const Model::Section& section = command.model->Sections()[command.count];
    DrawIndices(section.first, section.count);
    // Flat batches expect the shared buffers and the plain state, so all that was changed for the
    // model is put back.
    glBindVertexArray(arrays);
    glDepthMask(GL_TRUE);
    glEnable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
}

}  // namespace engine
