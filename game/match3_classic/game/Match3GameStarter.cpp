/*
 * Builds a classic board from a template and ties its game to the object at the top of that board.
 * The starter hides the template on waking, clones it for a new game, remembers the clone and asks
 * its Match3GameObject for the game. From then on that object passes each frame's time on, and has
 * the game leave the scene when the object is destroyed.
 */
#include "game/match3_classic/game/Match3GameStarter.h"

#include "engine/Engine.h"
#include "game/garage/camera/SimpleRotWorld.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(Match3GameObject)
REGISTER(Match3GameStarter)

Ref<Match3Game> Match3GameObject::CreateGame() {
    const auto tiles = [](const Ref<Object>& object) { return object ? object->Get<TilesBorderRenderer>() : nullptr; };
    game_ = Make<Match3Game>();
    game_->gameObject = &GetObject();
    game_->boardContainer = boardContainer;
    game_->goMask = goMask;
    game_->input = GetInChildren<PlayerInput>(true);
    game_->tutorialHighlighter = {tiles(tilesMask), tiles(borderMask), tiles(border), tutorialBackground};
    game_->tutorialHighlighter.SetActive(false);
    return game_;
}

void Match3GameObject::Update() {
    // The local copy still refers to the game if game_ is emptied while the update runs.
    if (const Ref<Match3Game> game = game_) game->Update(Time::Delta());
}

void Match3GameObject::OnDestroy() {
    // The member is emptied before the call, so LeaveScene cannot be reached a second time through
    // it.
    if (game_) std::exchange(game_, nullptr)->LeaveScene();
}

void Match3GameStarter::Awake() { QzUtil::Hide(gamePrefab); }

Ref<Match3Game> Match3GameStarter::CreateGame() {
    if (const auto home = SimpleRotWorld::Instance()) home->HideWorld();
    const Ref<Object> made = Clone(Ref<Object>(&gamePrefab->GetObject()), parent ? parent.Get() : &GetObject());
    createdGameObjects.push_back(made);
    made->SetActive(true);
    return made->Get<Match3GameObject>()->CreateGame();
}

void Match3GameStarter::DestroyCreatedGameObjects() {
    for (const Ref<Object>& made : std::exchange(createdGameObjects, {})) Destroy(made);
}

void Match3GameStarter::GoToMainScene() {
    World& world = World::Current();
    // Main is loaded, if it is not there yet, before the scene of this object is unloaded.
    if (!world.FindScene("Main")) world.LoadScene("Main");
    world.UnloadScene(GetObject().GetScene());
    if (const auto home = SimpleRotWorld::Instance()) home->ShowWorld();
}

}  // namespace QzMatch3
