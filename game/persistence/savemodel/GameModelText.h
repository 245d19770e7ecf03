#pragma once
#include <string>

struct GameModel;

/// As JSON, for people to read.
std::string ToString(const GameModel& model);
