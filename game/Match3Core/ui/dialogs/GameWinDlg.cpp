#include "game/Match3Core/ui/dialogs/GameWinDlg.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/ui/Counters.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/Match3Core/ui/GameWinConfig.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

REGISTER(GameWinDlg)

using engine::Ref;
using engine::Routine;
using engine::Tween;
using engine::Vec3;

namespace {
const DemoConfig& Tuning() { return *engine::Single<PlayGameData>()->gameConfig; }

/// So many at once that a flight has about ten parts.
int Step(int total, int parts) { return std::max(total / parts, 1); }
}  // namespace

void GameWinDlg::Show(const PanelData& data) {
    BaseDialog::Show(data);
    PlaySound("music_game_reward");
    const WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    coinsBefore_ = wallet.CurrencyCount(CurrencyType::coins);
    starsBefore_ = wallet.CurrencyCount(CurrencyType::diamonds);
    coinNumTipText->text = WalletCounter::Text(coinsBefore_);
    scrollNumTipText->text = WalletCounter::Text(starsBefore_);
    Calculate(false);
    DoubleReward->SetActive(UserDataManager::Instance()->GetProgress() >= Tuning().ActvieWatchVideoInGameWin);
    isCanCollect = false;
    collect->SetActive(false);
    After(1, [this] {
        isCanCollect = true;
        collect->SetActive(true);
        collect->SetLocalScale(0.3f);
        Tween::Scale(collect, 1).Over(0.35f).Ease(engine::Ease::OutBack);
    });
    ShowSidebar();
}

void GameWinDlg::Calculate(bool adDouble) {
    GameWinConfig& reward = *GameWinConfig::Instance();
    reward.Calculate({.collectCoins = UIMainGamePanel::Instance()->collectGoldNum,
                      .difficulty = LevelScreen::Instance()->view->Logic()->levelData.hard,
                      .hasTimedDoubleReward = PlayerInventory::instance()->HasTimedDoubleReward(),
                      .adDouble = adDouble});
    getCoinNum = reward.RewardCoins;
    getDiamondNum = reward.RewardStars;
    coinNumText->text = std::to_string(getCoinNum);
    scrollNumText->text = std::to_string(getDiamondNum);
    PendingWin::Keep({getCoinNum, getDiamondNum, true});
}

void GameWinDlg::ShowSidebar() {
    for (const auto& button : btnParent->GetAllInChildren<EventButton>(true)) {
        const bool active = button->IsActive();
        if (active) button->Init();
        button->SetActive(active);
        button->OnLevelPaid(getCoinNum);
    }
}

void GameWinDlg::ClickDoubleReward() {
    if (!isCanCollect) return;
    GameModule::Ads->ShowReward(AdsRewardType::Win, [self = Ref<GameWinDlg>(this)] {
        if (!self || !self->isCanCollect) return;
        self->DoubleReward->SetActive(false);
        self->Calculate(true);
        Tween::PunchScale(self->coinNumText, Vec3(0.3f), 3).Over(0.4f);
        Tween::PunchScale(self->scrollNumText, Vec3(0.3f), 3).Over(0.4f);
    });
}

void GameWinDlg::StartCollect() {
    if (!std::exchange(isCanCollect, false)) return;
    DoubleReward->SetActive(false);
    Tween::Scale(collect, 0).Over(0.2f).Ease(engine::Ease::InBack);
    Start(Collect());
}

Routine GameWinDlg::Collect() {
    Routine coins = Fly(coinStartPos, GoldIcon, coinNumTipText, coinsBefore_, getCoinNum, Step(getCoinNum, 10), 0.06f,
                        Tuning().WinCoinFlyTime, "coin_fly", "coin_collect");
    Routine stars = Fly(scrollStartPos, ScrollIcn, scrollNumTipText, starsBefore_, getDiamondNum,
                        Step(getDiamondNum, 5), 0.12f, Tuning().WinScrollFlyTime, "scroll_fly", "scroll_collect");
    co_await engine::All(std::move(coins), std::move(stars));
    co_await engine::Seconds(0.3f);
    BtnCloseClicked();
}

Routine GameWinDlg::Fly(Ref<engine::Object> from, Ref<engine::Object> to, Ref<engine::Label> counter, int64_t start,
                        int total, int step, float interval, float time, const char* flySound,
                        const char* arriveSound) {
    const auto arrived = std::make_shared<int>(0);
    for (int left = total; left > 0; left -= step) {
        const int part = std::min(step, left);
        const Ref<engine::Object> flying = engine::Clone(from, &GetObject());
        flying->SetPosition(from->Position());
        const Vec3 begin = from->Position(), end = to->Position();
        const Vec3 middle =
            (begin + end) * 0.5f + Vec3((begin.x < end.x ? -1 : 1) * std::abs(begin.y - end.y) * 0.35f, 0, 0);
        PlaySound(flySound);
        Tween::Scale(flying, 0.7f).Over(time);
        Tween::Path(flying, {middle, end}).Over(time).Ease(engine::Ease::InQuad).OnComplete([=] {
            engine::Destroy(flying);
            PlaySound(arriveSound);
            *arrived += part;
            counter->text = WalletCounter::Text(start + *arrived);
            Tween::KillAll(to, true);
            Tween::Sequence().Append(Tween::Scale(to, 1.3f).Over(0.1f)).Append(Tween::Scale(to, 1).Over(0.1f));
        });
        co_await engine::Seconds(interval);
    }
    co_await engine::Until([&] { return *arrived >= total; });
}

void GameWinDlg::BtnCloseClicked() {
    GameWinConfig::Instance()->ApplyRewards();
    LevelScreen::Instance()->OnGameWin();
    DialogManagerTemp::Instance()->CloseDialog(type);
}

}  // namespace Match3Core
