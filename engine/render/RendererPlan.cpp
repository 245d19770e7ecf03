// How the renderer joins a frame's commands into few draw calls.
#include "engine/render/Renderer.h"

namespace engine {
namespace {

constexpr uint32_t None = ~0u;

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

/// To the ball around a model. What surrounds the eye, like a hall, counts as the farthest.
float Distance(const Model& model, const Mat4& transform, Vec3 eye) {
    const Vec3 low(transform * Vec4(model.Low(), 1)), high(transform * Vec4(model.High(), 1));
    const float distance = glm::distance(eye, (low + high) / 2.f) - glm::distance(low, high) / 2;
    return distance > 0 ? distance : INFINITY;
}

}  // namespace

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
        return command.model && !IsSeeThrough(command) && list.ModelOf(command).tint.a >= 1;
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

}  // namespace engine
