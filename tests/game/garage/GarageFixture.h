/*
 * Gives the garage tests a booted game together with a player's hands: shortcuts to the screens,
 * ways to prepare progress, and gestures that wait until they have been played. Work looks at what
 * is on the screen and does the one thing it asks for, and WorksToTheEnd repeats that until the
 * garage rests or the summary opens. A derived fixture can step in through two empty hooks.
 * Progress is normally set with WorkOn before the boot, so that the garage starts with it.
 */
#pragma once
#include "engine/input/Input.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/PartFitting.h"
#include "game/garage/RoadToLevels.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/gifts/DailyGiftsScreen.h"
#include "tests/game/garage/HomeFixture.h"

/// The whole game, and a player who works on its cars with a finger.
struct GarageFixture : HomeFixture {
    static AssembleCarScreen& Garage() { return *AssembleCarScreen::Instance(); }
    // An index beyond the list throws.
    static CarsDB::Car& Car(size_t i) { return CarsDB::instance()->carsList.at(i); }
    // The name must be that of a part of the loaded car, because the result of the search is used
    // as found.
    static CarModelPart& Part(std::string_view name) {
        return **std::ranges::find(Garage().scene()->carModel->parts, name,
                                   [](const auto& part) { return part->Name(); });
    }
    template <class T> static T& Screen() { return *QzMatch3::NavigationManager::instance()->GetObject<T>(); }
    // Stars are kept in the wallet as diamonds.
    static void SetStars(int stars) {
        QzPlayerSettings::instance()->walletManager.SetCurrency(CurrencyType::diamonds, stars);
    }
    // The object must be there at the time of the call. The position is that of this moment, so it
    // has to be asked for again after anything moves.
    static engine::Vec2 At(std::string_view object) {
        return engine::Interface::WindowPosition(*engine::FindObject(object));
    }

    /// The cars before that one are finished, and it has the parts of all groups below that one. Nobody
    /// introduces an event.
    static void WorkOn(size_t car, int group = 0) {
        // A fresh record in which the three events have already been opened; it replaces the old
        // one and is saved at once.
        auto& seen = GameModelManager::GetGameModel().dialogModel = std::make_shared<DialogModel>();
        seen->isFirstOpenSeasonLevel = seen->isFirstOpenRacingTime = seen->isFirstOpenPolarSurvival = true;
        GameModelManager::Save();
        for (size_t i = 0; i < car; ++i) Car(i).roomAccessor().SetPassed(true);
        // With a group of 2, the parts of groups 0 and 1 are owned; with the default of 0, none
        // are. Parts that were owned before are not taken away.
        for (const auto& part : Car(car).carParts.parts)
            if (part.groupIndex < group) Car(car).roomAccessor().GetVisualObject(part.partName).SetOwned(true);
    }
    // Waits for all three, up to 20 seconds: a room that is loaded may still have a camera on its
    // way.
    bool Rests() {
        return game->RunUntil(
            [] { return Garage().isRoomLoaded() && Garage().IsAtRest() && !Garage().IsCameraMoving(); }, 20);
    }
    bool Appears(std::string_view object, float atMost = 10) {
        return game->RunUntil([&] { return bool(engine::FindObject(object)); }, atMost);
    }
    // Returns when the gesture has been played, so the caller can look at its effect straight
    // away.
    void Drag(engine::Vec2 from, engine::Vec2 to, float seconds = engine::Input::SwipeTime()) {
        engine::Input::Drag(from, to, seconds);
        game->RunUntil([] { return !engine::Input::IsPlaying(); }, 10);
    }

    /// It takes the place of the garage.
    void VisitCalendar() {
        QzMatch3::NavigationManager& screens = *QzMatch3::NavigationManager::instance();
        screens.Push(screens.GetObject<DailyGiftsScreen>());
        game->Run(1);
        EXPECT_FALSE(Garage().IsActive());
        // The key must bring the garage back, as the calendar was pushed on top of it.
        engine::Input::Key("back");
        game->Run(1);
        EXPECT_TRUE(Garage().IsActive());
    }

    /// Does the next thing that the work on a part asks for, or waits a moment.
    void Work() {
        using engine::FindObject;
        const engine::Vec2 window(engine::Graphics::Current().Width(), engine::Graphics::Current().Height());
        // A spot in the middle, at 0.8 of the height, for presses that are not meant for any
        // button.
        const engine::Vec2 wall = window * engine::Vec2(0.5f, 0.8f);
        game->Run(0.25f);
        // While the camera moves, nothing is touched; the next call looks again. Below, the first
        // match wins, so a story is skipped before any tool is used.
        if (Garage().IsCameraMoving()) return;
        if (FindObject("StoryScreen/Screen/Skip")) {
            EXPECT_TRUE(Tap("StoryScreen/Screen/Skip"));
        } else if (FindObject("DragTarget")) {
            // The handle gets time to settle, and both positions are read only after the hook,
            // just before the drag.
            game->Run(0.3f);
            OnHandle();
            Drag(At("DragButton"), At("DragTarget"));
        } else if (FindObject("ScrewdriverTool/Hint")) {
            // From a point to itself: the finger is held down for half a second.
            Drag(wall, wall, 0.5f);
        } else if (FindObject("SprayTool")) {
            // Strokes from side to side, 0.06 of the height apart, at most nine of them from 0.25
            // to 0.73. They stop as soon as the tool is gone.
            for (float y = 0.25f; y < 0.75f && FindObject("SprayTool"); y += 0.06f)
                Drag(window * engine::Vec2(0.21f, y), window * engine::Vec2(0.79f, y), 0.1f);
        } else if (const auto looks = FindObject("VariationPanel/Plate/Looks")) {
            // Picks the last button of each row. The row of colours may be missing.
            for (const auto& row : {looks, FindObject("Plate/Colours")})
                if (row && engine::Touches::Tap(&row->GetAllInChildren<engine::Button>().back()->GetObject()).empty())
                    game->Run(0.4f);
            // The choice is made but not yet confirmed, so a test can look at the car in between.
            OnChoice();
            EXPECT_TRUE(Tap("VariationPanel/Plate/Done"));
        } else if (Screen<TalkingDialog>().isActive) {
            // The same spot, held so briefly that it is a tap, to move the talk along.
            Drag(wall, wall, 0.05f);
        }
    }
    /// Works until there is nothing more to do at the car.
    bool WorksToTheEnd() {
        // The limit turns work that gets stuck into a false result instead of an endless loop. One
        // step is always done before the first look, even if the garage is already at rest.
        for (int steps = 0; steps < 300; ++steps) {
            Work();
            if (Garage().IsAtRest() || GameModule::UI->IsOpen(UIType::CarSummaryPanel)) return true;
        }
        return false;
    }
    // Called with the handle on screen, right before it is dragged.
    virtual void OnHandle() {}
    // Called between the choice of a look and the tap on Done.
    virtual void OnChoice() {}
};
