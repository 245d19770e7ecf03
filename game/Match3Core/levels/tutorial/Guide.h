#pragma once
#include <span>

#include "engine/core/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/levels/PotentialMatches.h"
#include "game/Match3Core/levels/tutorial/GuideMask.h"
#include "game/Match3Core/levels/tutorial/GuideScripts.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Teaches the first levels in place. Whenever the player may move, the next step of the level's script is shown: a
/// hand mimes the move, the mechanic says why, and only the taught cells answer. The move closes the step. Steps that
/// the board no longer allows are passed over, and the cross beside the words sends the mechanic away.
class Guide : public engine::Component {
    FIELDS(Guide, engine::Component, GuideMaskObject, hand, TipArea, TipText, CloseControl, TargetRoot, MoveDisc,
           BoosterCells, Pause)
public:
    engine::Ref<GuideMask> GuideMaskObject;
    engine::Ref<engine::CanvasGroup> hand;
    engine::Ref<engine::Object> TipArea;  // the mechanic and what he says
    engine::Ref<engine::Label> TipText;
    engine::Ref<engine::Object> CloseControl;
    engine::Ref<engine::Object> TargetRoot, MoveDisc, BoosterCells;  // parts of the level's display

    int Step = 0;  // the one last shown
    void Pause();  // the step's close control

    void Begin() override;
    void Update() override;
    void OnDestroy() override;

private:
    void ActiveGuideListener();
    void StartGuide(bool playerCanPlay);
    void PauseGuide();
    void StopGuide();
    void ShowNext();
    bool Show(const GuideStep& step);
    void BoosterSelected(DropType type);

    std::vector<IntVector2> PartsOf(const GuideStep& step, Board& board);
    engine::Rect WindowOf(const engine::Object& object) const;
    engine::Rect WindowOf(const Board& board, IntVector2 cell) const;
    void GeneralTip(const GuideStep& step, std::vector<engine::Rect> windows);
    void MoveHand(engine::Vec2 start, std::vector<engine::Vec2> ends);

    std::span<const GuideStep> script_;
    const GuideStep* shown_ = nullptr;
    int level_ = 0;
    float noteTime_ = 0;
    engine::Tween seq_;
    PotentialMatches matches_;
};

}  // namespace Match3Core
