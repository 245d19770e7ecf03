#pragma once
#include <string>

namespace engine {

/// What the player can paste elsewhere. False without a screen.
bool CopyToClipboard(const std::string& text);

}  // namespace engine
