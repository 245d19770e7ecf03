#pragma once
#include "engine/core/Assets.h"
#include "engine/core/Fields.h"

namespace Match3Core {

/// How the board feels: speeds, blast sizes, rewards. Designers tune it in config/DemoConfig.json.
class DemoConfig : public engine::Asset {
    FIELDS(DemoConfig, engine::Record, DropSpeed, DropdelayTime, BombDropdelayTime, CreateBombSpeed, StepToBoomSpeed,
           BeeBoomFlySpeed, powerValueSpeed, AreaBombNum, CombineAreaBombNum, BeeBombNum, CombineBeeBombNum, OneCoinNum,
           CoinFlySpeed, WinCoinFlyTime, WinScrollFlyTime, normalCoinNum, hardCoinNum, normalBookNum, hardBookNum,
           colorBombCoin, VBombCoin, HBombCoin, ABombCoin, flyBombCoin, rate, normalRate, awesomeRemoveNum,
           amazingRemoveNum, terrificRemoveNum, magnificentRemoveNum, awesomeComborNum, amazingComborNum,
           terrificComborNum, magnificentComborNum, SaleTime, HighUserCheckTime, SaleActiveLevel, FirstSaleType,
           SaleCDTime, BankSaleCDTime, BankSaleActiveLevel, BankSaleTime, BankSaleMultiple, ComboActiveLevel, ComboTime,
           ComboCDTime, MaxTimeToWinWatchVideo, TaskVideoLimit, ActvieWatchVideoInGameWin, ActvieWatchVideoInTask,
           HarpCollectCurve, harpFlyTime, harpMidTargetLength, harpMidTargetHigh, harpNoteStopTime, harpShakeDis,
           targetNoticeShowTime)
public:
    float DropSpeed = 12;            // units a second
    float DropdelayTime = 0.1f;      // before what lies above a removed piece falls
    float BombDropdelayTime = 0.2f;  // the same after an explosion
    float CreateBombSpeed = 0.16f;   // seconds in which matched pieces merge into a special one
    float StepToBoomSpeed = 14;      // of leftover moves on their way onto the board
    float BeeBoomFlySpeed = 8;
    int AreaBombNum = 5;         // side of an area bomb's square; above 5 the strike waits for its effect
    int CombineAreaBombNum = 7;  // the same for two of them
    int BeeBombNum = 1;          // targets of a flying bomb
    int CombineBeeBombNum = 3;   // targets of two, per level of the bombs
    int OneCoinNum = 1;          // coins that one flying coin stands for
    float CoinFlySpeed = 10;
    float WinCoinFlyTime = 0.6f;
    float WinScrollFlyTime = 0.6f;
    int normalCoinNum = 30;  // for winning a level ...
    int hardCoinNum = 60;    // ... that is hard
    int colorBombCoin = 6, VBombCoin = 3, HBombCoin = 3, ABombCoin = 4, flyBombCoin = 2;
    float rate = 1.3f;  // how large a collected piece swells on its flight
    int awesomeRemoveNum = 15, amazingRemoveNum = 25, terrificRemoveNum = 40, magnificentRemoveNum = 60;
    int awesomeComborNum = 4, amazingComborNum = 6, terrificComborNum = 8, magnificentComborNum = 10;
    int BankSaleMultiple = 1;  // coins into the bank for each one won
    int ActvieWatchVideoInGameWin = 6;
    float targetNoticeShowTime = 1.5f;

    // Carried for the designers' files; the game does not look at them.
    float powerValueSpeed = 0, normalRate = 0;
    int normalBookNum = 0, hardBookNum = 0;
    int64_t SaleTime = 0, HighUserCheckTime = 0, SaleCDTime = 0, BankSaleCDTime = 0, BankSaleTime = 0;
    int SaleActiveLevel = 0, FirstSaleType = 0, BankSaleActiveLevel = 0;
    int ComboActiveLevel = 0, ComboTime = 0, ComboCDTime = 0;
    int MaxTimeToWinWatchVideo = 0, TaskVideoLimit = 0, ActvieWatchVideoInTask = 0;
    engine::Curve HarpCollectCurve;
    float harpFlyTime = 0, harpMidTargetLength = 0, harpMidTargetHigh = 0, harpNoteStopTime = 0, harpShakeDis = 0;
};

}  // namespace Match3Core
