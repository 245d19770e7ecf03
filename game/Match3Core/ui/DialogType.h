#pragma once
#include "engine/core/Enum.h"

namespace Match3Core {

/// The dialogs of a level. The layout of each is "dialogs/" and the name.
ENUM(DialogType, int, None, GameWinDlg, GameLoseDlg, EnterGameDlg, GetLifeDlg, SettingDlg, ShopDlg, BlankScreenDlg,
     HelpDlg, LackOfScrollDlg, RenameDlg, StageRewardDlg, TaskAndRoleDlg, PurchaseSuccessDlg, BuyInGameDlg,
     FacebookConnectDlg, InboxDlg, TargetNoticeDlg, CongratulationDlg, QuitLevelDlg, HavingFunDlg, RateDlg, FeedbackDlg,
     GetRewardDlg, MultiLanguageDlg, QuitGameDlg, UpdateDlg, ForceUpdateDlg, FacebookConnectFailDlg, LostNetworkDlg,
     CompareDataDlg, ConfirmDataDlg, LoadingDlg, AskForLifeDlg, NoticeDlg, EntranceRenovatedDlg, DailyBonusDlg, SaleDlg,
     BankHelpDlg, BankDlg, ComboDlg)

}  // namespace Match3Core
