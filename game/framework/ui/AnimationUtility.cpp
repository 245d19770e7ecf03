/*
 * Moves and scales popups with tweens. Every entry point first calls Begin, which ends the
 * rectangle's earlier movement, then sets a starting pose where one is needed, and hands the new
 * tween to Run, which blocks touches until it completes.
 */
#include "game/framework/ui/AnimationUtility.h"

#include "engine/core/Tween.h"
#include "game/framework/ui/MaskPanel.h"

using namespace engine;

namespace {

/// How far a popup goes to be off the screen.
Vec2 Way(const Ref<Object>& rect, PopupDirection towards) {
    // The distance is the parent's whole size, or 1920 by 1080 when there is no parent with a
    // frame. Left then gives {-1920, 0}.
    const Object* parent = rect->Parent();
    const Vec2 screen = parent && parent->HasFrame() ? parent->Size() : Vec2(1920, 1080);
    switch (towards) {
        case PopupDirection::Up: return {0, screen.y};
        case PopupDirection::Bottom: return {0, -screen.y};
        case PopupDirection::Left: return {-screen.x, 0};
        case PopupDirection::Right: return {screen.x, 0};
    }
    return {0, 0};
}

// The id is made from the object's identity, so movements of other rectangles go on. Call it
// before setting a position or scale, or the old tween could still write over them.
std::string Begin(const Ref<Object>& rect) {
    const std::string id = fmt::format("popup {}", rect.Identity());
    Tween::KillAll(id);
    return id;
}

void Run(const Ref<Object>& rect, const std::string& id, Tween movement, std::function<void()> done) {
    // The completion callback owns the block on touches. It lets go of it before calling done, so
    // that whatever done opens can be touched.
    movement.Id(id).With(rect).OnComplete([block = MaskPanel::Block(), done = std::move(done)]() mutable {
        block.reset();
        if (done) done();
    });
}

}  // namespace

void AnimationUtility::PopupIn(const Ref<Object>& rect, PopupDirection direction, std::function<void()> done,
                               float duration) {
    const std::string id = Begin(rect);
    // The direction is that of the movement, so the start lies on the opposite side: Up on a
    // screen 1080 high begins at {0, -1080} and rises to the middle.
    rect->SetAnchoredPosition(-Way(rect, direction));
    Run(rect, id, Tween::MoveAnchored(rect, {0, 0}).Over(duration).Ease(Ease::OutBack), std::move(done));
}

void AnimationUtility::PopupOut(const Ref<Object>& rect, PopupDirection direction, std::function<void()> done,
                                float duration) {
    const std::string id = Begin(rect);
    // No start is set, so a popup sent away while still coming in leaves from where it is.
    Run(rect, id, Tween::MoveAnchored(rect, Way(rect, direction)).Over(duration), std::move(done));
}

void AnimationUtility::PopupInWithScale(const Ref<Object>& rect, std::function<void()> done) {
    const std::string id = Begin(rect);
    rect->SetAnchoredPosition({0, -750});
    rect->SetLocalScale({0.9f, 0.8f, 1});
    Run(rect, id,
        Tween::Sequence()
            .Append(Tween::Scale(rect, {1.05f, 0.95f, 1}).Over(0.25f))
            .Join(Tween::MoveAnchored(rect, {0, 31}).Over(0.25f))
            .Append(Tween::Scale(rect, 1).Over(0.1f))
            .Join(Tween::MoveAnchored(rect, {0, 0}).Over(0.1f)),
        std::move(done));
}

void AnimationUtility::PopupOutWithScale(const Ref<Object>& rect, std::function<void()> done) {
    const std::string id = Begin(rect);
    Run(rect, id,
        Tween::Sequence()
            .Append(Tween::Scale(rect, 0).Over(0.3f))
            .Join(Tween::MoveAnchored(rect, {0, -750}).Over(0.3f)),
        std::move(done));
}
