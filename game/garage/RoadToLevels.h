#pragma once
#include "engine/core/Routine.h"
#include "game/Match3Core/ui/IHome.h"

class AssembleCarScreen;
namespace Match3Core {
struct Match3GameFinishInfo;
}
namespace QzMatch3 {
struct GameCompleteParams;
struct GameStartedParams;
struct Match3GameParams;
class Match3GameListener;
}  // namespace QzMatch3

/// The home screen's way into a level or the season battle, and back. It stands beside AssembleCarScreen.
class RoadToLevels : public engine::Component, public Match3Core::IHome {
    FIELDS(RoadToLevels, engine::Component, ButtonCallback_PlayButtonClick, ButtonCallback_OnLivesClicked)
public:
    /// Once for each level that was won, or lost; right after the game's event for it.
    engine::Event<> OnReturnToMain, OnFailedReturnToMain;

    static engine::Ref<RoadToLevels> Instance();

    void ButtonCallback_PlayButtonClick();
    void ButtonCallback_OnLivesClicked();
    /// Leaves for the next level, or offers lives when there is none.
    void StartGame(const QzMatch3::Match3GameParams& initParams);
    void StartGame() override;
    /// The part of that behind the curtain: takes a life and loads the level.
    void EnterGame(const QzMatch3::Match3GameParams& initParams);
    void EnterGame() override;
    void OfferLives() override { OfferLives(0); }
    void OnLevelSettled(bool isWin) override { isWin ? OnReturnToMain() : OnFailedReturnToMain(); }
    /// Every level of the game leads back here; OnMatch3Finish, below, is another.
    void OnMatch3Finsh();
    void ShowPregameDialog();
    void OnAllLifesRefilled();
    void OnFirstLifeRefilled() { OnAllLifesRefilled(); }
    /// The board's record learns what the player owns: all of it, or all but the coins.
    static void SaveDataSync();
    static void Match3ToMainSync();
    /// Leaves for the season battle.
    void StartSeasonGame();
    static void EnterSeasonGame(QzMatch3::Match3GameParams initParams);

    void Awake() override;

    // --- the game itself calls none of these ---
    // Ends of levels that no settlement has seen (LevelEnds.cpp). The game's levels end in Match3Core's SettleManager,
    // its season battles in their SeasonMatchListener.
    void OnMatch3Finish(const Match3Core::Match3GameFinishInfo& gameFinishInfo);
    void OnMatch3End(const Match3Core::Match3GameFinishInfo& gameFinishInfo);
    /// For a stage of the classic board that is to be settled here.
    std::shared_ptr<QzMatch3::Match3GameListener> AsListener();
    void OnGameStarted(const QzMatch3::GameStartedParams& startedParams);
    void OnGameComplete(const QzMatch3::GameCompleteParams& completeParams);
    void OnWinScreenAnimationMiddle();
    void OnCoinsGiven();
    /// Offers the level again once the car is there.
    engine::Routine DelayPregameDialogShow();
    int wonCoinsCount = 0;

private:
    AssembleCarScreen& Home() const;
    void OfferLives(int levelIndex);
    void RestoreCameraSize() const;
    void OnStageWon(const QzMatch3::GameCompleteParams& completeParams, bool wasPassed);

    std::optional<float> cacheCameraSize;  // of the screens' camera, if they have one, before a level
};
