#pragma once

#include <functional>
#include <iosfwd>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// Keeps records by their file names. This base keeps nothing.
class QzFileIO {
public:
    using Accepts = std::function<bool(std::string_view)>;

    /// The store of this device.
    static QzFileIO* instance();
    virtual ~QzFileIO() = default;

    virtual void WriteText(std::string_view path, std::string_view text) {}
    virtual void Write(std::string_view path, std::string_view bytes) {}
    virtual std::optional<std::string> ReadText(std::string_view path) { return {}; }
    /// Bytes that `accepts` takes, if it is given.
    virtual std::optional<std::string> Read(std::string_view path, const Accepts& accepts = {}) { return {}; }
    virtual bool FileExists(std::string_view path) const { return false; }

    // --- the game itself calls none of these ---
    /// Null when there is nothing to read.
    virtual std::unique_ptr<std::istream> FileReadStream(std::string_view path);
};

/// Keeps each record as a file, and once more as text in the preferences, both under its file name. What is written
/// counts at once and reaches the device when the frame ends, together with everything else that changed.
class QzFileIOVantro : public QzFileIO {
public:
    void WriteText(std::string_view path, std::string_view text) override;
    void Write(std::string_view path, std::string_view bytes) override;
    std::optional<std::string> ReadText(std::string_view path) override;
    /// The first of the copies that is accepted. Bytes that are refused are set aside, so that nothing overwrites them.
    std::optional<std::string> Read(std::string_view path, const Accepts& accepts = {}) override;
    bool FileExists(std::string_view path) const override;

    // --- the game itself calls none of these ---
    static std::string GetInternalPath();
    static std::string FullPath(std::string_view filename);

private:
    void WriteFile(std::string_view path, std::string_view content);
};
