#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/ErrorWatch.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "tests/engine/storage/TemporaryFolder.h"

/// A game on a device whose files outlive it, so that a test can end the game and start it again.
struct GameFixture : testing::Test {
    ~GameFixture() override {
        game.reset();
        EXPECT_THAT(errors.Unexpected(), testing::IsEmpty()) << "The game logged errors.";
    }

    engine::ErrorWatch errors;  // a test that provokes one says errors.Allow("a piece of its text")
    TemporaryFolder folder;
    std::unique_ptr<engine::Application> game = NewGame("device");

    std::unique_ptr<engine::Application> NewGame(const std::string& device) {
        return std::make_unique<engine::Application>(engine::Settings{
            .headless = true, .saveFolder = folder.path / device, .cloudFolder = folder.path / "cloud"});
    }
    /// Ends the game and starts it again, with the clock as it was.
    void Restart(const std::string& device = "device") {
        const int64_t now = engine::Clock::UtcNow();
        game.reset();
        game = NewGame(device);
        engine::Clock::Set(now);
    }
    std::filesystem::path Saves(const std::string& device = "device") const { return folder.path / device; }
};
