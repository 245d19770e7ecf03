#include "game/garage/story/StoryVideoSequence.h"

#include "game/garage/cars/CarScene.h"

REGISTER(StoryVideoSequence)

using namespace engine;

Routine StoryVideoSequence::Show(Ref<CarScene> carScene) {
    carScene_ = carScene;
    SetActive(true);
    co_await Seconds(sequence->Duration() - overlapTime);
}

void StoryVideoSequence::OnDisable() { carScene_ = nullptr; }
