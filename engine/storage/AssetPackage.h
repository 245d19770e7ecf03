#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

/// Bundles are the build's heavy files: each lies behind a prefix of zeros, and is otherwise unchanged.
struct FileOffsetEncryption {
    static constexpr size_t offset = 15;
    static std::string Encrypt(std::string_view content) { return std::string(offset, '\0').append(content); }
};

struct FileOffsetDecryption {
    static size_t GetFileOffset() { return FileOffsetEncryption::offset; }
    /// None for a file that is missing or shorter than the prefix.
    static std::optional<std::string> Load(const std::filesystem::path& bundle, size_t atMost = std::string::npos);
};

/// How closely a package looks at its bundles as it starts. Each level checks what those before it check.
enum class PackageVerifyLevel { Presence, Size, Prefix };

/// Takes the packages' lines in place of the engine's log.
struct IPackageLog {
    virtual ~IPackageLog() = default;
    virtual void Log(const std::string& message) = 0;
    virtual void Warning(const std::string& message) = 0;
    virtual void Error(const std::string& message) = 0;
    virtual void Exception(const std::exception& exception) = 0;
};

/// A part of the game's data that is needed, and can be dropped, as one. "packages.json" says which locations are
/// whose; all others are the default package's. What the build has packed lies in "bundles/PACKAGE/"; what designers
/// edit stays a loose file, so that it shows without a build. Whatever was dropped loads again when it is next used.
class AssetPackage {
public:
    static constexpr const char* defaultName = "DefaultPackage";

    static AssetPackage* Find(std::string_view name);  // null when there is none
    static AssetPackage& Of(std::string_view location);
    /// The bundle that holds a file of the data folders; empty for a loose one.
    static std::string FindBundle(std::string_view path);

    explicit AssetPackage(std::string name) : name(std::move(name)) {}
    const std::string name;

    /// Checks the package's bundles against the build's list of them; what is wrong is logged.
    bool Initialize(PackageVerifyLevel level, IPackageLog* log = nullptr);
    bool IsInitialized() const { return isInitialized_; }
    bool Holds(std::string_view location) const;

    /// While a copy of this lives, that asset is in use.
    std::shared_ptr<void> Hold(const std::string& location);

    void TryUnloadUnusedAsset(std::string_view location);
    void UnloadUnusedAssets();
    void ForceUnloadAllAssets();

    // --- for those who load ---

    /// Forgets what was loaded, unless it is in use and not `forced`; answers whether it is gone.
    using Drop = std::function<bool(bool forced)>;
    void Loaded(std::string location, Drop drop) { loaded_.emplace(std::move(location), std::move(drop)); }

private:
    void Unload(const std::function<bool(const std::string&)>& which, bool forced);

    bool isInitialized_ = false;
    std::multimap<std::string, Drop> loaded_;
    std::map<std::string, std::weak_ptr<void>, std::less<>> held_;
};

}  // namespace engine
