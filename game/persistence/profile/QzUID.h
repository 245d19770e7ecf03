#pragma once
#include <string>

/// Names this installation for as long as it lives.
class QzUID {
public:
    static std::string InstallId();
    static void Save();
    /// A random id in the common form: 32 lower-case hexadecimal digits in five groups.
    static std::string NewGuid();
};

/// A second one, which a player who starts over gets anew.
class QzUIDPrivate {
public:
    static std::string InstallId();
    static void Save();
    static void Reset();
};
