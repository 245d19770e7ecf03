/*
 * Holds the tuning and turns a win streak into the pieces that a level starts with. GetComboReward
 * asks GetBoostersForComboLevel for the boosters of the streak and maps each to a piece through
 * ConvertBoosterToElementType; the target weights are a fixed table beside this.
 */
#include "game/Match3Core/levels/PlayGameData.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/GlobalVariables.h"

namespace Match3Core {

PlayGameData::PlayGameData() : gameConfig(engine::Assets::Get<DemoConfig>("DemoConfig")) {
    // Without the asset a config with default values serves, so that readers of gameConfig need no
    // null check for it.
    if (!gameConfig) gameConfig = engine::Make<DemoConfig>();
}

const std::map<int, int>& PlayGameData::WeightDic() {
    static const std::map<int, int> weights{
        {1, 1},       {2, 1},       {3, 1},       {4, 1},       {5, 1},       {6, 1}, {7, 1},  // colours
        {10, 0},      {11, 0},      {12, 0},      {13, 0},      {14, 0},                       // special pieces
        {21, 18},     {22, -151},   {23, 1},                                   // shell, jewel, butterfly
        {31, 7},      {32, 8},      {33, 9},      {34, 10},     {35, 11},      // boxes
        {41, 24},     {42, 25},     {43, 26},                                  // clouds
        {51, 22},     {52, 21},     {61, 19},     {62, 20},                    // treasure chests, closed and open
        {71, 12},     {72, 13},     {73, 14},     {74, 15},                    // buttons
        {190, 20},    {191, 20},                                               // plates
        {296, 30},    {297, 31},    {298, 32},                                 // pinatas
        {100000, 13}, {110000, 14}, {120000, 15}, {130000, 16},                // bramble
        {200000, 13}, {210000, 14}, {220000, 15}, {230000, 16}, {240000, 17},  // honey
    };
    return weights;
}

// Empty without a streak object, while the streak is locked, and for a level of zero or less.
std::vector<int> PlayGameData::GetBoostersForComboLevel(int comboLevel) {
    const WinStreak* streak = engine::Single<GlobalVariables>()->winStreak;
    if (!streak || !streak->IsUnlocked() || comboLevel <= 0) return {};
    return streak->Boosters(comboLevel);
}

// Each booster gives an entry of its own with num 1; equal ones are not added up, and unknown ones
// drop out through their -1. Boosters 0, 9 and 3 give {13, 1} and {10, 1}.
std::vector<Combo> PlayGameData::GetComboReward(int comboNum) const {
    std::vector<Combo> reward;
    for (int booster : GetBoostersForComboLevel(comboNum))
        if (const int type = ConvertBoosterToElementType(booster); type > 0) reward.push_back({type, 1});
    return reward;
}

int PlayGameData::ConvertBoosterToElementType(int boosterType) {
    switch (boosterType) {
        case 0: return 13;                                             // an area bomb
        case 1: return 14;                                             // a colour bomb
        case 2: return 12;                                             // a vertical rocket
        case 3: return 10;                                             // a flying bomb
        // Drawn from the chances of play: two calls for the same streak can differ, and a call
        // made just to look still uses up a draw.
        case 4: return engine::Random::Play().Chance(0.5f) ? 11 : 12;  // a rocket either way
        default: return -1;
    }
}

}  // namespace Match3Core
