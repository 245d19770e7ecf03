#pragma once
#include "engine/core/Application.h"
#include "engine/core/Log.h"

/// Tells the holders of records to read them again.
class FileIOChanges {
public:
    static FileIOChanges* instance() { return engine::Single<FileIOChanges>(); }

    using OnDataChangedDelegate = engine::Delegate<>;

    /// A handler is kept once, however often it is given.
    void OnChange(const OnDataChangedDelegate& handler) {
        onDataChanged.Remove(handler);
        onDataChanged.Add(handler);
    }

    // --- the game itself calls none of these ---
    /// A record that comes from the cloud reaches its holder by ICloudSave::LoadModelFromCloud.
    void ReloadModels() {
        engine::Log::Info("Reload Models");
        onDataChanged();
    }
    void OnMessage(std::string_view message) {
        if (message == "MessageConflictResolved") ReloadModels();
    }

private:
    engine::Event<> onDataChanged;
};
