/*
 * Carries out the testers' commands on the profile, the inventory, the running level and the event
 * features, and writes the result to a log on the panel. Commands with an amount read it through
 * Number and return early if the field holds none. Those with a kind take it from a list that
 * Awake filled from the enum. Currencies are changed in the stored profile, which is then
 * reloaded, while the other commands go to the manager in charge. Update follows the focus of the
 * field to keep a history of what was typed.
 */
#include "game/tools/CheatPanel.h"

#include "engine/input/Input.h"
#include "engine/services/Clipboard.h"
#include "engine/storage/Storage.h"
#include "game/events/monopoly/MonopolyManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/settings/AccountType.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/records/ProtoIO.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/savemodel/GameModelText.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/shared/input/NumberIn.h"
#include "game/shared/QzUtil.h"
#include "game/tools/CheatUI.h"

REGISTER(CheatPanel)

using engine::Clock;
using engine::Input;
using engine::NameOf;

namespace {
constexpr size_t longestHistory = 20;
// Limits for the two "max" buttons only; ModifyCurrency itself allows values up to the largest
// int32_t.
constexpr int mostCoins = 99'999'999, mostStars = 999'999;

template <class E> void Offer(const engine::Ref<engine::DropDown>& list) {
    // Appends in the order of MembersOf, and Chosen uses the position in the list as an index into
    // the same order. The list must therefore be empty before, and must not be sorted or added to
    // afterwards.
    for (E one : engine::MembersOf<E>()) list->options.emplace_back(NameOf(one));
}
template <class E> E Chosen(const engine::Ref<engine::DropDown>& list) {
    return engine::MembersOf<E>()[size_t(list->value)];
}

/// False outside a level.
bool GiveMoves(int moves) {
    auto* logic = Match3Core::Match3Logic::Instance();
    // Giving moves lowers this count: from 12, giving 5 leads to 7 and giving -5 to 17. It stops
    // at 0, so from 3 only three can be given.
    if (logic) logic->SetTotleMoveCount(std::max(0, logic->TotleMoveCount() - moves));
    return logic;
}

}  // namespace

void CheatPanel::Awake() {
    Offer<PowerupType>(powerupDropdown);
    Offer<BoosterType>(boosterDropdown);
    Offer<UIType>(dropdown);
    // Preselects the settings panel. The search relies on the options that Offer has just added,
    // so it has to come after them.
    dropdown->value =
        int(std::ranges::find(dropdown->options, NameOf(UIType::SettingsPanel)) - dropdown->options.begin());
    // Brings the two groups in line with the list at the start, before anyone has changed it.
    OnGroupDropdownChanged();
}

void CheatPanel::OnGroupDropdownChanged() {
    groupBasic->SetActive(groupDropdown->value == 0);
    groupFunctions->SetActive(groupDropdown->value == 1);
}

// CheatUI::HideUI calls this and Open in turn. Both touch only the listed objects, not the panel
// as a whole.
void CheatPanel::Hide() { QzUtil::Hide(hiddenForPictures); }
void CheatPanel::Open() { QzUtil::Show(hiddenForPictures); }

void CheatPanel::SetLogText(const std::string& text) {
    logText->text = text;
    engine::Log::Info("{}", text);
    // The new text can change the size of the content, so the layout is done at once; otherwise
    // the scroll position below would be set against the old size.
    engine::ArrangeNow(&logContainer->GetObject());
    logContainer->SetScrolledPart({0, 1});
}

void CheatPanel::CopyLogToClipboard() {
    if (engine::CopyToClipboard(logText->text)) engine::Log::Info("日志内容已复制到剪贴板");
}

// --- the field ---

std::optional<int> CheatPanel::Number() const { return NumberIn(*field); }

void CheatPanel::OnInputEndEdit(const std::string& value) {
    // Skips empty input and a repeat of the latest entry. An older entry typed again is stored
    // again.
    if (!value.empty() && (inputHistory.empty() || inputHistory.back() != value)) inputHistory.push_back(value);
    // One entry at most is added per call, so dropping the oldest one is enough to keep the limit.
    if (inputHistory.size() > longestHistory) inputHistory.erase(inputHistory.begin());
    // One past the newest entry, which ShowHistory shows as an empty field.
    historyIndex = inputHistory.size();
}

void CheatPanel::Update() {
    const bool isWriting = field->IsFocused();
    // Losing the focus counts as the end of typing. This runs before wasWriting_ is updated, since
    // it needs the state of the last frame.
    if (wasWriting_ && !isWriting) OnInputEndEdit(field->Text());
    if (isWriting && !wasWriting_) historyIndex = inputHistory.size();
    wasWriting_ = isWriting;
    if (!isWriting || inputHistory.empty()) return;
    if (Input::KeyPressed("up")) {
        // Subtracts 1, or 0 at the oldest entry, so the unsigned index can't wrap. With three
        // entries it starts at 3; the first "up" shows entry 2, the newest, and "down" goes back
        // to 3, the empty field.
        historyIndex -= historyIndex > 0;
        ShowHistory();
    } else if (Input::KeyPressed("down")) {
        historyIndex += historyIndex < inputHistory.size();
        ShowHistory();
    }
}

void CheatPanel::ShowHistory() { field->Set(historyIndex < inputHistory.size() ? inputHistory[historyIndex] : ""); }

// --- the player ---

