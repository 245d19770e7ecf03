// No car has a flat room: `--screen FlatRoom` shows one.
#pragma once
#include "game/persistence/economy/WalletManager.h"
#include "game/shared/singleton/Singleton.h"

ENUM(SceneObjectAnimation, int, ScaleAnimation)

/// What designers say of one object of a flat, drawn room.
struct SceneObjectInfo {
    using AnimationType = SceneObjectAnimation;
    FIELDS(SceneObjectInfo, engine::Record, objectName, displayName, backwardDependencies, price, autoSelect,
           toSayAfterOpen, groupIndex, isMarkersAbove, thumbnailNamePrefix, iconSpriteName, animationType,
           animationSettingsName, usedDashedLineForIconHandlePosition, hideCharacterWhenSelectingVariations,
           isVisualObjectOverriden, sceneName)
    std::string objectName, displayName;
    std::vector<std::string> backwardDependencies;  // must be owned first
    SingleCurrencyPrice price{1, CurrencyType::diamonds};
    bool autoSelect = false;
    std::vector<std::string> toSayAfterOpen;
    int groupIndex = -1;
    bool isMarkersAbove = false;
    std::string thumbnailNamePrefix, iconSpriteName;
    AnimationType animationType = AnimationType::ScaleAnimation;
    std::string animationSettingsName;
    bool usedDashedLineForIconHandlePosition = false, hideCharacterWhenSelectingVariations = false;
    bool isVisualObjectOverriden = false;
    std::string sceneName;
};

struct SceneDependencies {
    FIELDS(SceneDependencies, engine::Record, name, assetsPath, objectInfos)
    std::string name, assetsPath;
    std::vector<SceneObjectInfo> objectInfos;
};

/// What of a room's artwork may be cut off, in its pixels.
struct MarginsInfo {
    FIELDS(MarginsInfo, engine::Record, totalWidth, leftMargin, rightMargin, totalHeight, bottomMargin, topMargin)
    int totalWidth = 0, leftMargin = 0, rightMargin = 0, totalHeight = 0, bottomMargin = 0, topMargin = 0;

    // --- the game itself calls none of these ---
    engine::Vec2 visibleScenePercent() const {
        return 1.f -
               engine::Vec2(leftMargin + rightMargin, bottomMargin + topMargin) / engine::Vec2(totalWidth, totalHeight);
    }
    engine::Vec2 marginsOffset() const { return {rightMargin - leftMargin, bottomMargin - topMargin}; }
};

/// The flat rooms, and what is in them.
struct SceneObjectsDB : AssetSingleton<SceneObjectsDB> {
    FIELDS(SceneObjectsDB, engine::Record, scenes, maxMargins, minMargins)
    std::vector<SceneDependencies> scenes;
    MarginsInfo maxMargins, minMargins;
};
