#pragma once
#include <string_view>

#include "game/Match3Core/runtime/Messages.h"

namespace engine {
class Skeleton;
}

namespace Match3Core {

/// How a piece comes into being.
struct InitRenderInfo {
    bool isShowAnim = true;  // it may appear with a flourish
    bool isUpdateTarget = true;
    int color = 0;  // the code it was made with
    Board* board = nullptr;
};

/// What the board asks of every piece.
class IElementBehaviour {
public:
    virtual ~IElementBehaviour() = default;
    virtual void Trigger(MatchState& hit) = 0;
    virtual void Init() = 0;  // the whole board stands
};

/// What a piece does when it is hit. One class per kind of piece, named by the piece table and announced with
/// BEHAVIOUR in its source file; most obstacles are a LayeredBehaviour with a few words of their own.
class ElementBehaviour : public engine::Managed, public IElementBehaviour {
public:
    /// A new behaviour by its class name; that of plain pieces for an empty name.
    static engine::Ref<ElementBehaviour> Make(std::string_view name);

    Element* element = nullptr;  // whose behaviour this is

    // --- from the piece table ---
    bool canSwitch = false;                      // the player may swap it; colours always may
    bool isBlocked = false;                      // it locks its cell
    bool canRemoveByRoundOfNormalRange = false;  // a match beside it hits it
    bool canRemoveByRoundOfBombRange = false;
    int elementLevel = 1;      // hits until it is gone
    int levelCoefficient = 1;  // how much its code falls with a level
    int elementWeight = 0;     // as a target: 0 asks the goals, -1 means never

    // --- what a kind brings along ---
    void Trigger(MatchState& hit) override {}
    void Init() override {}
    virtual bool MindsHits() const { return true; }      // false while none would do anything
    virtual void InitRenderer(const InitRenderInfo&) {}  // just made, at the start or in play
    virtual void Walk() {}                               // a walker's turn to go on its way

    // --- its look; never called while nobody looks ---
    /// Its piece is shown. `standByBomb` is the copy of its kind's template, none for a still picture.
    virtual void InitRenderObj(const engine::Ref<engine::Object>& standByBomb) {}
    /// Element::Upgrade has given it a level.
    virtual void ShowUpgrade() {}
    engine::Ref<engine::Skeleton> skeletonAnim;  // the first in its view
    /// Does nothing without one.
    void PlayAnimation(const std::string& name, bool loop = false, int track = 0) const;

    /// Takes over how the other may be moved and reached.
    void DeepClone(const ElementBehaviour& other);

    // --- levels; the piece's code follows them ---
    void Upgrade(int count);
    void Downgrade(bool destroyBlock, int count = 1);  // all levels at once with `destroyBlock`
    bool IsCanDestroy() const { return elementLevel < 1; }
    /// A marked piece was counted already and changes no more.
    bool IsMarkedForDestruction() const;
    void MarkedForDestruction(bool isDestory);

    struct Announcement {
        Announcement(std::string_view name, engine::Ref<ElementBehaviour> (*make)());
    };
};

namespace ElementBehaviourExtensions {
/// A cover of 2 x 2 cells locks those that it takes besides its own; for its Init.
void SetTopElementBlocked(ElementBehaviour& behaviour);
}  // namespace ElementBehaviourExtensions

/// Plain colours, and everything that only takes part: the board removes them itself.
class NormalElemBehaviour : public ElementBehaviour {
public:
    bool MindsHits() const override;
    /// A short push away from a blast, and back; not while another is under way.
    void PlayShockwavePunch(engine::Vec3 explosionCenter, float delay);
    /// Shows or ends the look of a piece that a colour bomb has marked.
    void SetColorBombAni(bool isMarked);

private:
    bool _shockwaveActive = false;
};

}  // namespace Match3Core

/// Lets the piece table name this class. Stands once, in its source file.
#define BEHAVIOUR(Class)                                                       \
    static const ::Match3Core::ElementBehaviour::Announcement announce##Class( \
        #Class, []() -> ::engine::Ref<::Match3Core::ElementBehaviour> { return ::engine::Make<Class>(); });
