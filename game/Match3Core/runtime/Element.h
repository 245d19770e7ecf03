#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "game/Match3Core/runtime/Direction.h"
#include "game/Match3Core/runtime/ElementExtensions.h"
#include "game/Match3Core/runtime/Holds.h"
#include "game/Match3Core/runtime/Veil.h"

namespace engine {
class Object;
class SpriteRenderer;
}  // namespace engine

namespace Match3Core {

class Board;
class Cell;
class ElementBehaviour;
struct MatchState;

/// A flag that takes the hits of its piece.
class ITrigger {
public:
    virtual ~ITrigger() = default;
    virtual void Trigger(MatchState& hit) = 0;
};

/// Something that lies over a piece: an ice cube, paint.
class ElementFlag : public engine::Managed {
public:
    engine::Ref<class Element> m_Element;
    engine::Ref<engine::SpriteRenderer> m_SpriteRender;  // its picture; none while nobody looks
    int m_Priority = 0;                                  // the lowest is asked first

    int Priority() const { return m_Priority; }
    int CompareTo(const ElementFlag& other) const { return Priority() - other.Priority(); }
    /// The piece below it cannot be swapped or change.
    virtual bool Freezes() const { return false; }
    /// Its piece is shown, and it may lay its look over it: PieceView::Attach.
    virtual void InitRenderObj() {}
};

/// One piece of the board, in any layer of a cell: plain data with its behaviour. Views follow it.
/// A piece that left the board reads as none, but row, column and kind stay readable for steps that still hold it.
class Element : public engine::Managed, public ElementExtensions<Element> {
public:
    Element(Board& board, ElementType type, int row, int col);
    ~Element() override;

    Board* board;
    ElementType type;  // as it was made
    int color;  // kind and level: starts as its type and moves as it loses layers; -1 for special pieces made in play
    int row, col;
    engine::Ref<ElementBehaviour> behaviour;

    // --- where it is ---
    const engine::Vec3& position = position_;  // in the board's space; on its way while it moves
    /// Moves it there within this step, or lets it appear there.
    void Place(engine::Vec3 to, bool jumps = false);
    /// Where to draw it between two steps of the board; `rest` goes from 0 to 1.
    engine::Vec3 PositionAt(float rest) const;
    float moveSpeed;  // of its fall, in units a second
    float moveMaxSpeed = 1000;
    void SpeedUp(float seconds);
    void ResetSpeed();
    bool moving() const { return bool(moving_); }
    /// A moving piece keeps the turn from ending.
    void SetMoving(bool moving);

    // --- is it busy? ---
    /// It rests in its cell, for a hit, a swap or a match to take.
    bool IsStill() const { return !moving() && !removed; }
    /// It is about to leave or to become another, even if it still moves: nothing else may begin with it.
    bool IsTaken() const { return removed || isReadyToBomb; }

    // --- what is happening to it; the README has a table ---
    bool exploded = false;            // a special piece went off
    bool removed = false;             // it is leaving, or shows a hit: removal and drops pass it by
    bool isReadyToRemove = false;     // a nut that shielded what lies behind it once
    bool isReadyToBomb = false;       // it turns into a special piece
    bool isWaitForMatch = false;      // it belongs to a match that waits for pieces in flight
    bool isDroped = true;             // false while it falls
    bool isMoveToTargetCell = false;  // false too while it waits in its cell for the one ahead to fall on
    bool isInPortal = false;          // nothing reaches it there
    int slides = 0;                   // sideways, in this turn
    bool isCanClose = false;          // an open chest closes at the next turn's end
    int triggerNum = 0;               // hits in this turn
    int FindFishCount = 0;            // steps a walker has left

    // --- how it looks, for the view ---
    Hidden hidden;
    engine::Vec3 offset{0, 0, 0};  // from its position
    engine::Vec3 scale{1, 1, 1};
    float angle = 0;                     // degrees
    const char* sprite = nullptr;        // another picture than that of its code
    int pictureCode = 0;                 // the same by a code
    int sortingOrder = 0;                // of BoardView::Order; 0 is that of its layer
    const Cell* window = nullptr;        // it is seen over this cell only: it comes from outside the board or a portal
    double landedAt = -1;                // when it last came to rest, on the board's clock ...
    Direction travel = Direction::Down;  // ... and the way it fell
    bool isShowAnim = true;              // it appears with a flourish

    // --- its own view, if it has one; see PieceView ---
    engine::Ref<engine::Object> view;         // holds the others
    engine::Ref<engine::Object> StandByBomb;  // the copy of its kind's template
    engine::Ref<engine::Object> img;          // in that, what shows its picture
    float viewLingers = 0;                    // seconds for which all that outlives the piece

    /// It was just made, as that kind.
    void InitCreate(ElementType kind, bool isShowAnim, bool isUpdateTarget);
    /// Its behaviour sets up its look.
    void InitRender();

    Cell* GetCurrentCell() const;

    /// Sets a special piece off; `withColor` is the colour that it acts on, -1 for none.
    void Explode(bool grassFlag, int withColor);
    /// Clouds and chests grow by a level.
    void Upgrade();
    /// A second tap sets a special piece off and costs a move.
    void ProcessDoubleClick();
    /// The shake of a refused move.
    void MoveFail(Direction direction);
    /// What the piece is worth to whoever looks for targets.
    int GetWeight() const;

    bool IsCanMatch() const { return isWaitForMatch; }
    void ResetStep() { triggerNum = slides = 0; }
    /// Below 0 when this one lies higher.
    int CompareTo(const Element& other) const { return other.row - row; }

    std::vector<engine::Ref<ElementFlag>> elementFlags;  // by priority
    bool HaveFlag() const { return !elementFlags.empty(); }
    template <class Flag> bool HaveFlag() const {
        for (const auto& flag : elementFlags)
            if (flag.template As<Flag>()) return true;
        return false;
    }
    void AddFlag(const engine::Ref<ElementFlag>& flag);
    void RemoveFlag(const engine::Ref<ElementFlag>& flag);
    /// Offers a hit to the flags; answers whether one took it.
    bool TriggerFlag(MatchState& hit);

    /// Takes the piece off the board: everybody who holds it reads none.
    void Destroy();

private:
    /// Special pieces that come up in the show after a won level go off by themselves.
    static engine::Routine Bomb(engine::Ref<Element> piece);

    engine::Vec3 position_, before_;
    int64_t placedIn_ = -1;  // the step since which it is there; `before_` is where it was then
    Hold moving_;
};

}  // namespace Match3Core
