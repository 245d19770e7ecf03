#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Keeps what the player has: each record as a file, and once more as text in the preferences, both under its file
/// name. What is written counts at once and reaches the device when the frame ends, together with everything else that
/// changed.
class QzFileIO {
public:
    static QzFileIO* instance();

    void Write(std::string_view path, std::string_view bytes);
    /// The first of the copies that `accepts` it. Bytes that it refuses are set aside, so that nothing overwrites them.
    std::optional<std::string> Read(std::string_view path, const std::function<bool(std::string_view)>& accepts = {});
    void WriteText(std::string_view path, std::string_view text);
    std::optional<std::string> ReadText(std::string_view path);
    bool FileExists(std::string_view path) const;

private:
    void WriteFile(std::string_view path, std::string_view content);
};
