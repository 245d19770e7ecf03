#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// The top of a board's objects: gives its game a frame's time, and ends it with them.
class Match3GameObject : public engine::Component {
    FIELDS(Match3GameObject, engine::Component, boardContainer, goMask, tilesMask, borderMask, border,
           tutorialBackground)
public:
    engine::Ref<engine::Object> boardContainer, goMask;
    engine::Ref<engine::Object> tilesMask, borderMask, border, tutorialBackground;  // of its TutorialSlotHighlighter

    engine::Ref<Match3Game> CreateGame();

    void Update() override;
    void OnDestroy() override;

private:
    engine::Ref<Match3Game> game_;
};

/// Makes the boards of stages from a template, and clears them away.
class Match3GameStarter : public engine::Component {
    FIELDS(Match3GameStarter, engine::Component, gamePrefab, parent)
public:
    engine::Ref<Match3GameObject> gamePrefab;
    engine::Ref<engine::Object> parent;  // of the boards; its own object when not set

    engine::Ref<Match3Game> CreateGame();
    void DestroyCreatedGameObjects();

    void Awake() override;

    // --- the game itself calls none of these ---
    /// Leaves the scene that it stands in for the garage.
    void GoToMainScene();

private:
    std::vector<engine::Ref<engine::Object>> createdGameObjects;
};

}  // namespace QzMatch3
