#pragma once
#include <filesystem>

/// Plays a written song into NAME.wav, which repeats without a seam. data/sound/README.md tells how songs are written.
void BakeSong(const std::filesystem::path& song, const std::filesystem::path& into);
