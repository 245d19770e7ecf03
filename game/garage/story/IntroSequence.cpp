#include "game/garage/story/IntroSequence.h"

#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/story/StoryVideoSequence.h"

REGISTER(IntroSequence)

using namespace engine;

void IntroSequence::Play() {
    const Ref<AssembleCarScreen> garage = AssembleCarScreen::Instance();
    garage->OnPlayIntroSequence();
    garage->Start([garage, sequence = Get<StoryVideoSequence>()]() -> Routine {
        co_await sequence->Show(CarScene::Instance());
        sequence->SetActive(false);
        garage->Init();
    });
}
