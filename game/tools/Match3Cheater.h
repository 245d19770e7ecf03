#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace Match3Core {

/// A panel in the level scene for testers: more moves, other levels, automatic play. Players never see it: it shows
/// itself only when the game was started with --developer.
class Match3Cheater : public engine::Component {
    FIELDS(Match3Cheater, engine::Component, levelTxt, levelNum, isAutoSP, TestInfo, autoTxt, buttons, Fold, AddMove,
           NextLevel, PrevLevel, EnterLevel, Auto, ExitGame, SetLevel, SetStrategy, combos)
public:
    void Awake() override;

    void Fold();
    void AddMove();
    void NextLevel() { GoTo(Level() + 1); }
    void PrevLevel() { GoTo(Level() - 1); }
    void EnterLevel();  // the number that was typed
    void Auto();        // the automatic player moves, or no longer
    void ExitGame();
    /// Automatic play goes through the saved list of levels.
    void SetLevel();
    /// Automatic play sets off one combination after another.
    void SetStrategy();
    /// Those that were still to play when the game ended.
    static std::vector<int> GetSavedLevels();
    void RefreshLevel();
    void RefreshRemainLevel();

    engine::Ref<engine::Label> levelTxt, TestInfo, autoTxt;
    engine::Ref<engine::InputField> levelNum;
    engine::Ref<engine::Toggle> isAutoSP, combos;
    engine::Ref<engine::Object> buttons;

private:
    static int Level();
    void ShowAuto();
    void GoTo(int level);
};

}  // namespace Match3Core
