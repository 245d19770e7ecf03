#pragma once
#include "engine/core/Fields.h"
#include "game/framework/procedure/IGarage.h"

/// The garage's home screen, as far as the way into a level and back needs it.
class AssembleCarScreen : public engine::Component, public IGarage {
    FIELDS(AssembleCarScreen, engine::Component, room, StartGame, OpenSettings)

    engine::Ref<engine::Object> room;  // what is seen of it; hidden while a level is played

    void StartGame();
    /// A level is over: back to the garage.
    static void ReturnFromGame();
    void OpenSettings();

    bool IsLoadingRoom() const override { return false; }
    bool IsRoomLoaded() const override { return true; }
    bool IsGuiding() const override { return false; }
    void UnloadCarScenes() override {}
    void ShowLights(bool on) override { room->SetActive(on); }
    void ShowCarScene() override { room->SetActive(true); }
};
