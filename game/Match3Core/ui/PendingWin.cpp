#include "game/Match3Core/ui/PendingWin.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/Match3QuestAdapter.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

namespace {
constexpr const char* name = "PendingWin";
engine::Preferences& Stored() { return engine::Application::Current().storage->preferences; }
}  // namespace

void PendingWin::Keep(PendingWin win) {
    if (const auto entry = Match3Entry::Instance()) win.pieces = entry->Get<Match3QuestAdapter>()->Collected();
    Stored().SetString(name, engine::WriteRecord(win).ToJson());
}
void PendingWin::Clear() { Stored().Remove(name); }

void PendingWin::Pay() {
    if (!Stored().Has(name)) return;
    PendingWin win;
    engine::ReadRecord(win, engine::Data::Parse(Stored().GetString(name)), name);
    Clear();
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    wallet.AddCurrency(CurrencyType::coins, win.coins);
    wallet.AddCurrency(CurrencyType::diamonds, win.stars);
    if (win.life) EnergyManager::instance()->AddLifeIfNotFreeEnergy();
    Match3QuestAdapter::TellQuests(win.pieces);
    if (WinStreak* streak = engine::Single<GlobalVariables>()->winStreak) streak->Add();
}

}  // namespace Match3Core
