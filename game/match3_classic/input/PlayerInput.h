#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/game/InputAffectorExport.h"
#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/model/Lock.h"
#include "game/match3_classic/model/PowerupMoves.h"
#include "game/shared/input/InputHandler.h"

namespace engine {
class Camera;
}

namespace QzMatch3 {

class BoltsView;
class CompositeAffector;
class FindMatches;
class Island;
class PlayerInputFollower;

/// The player's finger on a classic board: a tap sets a powerup off, a drag swaps the piece with its neighbour. While
/// the finger is down a preview shows what the move will do; the board changes only when it is up, and one press makes
/// one move at most. It stands on a collider below the board's view, and the board's step drives it.
class PlayerInput : public engine::Component {
    FIELDS(PlayerInput, engine::Component, input, match3ParentTransform, follower, boltsView, sizeToSwitch,
           useUISizeToSwitch, uiSizeToSwitch, chipBrightness, angleToSwitch)
public:
    struct Settings;  // PlayerInputSettings.h
    struct MouseParams;

    /// The powerups among the chips of a swap.
    struct MixClass {
        std::vector<engine::Ref<Chip>> chips;

        void TryAdd(Chip* chip);
        void Clear() { chips.clear(); }
        int CountOfType(ChipType type) const;
        int CountOfType(ChipType type1, ChipType type2) const { return CountOfType(type1) + CountOfType(type2); }
        Chip* GetChip(ChipType type) const;       // the first of that kind, or null
        Chip* GetOtherChip(ChipType type) const;  // the first of another
        PowerupCombines::CombineType combineType() const;
    };

    struct AffectorUpdateParams {
        engine::Vec2 currentPosition;
        float deltaTime;
    };
    /// A preview of the move that is being made.
    class AffectorBase {
    public:
        virtual ~AffectorBase() = default;
        float affectorDuration = 0;

        /// It has been seen long enough for the move to be made.
        virtual bool canFinish() const { return affectorDuration >= minAffectorDuration(); }
        /// The move is made although the finger is still down.
        virtual bool wantsToEnd() const { return false; }
        virtual float minAffectorDuration() const { return 0; }
        virtual void ReleaseLocks() {}
        virtual void ApplyLocks() {}
        virtual void Clear() {}
        virtual void OnUpdate(const AffectorUpdateParams& updateParams) {}
        virtual void OnReleased() {}
        virtual void AddToSwitchSlotArguments(SwitchSlotsArguments& arguments) {
            arguments.affectorDuration = affectorDuration;
        }
    };

    /// One press, as the moves, the follower or the displacement know it.
    struct MouseParams {
        enum class State {
            Touch,                   // nothing is decided
            TapActivated,            // on a powerup
            SwapActivated,           // a neighbour is accepted
            SwapToNothingActivated,  // the neighbour leads to nothing
            CancelSwap               // the same, from a powerup
        };
        State state = State::Touch;
        bool isMouseDown = false;
        bool isSlotSwitched = false;  // the move leaves the two chips where they are
        engine::Vec2 mouseDownPositon{0}, mouseDownUIPosition{0};
        engine::Vec2 touchStart{0};  // in the window: the board may move under a finger that rests
        int touchId = 0;
        Slot *firstHitSlot = nullptr, *slotToSwitchWith = nullptr, *lastTestedSlotToSwitchWith = nullptr;
        engine::Ref<Chip> chip;  // that was pressed
        MixClass mixClass;
        engine::Routine mouseUpEnum;  // the release waits for the preview
        bool isReleasing = false;
        AffectorBase* activeAffector = nullptr;

        /// Takes a press that it has not seen yet.
        bool IsDown(const PlayerInput& of);
        bool IsUp(const InputHandler& input) const { return isMouseDown && !input.IsDown(touchId); }
        engine::Vec2 MousePosition(const InputHandler& input) const { return input.Position(touchId); }
        void SetActiveAffector(AffectorBase* affector);  // the one before is cleared
        /// Takes back what the press has done to the board.
        void Reset(Lock& mainLock);
        void Clear();

