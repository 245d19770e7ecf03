#pragma once
#include "engine/core/Enum.h"

/// The layers of panels, from back to front; the value is where the layer's sorting orders begin.
ENUM(UIGroupType, int, Scene = 1000, Background = 2000, Normal = 3000, Info = 4000, Top = 5000, Tips = 6000)

/// Every panel. Its layout is "panels/" and the name.
ENUM(UIType, int, SplashScreen = 100, GetRewardsPopupPanel = 110, EnterGamePanel = 120, StreakInfoPanel = 125,
     BuyInGamePanel = 130, QuitLevelPanel = 140, GameLosePanel = 150, GameEndQuestProgressPanel = 160,
     LeaderboardPanel = 200, BattlePassPanel = 300, ShopPanel = 400, IAPShopPanel = 450, MonthBonusPanel = 500,
     MonthPurchasePopUp = 501, MonthActiveOpenPopup = 502, WeeklyBonusPanel = 600, WeekPurchasePopUp = 601,
     WeekActiveOpenPopup = 602, NoAdsPurchasePopup = 603, BattlePassActiveOpenPopup = 700,
     BattlePassPurchasePopUp = 800, MailPanel = 805, WheelRewardPanel = 850, RewardPopup = 900, RewardBoxPopup = 901,
     RewardBoxNormalPopup = 902, IAPFailPopup = 950, SettingsPanel = 1000, SettingsPrePanel = 1001,
     FollowUsPopup = 1050, LoginPanel = 1100, LoginFailPanel = 1200, LogoutPanel = 1300, QuestPanel = 1400,
     MoneyGuidance = 1405, EventMatchPanel = 1440, RacingTimeGamePanel = 1450, RacingTimeStartPanel = 1452,
     PolarSurvivalStartPanel = 1460, PolarSurvivalPanel = 1462, SpecialSalePanel = 1465, SeasonPregamePanel = 1470,
     QuestTipsPanel = 1500, LanguagePanel = 1600, UseTicketPanel = 1700, OutMovesPanel = 1800, MaskPanel = 1900,
     ForceUpdatePopup = 2000, DesertCarPanel = 2100, CarSummaryPanel = 2200, SeasonExitConfirmPanel = 2300,
     PiggyBankStratPanel = 2400, BehaviourPackPanel = 2500, BehaviourRollShowPanel = 2600, ApplicationQuitPanel = 9998,
     HollowPanel = 9999)
