#pragma once
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"

/// Testers change here what the player owns and how far the features are. Most buttons take the number in the field;
/// without one they do nothing. Says what it did.
class CheatPanel : public engine::Component {
    FIELDS(CheatPanel, engine::Component, groupBasic, groupFunctions, field, groupDropdown, powerupDropdown,
           boosterDropdown, dropdown, logText, logContainer, hiddenForPictures, OnGroupDropdownChanged, JumpLevel,
           SetCoins, SetDiamond, SetMaxCoins, SetMaxDiamond, SetPowerup, SetBooster, AddStep, SubStep, AddDouble,
           ShowUI, AddMonopolySetup, ClearMonopoly, ShowCloudAccount, SetQuestTime, AddQuestProgress, AddBattlePassKey,
           LoadCarModel, LoadPlayerModel, CopyLogToClipboard)
public:
    engine::Ref<engine::Object> groupBasic, groupFunctions;
    engine::Ref<engine::InputField> field;
    engine::Ref<engine::DropDown> groupDropdown, powerupDropdown, boosterDropdown, dropdown;
    engine::Ref<engine::Label> logText;
    engine::Ref<engine::ScrollView> logContainer;
    std::vector<engine::Ref<engine::Object>> hiddenForPictures;

    void Hide();
    void Open();

    /// Changes the stored profile, also beyond what players can earn. False when there is none.
    static bool ModifyCurrency(CurrencyType currency, int count, bool set);
    void SetLogText(const std::string& text);
    /// Keeps what was typed, for the arrow keys.
    void OnInputEndEdit(const std::string& value);
    void OnGroupDropdownChanged();

    // --- the player ---
    void JumpLevel();
    void SetCoins();
    void SetDiamond();
    void SetMaxCoins();
    void SetMaxDiamond();
    void SetPowerup();
    void SetBooster();
    void AddStep();  // five moves in a level
    void SubStep();
    void AddDouble();

    // --- features ---
    void ShowUI();
    void AddMonopolySetup();
    void ClearMonopoly();
    void ShowCloudAccount();
    void SetQuestTime();
    void AddQuestProgress();
    void AddBattlePassKey();

    // --- records ---
    void LoadCarModel();
    void LoadPlayerModel();
    void CopyLogToClipboard();

    void Awake() override;
    void Update() override;

private:
    std::optional<int> Number() const;
    void ShowHistory();

    std::vector<std::string> inputHistory;
    size_t historyIndex = 0;
    bool wasWriting_ = false;
};
