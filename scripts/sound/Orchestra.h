#pragma once
#include <string>
#include <vector>

#include "Sound.h"

struct Note {
    std::string instrument;
    int key = 60;  ///< 60 is the middle c
    double start = 0, length = 0.5;
    float loudness = 0.7f;  ///< how hard it is played, 0 to 1
    float pan = 0;          ///< -1 left, 1 right
};

/// The key of a name like f#4 or bb3; -1 when it is none.
int KeyNamed(const std::string& name);
bool IsInstrument(const std::string& name);

/// Plays notes on the instruments of the installed sound font.
Sound Perform(std::vector<Note> notes, double tail);