bool CheatPanel::ModifyCurrency(CurrencyType currency, int count, bool set) {
    std::optional<ProtoModels::PlayerModel> record = QzPlayerSettings::Stored();
    if (!record) return false;
    const auto modify = [&](int32_t& balance) {
        // Adds in 64 bits, so a sum beyond the int32_t range is cut off by the clamp instead of
        // overflowing: 2,000,000,000 plus 2,000,000,000 ends at 2,147,483,647. Below zero it ends
        // at 0.
        const int64_t changed = set ? count : int64_t(balance) + count;
        balance = int32_t(std::clamp<int64_t>(changed, 0, std::numeric_limits<int32_t>::max()));
    };
    // The names of the currencies and of the fields differ: diamonds are kept in stars.
    switch (currency) {
        case CurrencyType::coins: modify(record->coins); break;
        case CurrencyType::qzdollars: modify(record->velmoraDollars); break;
        case CurrencyType::diamonds: modify(record->stars); break;
    }
    // The changes so far are in a local record. It must be saved before the reload, which would
    // otherwise bring back the old balances.
    ProtoIO::SaveToFile("player.bytes", *record);
    QzPlayerSettings::instance()->ReloadModel();
    return true;
}

void CheatPanel::JumpLevel() {
    const auto level = Number();
    // Levels count from 1 here; zero and negative numbers are ignored without a message.
    if (!level || *level < 1) return;
    Match3Core::UserDataManager::Instance()->GetService().level = *level;
    CheatUI::RefreshGarage();
}
void CheatPanel::SetCoins() {
    const auto count = Number();
    if (count && ModifyCurrency(CurrencyType::coins, *count, true)) SetLogText("金币已设置为" + field->Text());
}
void CheatPanel::SetDiamond() {
    const auto count = Number();
    if (count && ModifyCurrency(CurrencyType::diamonds, *count, true)) SetLogText("钻石已设置为" + field->Text());
}
void CheatPanel::SetMaxCoins() {
    if (ModifyCurrency(CurrencyType::coins, mostCoins, true)) SetLogText("金币已设置为最大值");
}
void CheatPanel::SetMaxDiamond() {
    if (ModifyCurrency(CurrencyType::diamonds, mostStars, true)) SetLogText("钻石已设置为最大值");
}
void CheatPanel::SetPowerup() {
    const auto count = Number();
    if (!count) return;
    const auto kind = Chosen<PowerupType>(powerupDropdown);
    // A negative number is stored as 0.
    PlayerInventory::instance()->SetOwned(kind, std::max(*count, 0));
    SetLogText(fmt::format("道具[{}]数量已设置为{}", NameOf(kind), *count));
}
void CheatPanel::SetBooster() {
    const auto count = Number();
    if (!count) return;
    const auto kind = Chosen<BoosterType>(boosterDropdown);
    PlayerInventory::instance()->SetOwned(kind, std::max(*count, 0));
    SetLogText(fmt::format("Booster[{}]数量已设置为{}", NameOf(kind), *count));
}
void CheatPanel::AddStep() {
    if (GiveMoves(5)) SetLogText("三消步数+5");
}

void CheatPanel::SubStep() {
    if (GiveMoves(-5)) SetLogText("三消步数-5");
}

void CheatPanel::AddDouble() {
    PlayerInventory::instance()->AddTimedItem("Double", 15 * Clock::minute, true);
    SetLogText("已添加15分钟双倍奖励");
}

// --- features ---

void CheatPanel::ShowUI() {
    const auto panel = Chosen<UIType>(dropdown);
    engine::Log::Info("{}", NameOf(panel));
    // This panel is opened with an account type as its argument, the others without one.
    if (panel == UIType::LoginFailPanel)
        GameModule::UI->OpenPanel(panel, AccountType::Apple);
    else
        GameModule::UI->OpenPanel(panel);
    SetLogText(fmt::format("已打开UI：{}", NameOf(panel)));
}
void CheatPanel::AddMonopolySetup() {
    MonopolyManager::AddSpinCount();
    SetLogText(fmt::format("大富翁骰子次数+5，当前次数:{}", MonopolyManager::SpinCount()));
}
void CheatPanel::ClearMonopoly() {
    MonopolyManager::ClearModel();
    SetLogText("大富翁数据已清空");
}
void CheatPanel::ShowCloudAccount() {
    SetLogText(engine::Application::Current().storage->preferences.GetString("CloudAccountId"));
}
void CheatPanel::SetQuestTime() {
    if (!GameModule::QuestManager) return SetLogText("QuestManager 未初始化");
    // Moves the stored time back to four days before now, whatever it was.
    GameModule::QuestManager->SetLastQuestTicks(Clock::Now() - 4 * Clock::day);
    SetLogText("已将任务时间设置为四天前");
}
void CheatPanel::AddQuestProgress() {
    if (!GameModule::QuestManager) return SetLogText("QuestManager 未初始化");
    GameModule::QuestManager->AddProgress(100);
    SetLogText("任务进度+100");
}
void CheatPanel::AddBattlePassKey() {
    const auto count = Number();
    if (!count) return;
    // Both the manager and its season can be absent. Either case ends with the message below,
    // before the event is fired and the season is read for the log.
    const auto* season =
        GameModule::BattlePassManager ? GameModule::BattlePassManager->currentBattlePassModel() : nullptr;
    if (!season) return SetLogText("BattlePass 未初始化");
    GameModule::Event->Fire(BattlePassGetKeyEventArgs::Create(*count));
    SetLogText(fmt::format("战令钥匙+{}，当前钥匙:{}", *count, season->playerKeyCount));
}

// --- records ---

void CheatPanel::LoadCarModel() {
    const auto record = Decode<ProtoModels::RoomDecoration>(RoomsBackend::instance()->GetModelToSave().value_or(""));
    // If no record can be decoded, the log is emptied.
    SetLogText(record ? record->ToString() : "");
}
void CheatPanel::LoadPlayerModel() { SetLogText(::ToString(GameModelManager::GetGameModel())); }
