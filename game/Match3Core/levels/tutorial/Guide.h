#pragma once

#include <optional>

#include "engine/core/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "game/Match3Core/levels/LocalizationText.h"
#include "game/Match3Core/levels/PotentialMatches.h"
#include "game/Match3Core/levels/tutorial/GuideMask.h"
#include "game/Match3Core/levels/tutorial/GuideScripts.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Teaches the first levels in place. Whenever the player may move, the next step of the level's script is shown: a
/// hand mimes the move, the mechanic says why, and only the taught cells answer. The move closes the step, and so does
/// the cross beside the words. Steps that the board no longer allows are passed over. Later levels that bring a new
/// obstacle explain it on a card, as GuideConfig says.
class Guide : public engine::Component {
    FIELDS(Guide, engine::Component, collider, hand, TipArea, TipText, Role, RoleLeftPos, RoleRightPos, TextLeftPos,
           TextRightPos, CloseControl, TargetTip, StepNumTip, standard, oneCell, flybomb, flybomb2, areabomb, areabomb2,
           colorbomb, twoCell, vhbomb, vhbomb2, szTip, skillBtn, dropTipSpoon, dropTipHammar, dropTipGlove, skillTip,
           skillTipText, SkillRoot, TextAreaPos, Pause)

public:
    engine::Ref<GuideMask> collider;
    engine::Ref<engine::CanvasGroup> hand;
    engine::Ref<engine::Object> TipArea, Role, CloseControl;  // the mechanic and what she says
    engine::Ref<LocalizationText> TipText;
    engine::Ref<engine::Object> RoleLeftPos, RoleRightPos, TextLeftPos, TextRightPos;
    std::vector<engine::Ref<engine::Object>> TextAreaPos;
    // The pictures of steps.
    engine::Ref<engine::Object> TargetTip, StepNumTip, standard, oneCell, flybomb, flybomb2, areabomb, areabomb2,
        colorbomb, twoCell, vhbomb, vhbomb2, szTip, skillBtn, dropTipSpoon, dropTipHammar, dropTipGlove;
    // The card about an obstacle.
    engine::Ref<engine::Object> skillTip, SkillRoot;
    engine::Ref<LocalizationText> skillTipText;

    int Step = 0;  // the one last shown

    void Pause();  // the close control
    /// In the world; the origin for one that the bar does not have.
    static engine::Vec3 GetBoosterPosition(DropType dropType);

    void Begin() override;
    void Update() override;
    void LateUpdate() override;
    void OnDestroy() override;

    // --- the game itself calls none of these ---
    const std::optional<GuideStep>& Shown() const { return shown_; }

private:
    using Script = void (Guide::*)(Board&);
    static Script ScriptOf(int level);  // none for most
    void HandleLevel1Guide(Board& board);
    void HandleLevel2Guide(Board& board);
    void HandleLevel3Guide(Board& board);
    void HandleLevel4Guide(Board& board);
    void HandleLevel5Guide(Board& board);
    void HandleLevel8Guide(Board& board);
    void HandleLevel25Guide(Board& board);
    void HandleLevel32Guide(Board& board);
    void HandleConfigGuide();

    void ActiveGuideListener();
    void StartGuide(bool playerCanPlay);
    void PauseGuide();
    void CloseCard();
    void StopGuide();
    void ShowNext(Board& board, std::initializer_list<GuideStep> script);
    bool Show(const GuideStep& step, Board& board);
    void BoosterSelected(DropType type);
    /// Leaves only one cell of the booster bar to the player, or frees it again.
    void GuideDropSetting(int index, bool isActive);

    std::vector<IntVector2> OpeningOf(const GuideStep& step, Board& board);
    engine::Rect WindowOf(const engine::Object& object) const;
    engine::Rect WindowOf(const Board& board, IntVector2 cell) const;
    /// Where the mask is open in a step: none when what it shows is not there.
    std::vector<engine::Rect> WindowsOf(const GuideStep& step) const;
    void ShowGuidMask();
    void GeneralTip(const GuideStep& step);
    /// Puts all that a step shows to its place, which changes with the size of the game's window.
    void Place(const GuideStep& step, std::vector<engine::Rect> windows);
    void MoveHand();
    void PoseHand(float time);

    std::optional<GuideStep> shown_;
    std::vector<engine::Rect> windows_;  // of the mask; the hand goes from the first to each other
    engine::Vec2 maskSize_{0};
    int level = 0;
    float scaleFactor = 1;  // of the pictures, so that they fit the board's cells
    float noteTime_ = 0;
    bool boosterChosen_ = false, barLocked_ = false;
    engine::Tween seq;
    PotentialMatches matches_;
};

}  // namespace Match3Core
