#pragma once
#include <string>

/// A game of its own beside the garage: its scene takes the garage's place, behind the curtain, and gives it back.
struct Outing {
    static void Go(const std::string& scene);
    static void Return(const std::string& scene);
    /// Its hall, its car and its screen.
    static void ShowGarage(bool shown);
};
