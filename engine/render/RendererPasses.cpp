// The pictures on which the renderer draws a view: small ones under a blur, fine ones for smooth edges.
#include <glm/gtc/type_ptr.hpp>

#include "engine/core/Application.h"
#include "engine/render/BlurRounds.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"

namespace engine {

SmoothPicture::~SmoothPicture() { Release(); }

void SmoothPicture::Release() const {
    if (!frame || made != gl::context) return;
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(2, buffers);
}

unsigned SmoothPicture::Target() const {
    if (made == gl::context && madeWidth == width && madeHeight == height && madeSamples == samples) return frame;
    Release();
    made = gl::context;
    madeWidth = width;
    madeHeight = height;
    madeSamples = samples;
    glGenRenderbuffers(2, buffers);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    const std::pair<GLenum, GLenum> uses[] = {{GL_COLOR_ATTACHMENT0, GL_RGBA8},
                                              {GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8}};
    for (size_t i = 0; i < 2; ++i) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffers[i]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, uses[i].second, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, uses[i].first, GL_RENDERBUFFER, buffers[i]);
    }
    return frame;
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
        // While the blur fades in, its picture is finer and its rounds are narrower. What it shows is drawn twice as
        // fine: thin lines break into dots where a pixel is not the average of several.
        const float strength = std::min(radius / rounds->fullRadius, 1.f);
        const RenderTexture *fine = &target, *half = &Scratch(target.Width() / 2, target.Height() / 2);
        float left = float(rounds->downSample) * strength / 2;  // by which the picture should be smaller still
        for (; left > 1.5f; left /= 2) fine = std::exchange(half, &Scratch(half->Width() / 2, half->Height() / 2));
        const RenderTexture& small = *half;
        if (fine != &target && !first && !pass.view.clearColor) Shrink(target, *fine);
        Begin(pass, *fine, first);
        DrawBatches(list, pass, pass.firstBatch, clearFrom);
        glDisable(GL_SCISSOR_TEST);
        Copy(*fine, small);
        for (const float size : rounds->sizes) Blur(small, size * strength * left * float(target.Height()) / 1080);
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
    } else if (smoothEdges && mostSamples > 1 && pass.view.clearColor &&
               std::any_of(batches.begin() + long(pass.firstBatch), batches.begin() + long(pass.lastBatch),
                           [](const Batch& batch) { return batch.state->model != nullptr; })) {
        return DrawSmooth(list, pass, target, first);
    } else {
        Begin(pass, target, first);
    }
    DrawBatches(list, pass, clearFrom, pass.lastBatch);
    glDisable(GL_SCISSOR_TEST);
}

void Renderer::DrawSmooth(const DrawList& list, const Pass& pass, const RenderTexture& target, bool first) {
    constexpr int fineHeight = 1080;  // from there on, pixels are small enough for fewer samples
    smooth.samples = std::min(target.Height() > fineHeight ? 2 : 4, mostSamples);
    smooth.Resize(target.Width(), target.Height());
    Begin(pass, smooth, true);
    glDisable(GL_SCISSOR_TEST);  // all at once spares the driver the last frame's samples
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    depthIsOld = false;
    DrawBatches(list, pass, pass.firstBatch, pass.lastBatch);

    Begin(pass, target, first, false);
    if (target.Target()) {
        Copy(smooth, target);
    } else {
        resolved.Resize(target.Width(), target.Height());  // a window may store colours in another way
        Copy(smooth, resolved);
        Copy(resolved, target);
    }
    glDisable(GL_SCISSOR_TEST);
    constexpr GLenum parts[] = {GL_COLOR_ATTACHMENT0, GL_DEPTH_STENCIL_ATTACHMENT};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth.Target());
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 2, parts);
    glBindFramebuffer(GL_FRAMEBUFFER, target.Target());
}

void Renderer::Rehearse(DrawList& list, const RenderTexture& screen) {
    const RenderTexture& half = Scratch(screen.Width() / 2, screen.Height() / 2);
    DrawViews(list, half);
    Blur(half, 1);
    Copy(half, screen);
}

/// Kept, since every blur that fades goes through the same few sizes, and making them anew riddles the heap.
const RenderTexture& Renderer::Scratch(int width, int height, bool second) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    return scratches.try_emplace({width, height, second}, width, height).first->second;
}

/// The picture on which a blur of a target is made: halved until a small Gaussian does, whose deviation comes along.
std::pair<const RenderTexture*, float> Renderer::Smaller(const RenderTexture& target, float radius) {
    float deviation = radius * float(target.Height()) / 1080;
    const RenderTexture* last = &target;
    for (size_t i = 0; i == 0 || deviation > 3; ++i) {
        last = &Scratch(last->Width() / 2, last->Height() / 2);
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
    while (last != &small) {
        const RenderTexture& half = Scratch(last->Width() / 2, last->Height() / 2);
        Copy(*std::exchange(last, &half), half);
    }
}

void Renderer::Blur(const RenderTexture& picture, float deviation) {
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    const RenderTexture& turned = Scratch(picture.Width(), picture.Height(), true);  // blurred in one direction only
    const float stretch = std::max(deviation / 3, 1.f);  // a wide blur looks at as many places, further apart
    DrawWhole(picture, turned, {stretch / float(picture.Width()), 0}, deviation / stretch);
    DrawWhole(turned, picture, {0, stretch / float(picture.Height())}, deviation / stretch);
}

void Renderer::DrawWhole(const RenderTexture& from, const RenderTexture& to, Vec2 stride, float deviation) {
    Program& program = Use("blur", Flat);
    const auto place = [&](std::string_view name) { return program.Find(name)->place; };
    glUniformMatrix4fv(program.view, 1, GL_FALSE, glm::value_ptr(Mat4(1)));
    glUniform2f(place("stride"), stride.x, stride.y);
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
    glUniform2fv(place("taps[0]"), 5, glm::value_ptr(taps[0]));
    glUniform1i(place("count"), count);
    glBindFramebuffer(GL_FRAMEBUFFER, to.Target());
    bound = {};
    Bind(&from);
    glViewport(0, 0, to.Width(), to.Height());
    glDisable(GL_BLEND);
    Bind(whole);
    DrawIndices(0, 6);
    glBindVertexArray(arrays);
    glEnable(GL_BLEND);
}

}  // namespace engine
