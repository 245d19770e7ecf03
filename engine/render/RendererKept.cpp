// A camera that sees the same as in the last frame is not drawn anew: its picture is kept and shown again.
#include "engine/core/Application.h"
#include "engine/render/BlurRounds.h"
#include "engine/render/Renderer.h"

namespace engine {
namespace {

/// Writes values down one after the other. Only those without gaps between their members, which hold anything.
class Account {
public:
    explicit Account(std::vector<std::byte>& to) : to_(to) {}

    template <class... T> void Add(const T&... values) { (AddBytes(&values, sizeof values), ...); }
    void Add(std::string_view text) {
        Add(text.size());
        AddBytes(text.data(), text.size());
    }
    void Add(const Texture* texture) { Add(texture ? texture->Revision() : 0); }
    void Add(const MaterialValues* values) {
        Add(values ? values->Entries().size() : 0);
        if (!values) return;
        for (const auto& [name, value, texture, file] : values->Entries()) {
            Add(std::string_view(name));
            Add(value);
            Add(texture);
        }
    }

private:
    void AddBytes(const void* from, size_t size) {
        const auto* bytes = static_cast<const std::byte*>(from);
        to_.insert(to_.end(), bytes, bytes + size);
    }
    std::vector<std::byte>& to_;
};

}  // namespace

/// Only what fills the whole screen by itself, whatever stood there.
bool Renderer::MayKeep(size_t number, const RenderTexture& target, const RenderTexture& screen) const {
    const Pass& pass = passes[number];
    const Rect& part = pass.view.viewport;
    if (pass.overlay || &target != &screen || !pass.view.clearColor || part.position != Vec2(0) || part.size != Vec2(1))
        return false;
    if (passes.front().view.target) return false;  // those come first, and may be seen here
    if (number + 1 < passes.size() && !passes[number + 1].view.clearDepth) return false;  // wants the depth of this one
    const std::span seen(batches.begin() + long(pass.firstBatch), batches.begin() + long(pass.lastBatch));
    return !seen.empty() && std::ranges::none_of(seen, [](const Batch& batch) { return batch.state->mask != 0; });
}

void Renderer::Describe(std::vector<std::byte>& to, const DrawList& list, const Pass& pass,
                        const RenderTexture& target) const {
    to.clear();
    Account account(to);
    const View& view = pass.view;
    account.Add(target.Width(), target.Height(), smoothEdges);
    account.Add(view.matrix, view.eye, view.clearDepth, view.background, view.blur);
    account.Add(list.light.direction, list.light.sun, list.light.sky, list.light.ground);
    account.Add(&list.scene);
    if (view.blur > 0) {
        const BlurRounds& rounds = *Single<BlurRounds>();
        account.Add(rounds.fullRadius, rounds.downSample);
        for (const float size : rounds.sizes) account.Add(size);
    }
    for (size_t i = pass.firstBatch; i < pass.lastBatch; ++i) {
        const Batch& batch = batches[i];
        const Command& state = *batch.state;
        account.Add(state.blur, batch.count, batch.isLeftOut);
        account.Add(state.texture);
        account.Add(state.values);
        account.Add(state.material ? std::string_view(state.material->shader) : std::string_view());
        if (state.material) {
            account.Add(state.material->queue);
            account.Add(&state.material->values);
        }
        if (state.model) {
            const auto& [transform, tint] = list.ModelOf(state);
            account.Add(state.model->serial, state.count, transform, tint);
        }
        for (const uint32_t corner : std::span(indices).subspan(batch.first, batch.count))
            account.Add(list.Vertices()[corner]);
    }
}

/// None when the view is to be drawn: because it has changed, or is the same for the first time. Thus what moves in
/// every frame pays for no more than the comparison.
const RenderTexture* Renderer::KeptPicture(const DrawList& list, size_t number, const RenderTexture& target) {
    const Pass& pass = passes[number];
    if (!kept[number]) kept[number] = std::make_unique<Kept>();
    Kept& last = *kept[number];
    Describe(account, list, pass, target);
    if (account != last.account) {
        account.swap(last.account);
        last.isDrawn = false;
        return nullptr;
    }
    if (!std::exchange(last.isDrawn, true)) {
        last.picture.Resize(target.Width(), target.Height());
        Execute(list, pass, last.picture, true);
    }
    for (size_t i = pass.firstBatch; i < pass.lastBatch; ++i)  // pages that nobody asks for are dropped
        if (const Texture* texture = batches[i].state->texture; texture && !batches[i].isLeftOut) texture->Handle();
    return &last.picture;
}

}  // namespace engine