    private:
        void SetPointerIdToFirstDownPointer(const PlayerInput& of);
        void ResetAffectedSlotsForMatch();
        int64_t seenPress_ = -1;
    };

    engine::Ref<InputHandler> input;
    engine::Ref<engine::Object> match3ParentTransform;  // the board
    engine::Ref<PlayerInputFollower> follower;
    engine::Ref<BoltsView> boltsView;
    float sizeToSwitch = 0.5f;       // of a slot, before a drag counts
    bool useUISizeToSwitch = false;  // or so many units of the interface
    float uiSizeToSwitch = 4;
    float chipBrightness = 2;     // of the pressed chip
    float angleToSwitch = 0.85f;  // how straight a drag has to be: the cosine of its angle

    PlayerInput();
    PlayerInput(const PlayerInput&) = delete;
    ~PlayerInput() override;
    static Settings& settings();

    void Init(Match3Game& game);
    void SetCamera(engine::Ref<engine::Camera> camera);
    void DoUpdate(float deltaTime);
    /// Gives the press up.
    void Cancel();
    /// The same while the finger is still down; a move that was let go is made.
    void CancelHeldPress() {
        if (mouseParams_.isMouseDown && !mouseParams_.isReleasing) Cancel();
    }
    bool isActive() const {
        return mouseParams_.isReleasing || (mouseParams_.isMouseDown && mouseParams_.firstHitSlot);
    }

    engine::Vec2 LocalMatch3Pos(engine::Vec2 screenPoint) const;
    engine::Vec2 LocalUIPos(engine::Vec2 screenPoint) const;
    Slot* GetSlot(engine::Vec2 localPosition) const;  // null beside the board
    Slot* GetSlotFromMousePosition(engine::Vec2 screenPoint) const { return GetSlot(LocalMatch3Pos(screenPoint)); }

    void OnEnable() override;
    void OnDisable() override { Cancel(); }
    void Update() override { NotePress(); }

private:
    using State = MouseParams::State;
    bool isBound() const { return game_ && !gameLife_.IsOver(); }
    void NotePress();
    void ReportActivity();
    void UpdateAffector(engine::Vec2 currentPosition, float deltaTime);

    // --- moves ---
    void UpdateSimple();
    void OnMouseDown();
    void TryActivateTap();
    void UpdateDrag();
    void TrySwitchSlotsSimple(Slot* slotToSwitchWith, IntVector2 otherSlotPosition);
    bool TrySwitchSlotsSimpleInner(Slot* slotToSwitchWith);
    void ShowSwap(Slot& first, Slot& second, const Island* island1, const Island* island2);
    void DoSwipeParticlesBetweenSlots(IntVector2 from, IntVector2 to) const;
    void OnMouseUpStart();
    engine::Routine DoWaitForActiveAffector(const AffectorBase& affector);
    void OnMouseUp();

    // --- only to be seen ---
    void UpdateFollower();
    void UpdateDisplace(float deltaTime);
    void UpdateDisplaceIntegration(float deltaTime) const;
    void ApplyDisplace(const Slot* firstHitSlot, engine::Vec2 point, engine::Vec2 axis, bool noDrag,
                       float deltaTime) const;
    void ResetDisplace() const;

    Match3Game* game_ = nullptr;
    engine::Watch gameLife_;
    engine::Ref<engine::Camera> mainCamera_;
    std::unique_ptr<FindMatches> findMatches_;  // for trials
    std::unique_ptr<CompositeAffector> compositeAffector_;
    Lock mainLock_;
    MouseParams mouseParams_, followerMouseParams_, mouseParamsDisplace_;
    // The latest press is kept for the board's next step, which may be some frames away.
    std::optional<InputHandler::PointerData> press_;
    int64_t pressFrame_ = -1;  // also of one that came too early
    bool wasActive_ = false;
};

}  // namespace QzMatch3
