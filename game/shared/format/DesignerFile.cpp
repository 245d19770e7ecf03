/*
 * Spaces out JSON for human readers and replaces files by way of a temporary neighbour.
 */
#include "game/shared/format/DesignerFile.h"

#include <filesystem>
#include <fstream>

std::string DesignerFile::Spaced(const engine::Data& value) {
    std::string text;
    bool quoted = false, escaped = false;
    for (char c : value.ToJson()) {
        text += c;
        if (c == '"' && !escaped) quoted = !quoted;
        // A backslash that is itself escaped does not escape what follows, so a string ending in
        // two backslashes still closes at its quote.
        escaped = c == '\\' && !escaped;
        if (!quoted && (c == ',' || c == ':')) text += ' ';
    }
    return text;
}

bool DesignerFile::Replace(const std::string& file, std::string_view text) {
    const std::string fresh = file + ".new";
    std::error_code failed;
    std::ofstream out(fresh);
    out << text;
    // Closing flushes the rest, so a failed write shows in `out` before the rename can replace the
    // old file.
    out.close();
    if (out) std::filesystem::rename(fresh, file, failed);
    if (out && !failed) return true;
    std::filesystem::remove(fresh, failed);
    return false;
}
