#pragma once
#include "engine/audio/Clip.h"
#include "engine/core/Assets.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "game/framework/resource/IResourceManager.h"

namespace Match3Core {

/// Loads the board's assets by their paths below data/.
struct ResManager {
    /// None when there is none, or it cannot be read.
    template <class T> static engine::Ref<T> Load(std::string_view assetPath) {
        try {
            IResourceManager* resources = Module();
            return resources ? resources->LoadAsset<T>(std::string(assetPath), package)
                             : engine::Assets::Get<T>(assetPath);
        } catch (const std::exception& error) {
            engine::Log::Error("{} could not be loaded: {}", assetPath, error.what());
            return {};
        }
    }

    /// All sounds or layouts that can be read in a folder and below it. They stay loaded.
    template <class T> static std::vector<engine::Ref<T>> LoadAll(std::string_view assetPath) {
        constexpr bool isSound = std::is_same_v<T, engine::Clip>;
        static_assert(isSound || std::is_same_v<T, engine::Layout>);
        constexpr std::string_view root = isSound ? "sound/" : "", ending = isSound ? ".wav" : ".layout";
        std::vector<engine::Ref<T>> all;
        for (const std::string& file : engine::Assets::ListFiles(std::string(root).append(assetPath), ending))
            if (auto asset = Load<T>(file.substr(root.size(), file.size() - root.size() - ending.size())))
                all.push_back(std::move(asset));
        return all;
    }

private:
    static constexpr const char* package = "Match3Core";
    /// Null for a board without the game around it: in tools, and before the launch.
    static IResourceManager* Module();
};

}  // namespace Match3Core
