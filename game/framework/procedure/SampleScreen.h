#pragma once
#include <string>

#include "engine/core/Routine.h"

/// Shows one screen by itself instead of the game: a panel by the name of its UIType, filled with its own sample data,
/// a scene by its name, or "Curtain", "Tip" or "NoNetwork". To be chosen before the boot scene is loaded.
class SampleScreen {
public:
    static void Choose(std::string name);
    static const std::string& Chosen();  // empty: the game starts as usual
    static engine::Routine Show();
};
