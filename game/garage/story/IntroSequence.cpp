#include "game/garage/story/IntroSequence.h"

REGISTER(IntroSequence)

void IntroSequence::Play() {}
