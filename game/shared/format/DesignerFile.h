#pragma once
#include "engine/core/Data.h"

/// For editors, whose files people read and change too.
class DesignerFile {
public:
    /// JSON on one line, with room to read.
    static std::string Spaced(const engine::Data& value);
    /// The file is there whole, or as it was; false when it cannot be written.
    static bool Replace(const std::string& file, std::string_view text);
};
