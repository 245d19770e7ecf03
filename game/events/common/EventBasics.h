#pragma once
#include <string>

/// What unlocks events, and what they count.
int PassedStages();

/// Keys of the car games that only developers have.
bool IsDeveloperKeyPressed(const std::string& key);
