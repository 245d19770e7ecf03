#pragma once
#include <string>

/// Names this installation for as long as it lives.
class QzUID {
public:
    /// A random id in the common form: 32 lower-case hexadecimal digits in five groups.
    static std::string NewGuid();

    // --- the game itself calls none of these ---
    static std::string InstallId();
    static void Save();
};

/// A second one, which a player who starts over gets anew.
class QzUIDPrivate {
public:
    static void Reset();

    // --- the game itself calls none of these ---
    static std::string InstallId();
    static void Save();
};
