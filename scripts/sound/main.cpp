// Turns the written sounds of data/sound into wave files: sound_bake FOLDER EFFECTS.txt|SONG.song ...
#include <cstdio>
#include <exception>

#include "Effects.h"
#include "Song.h"

int main(int count, char** arguments) try {
    for (int i = 2; i < count; ++i) {
        const std::filesystem::path source = arguments[i];
        source.extension() == ".song" ? BakeSong(source, arguments[1]) : BakeEffects(source, arguments[1]);
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
