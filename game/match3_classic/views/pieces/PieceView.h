#pragma once
#include "engine/render/Drawable.h"
#include "game/match3_classic/model/SlotComponent.h"
#include "game/match3_classic/model/SlotComponentBehavoiour.h"

namespace QzMatch3 {

/// The part of a view that knows one kind of piece.
class PieceBehaviour : public SlotComponentBehavoiour {
    FIELDS(PieceBehaviour, SlotComponentBehavoiour)
public:
    /// Every frame: shows what the piece is now. What only flies through the air has no `piece`.
    virtual void Follow(const PieceLook& look, const SlotComponent* piece) = 0;
    /// Its view goes back to the pool: the next piece must find nothing of this one.
    virtual void ResetVisually() {}
};

/// One whose piece takes its view along when it leaves the game.
class LeavingPieceBehaviour : public PieceBehaviour {
    FIELDS(LeavingPieceBehaviour, PieceBehaviour)
public:
    void RemoveFromGame() override;
};

/// The root of every piece's view. It stands and scales as the piece's TransformBehaviour says, and draws all pictures
/// below it in their order, as one.
class PieceView : public SlotComponentBehavoiour {
    FIELDS(PieceView, SlotComponentBehavoiour, scalerTransform, shadowTransform, partOfGoalContainer, childrenContainer,
           destroyWhenRemovedFromGame)
public:
    engine::Ref<engine::Object> scalerTransform, shadowTransform, partOfGoalContainer;
    engine::Ref<engine::Object> childrenContainer;  // for what the piece carries
    bool destroyWhenRemovedFromGame = false;        // else it stays until the board misses its piece
    engine::Vec2 animatedScale{1};                  // by the view's own animations
    bool isPooled = false;                          // then it is only hidden when it goes

    /// Makes its parts those of the piece.
    void AttachTo(SlotComponent& piece);
    void Follow(const TransformBehaviour& transform, const PieceLook& look, const SlotComponent* piece);
    /// `style` has its place in the order; marks and shadows lie at `floorOrder`.
    void Draw(engine::DrawList& list, engine::DrawStyle style, int floorOrder);

    /// The child is drawn with this one, each one place further up.
    void AddChild(const engine::Ref<PieceView>& child);
    void ResetVisually();
    void ForceRemoveFromGame();
    void RemoveFromGame() override;
    void Awake() override;
    void OnDestroy() override;

private:
    void ApplyPosition(const TransformBehaviour& transform);
    void ApplyScale(const TransformBehaviour& transform);

    struct Part {
        engine::Ref<engine::Drawable> renderer;
        bool isText, isOnFloor;
    };
    std::vector<Part> parts_;
    std::vector<engine::Ref<PieceBehaviour>> behaviours_;
    std::vector<engine::Ref<PieceView>> children;
    engine::Color color_;
    float textAlpha_ = 1, brightness_ = 1;
    std::string text_;
};

}  // namespace QzMatch3
