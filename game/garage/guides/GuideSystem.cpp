#include "game/garage/guides/GuideSystem.h"

using namespace engine;

void GuideSystem::Enter(GuideState state) { OnStateChange(std::exchange(state_, state), state); }

bool GuideSystem::StartGuide(GuideState state, std::function<Routine()> tutorial) {
    if (state == state_) return false;
    Tasks::Run([this, state, tutorial = std::move(tutorial)]() -> Routine {
        co_await Until([this] { return !IsPlaying(); });
        Enter(state);
        try {
            co_await tutorial();
        } catch (const std::exception& error) {
            Log::Error("The tutorial {} failed: {}", NameOf(state), error.what());
        }
        Enter(GuideState::None);
    });
    return true;
}
