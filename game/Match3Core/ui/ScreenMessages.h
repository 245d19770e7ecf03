#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"

namespace Match3Core {

/// The dialogs of a level. The layout of each is "dialogs/" and the name.
ENUM(DialogType, int, None, GameWinDlg, GameLoseDlg, EnterGameDlg, GetLifeDlg, SettingDlg, ShopDlg, BlankScreenDlg,
     HelpDlg, LackOfScrollDlg, RenameDlg, StageRewardDlg, TaskAndRoleDlg, PurchaseSuccessDlg, BuyInGameDlg,
     FacebookConnectDlg, InboxDlg, TargetNoticeDlg, CongratulationDlg, QuitLevelDlg, HavingFunDlg, RateDlg, FeedbackDlg,
     GetRewardDlg, MultiLanguageDlg, QuitGameDlg, UpdateDlg, ForceUpdateDlg, FacebookConnectFailDlg, LostNetworkDlg,
     CompareDataDlg, ConfirmDataDlg, LoadingDlg, AskForLifeDlg, NoticeDlg, EntranceRenovatedDlg, DailyBonusDlg, SaleDlg,
     BankHelpDlg, BankDlg, ComboDlg)

/// What the screens around the board tell everybody: `Single<ScreenMessages>()`.
struct ScreenMessages {
    engine::Event<> CloseAllDialogs;
    engine::Event<DialogType> OpenDlg, RecoverDlg;
    engine::Event<> ProcessPurchaseSuccess;  // coins or boosters were bought
    engine::Event<> FullHeart;               // the record's lives are all back
    engine::Event<> RefreshAskCD;            // the first start of a day
};

}  // namespace Match3Core
