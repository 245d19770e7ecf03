#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "engine/render/Sprite.h"
#include "game/persistence/stages/UnlockLevels.h"

namespace Match3Core {

/// Prices, limits and unlock levels of the board engine, and the pictures and templates that it looks up by number.
struct GeneralConfig {
    static constexpr int LifeTotal = 5;
    static constexpr int LifeRecoverTime = 1800;  // seconds
    static constexpr int BuyFullLifeCost = 900;
    static constexpr int SendNoLifeLevelDataCoinNumber = 900;
    static const std::array<int, 9>& ItemUnlockLevel() { return UnlockLevels::Table().boosters; }
    static constexpr std::array<int, 10> ItemUnlockSendNumber{3, 3, 3, 3, 3, 3, 3, 3, 3, 3};
    static constexpr std::array<int, 9> ItemBuyPrice{1800, 1800, 1800, 1800, 1800, 1800, 1800, 3600, 2700};

    static constexpr int crackedIceCube = 400;  // a picture, but no piece; config/pieces.json names it

    /// Builds the tables below anew and prepares the board's effects.
    static void Load();
    /// The tables of this run.
    static GeneralConfig& Loaded();

    std::map<int, engine::Ref<engine::Sprite>> ElementPictures;  // by piece code
    std::map<int, engine::Ref<engine::Sprite>> ItemCollect;      // 5: a spawner's marker, 6: the jewels' exit
    std::map<int, std::string> ElementFlags;                     // the layout of each ice cube

    /// None for a code without a picture.
    static engine::Ref<engine::Sprite> Picture(int code);

    // --- the game itself calls none of these ---
    /// Pictures of praise, for UIMainGamePanel::ActivePingYu and GetComboPicture.
    static constexpr int firstPraise = 51;
    std::map<int, engine::Ref<engine::Sprite>> CreaterTexturePictures;  // what the four words of praise stand on
    enum class UIType { ComboLevel1 = 34, ComboLevel2, ComboLevel3, ComboLevel4 };
    std::map<UIType, engine::Ref<engine::Sprite>> UIPictures;  // `Load` leaves it empty
};

namespace GetHaveElementAndCellTool {
// --- the game itself calls none of these ---
/// The entry of `UIPictures` for a combo level from 1 to 4; else none.
engine::Ref<engine::Sprite> GetComboPicture(int ComboLevel);
}  // namespace GetHaveElementAndCellTool

}  // namespace Match3Core
