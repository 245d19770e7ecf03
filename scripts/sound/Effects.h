#pragma once
#include <filesystem>

/// Makes every sound that a list of effects describes. data/sound/README.md tells how such a list is written.
void BakeEffects(const std::filesystem::path& list, const std::filesystem::path& into);
