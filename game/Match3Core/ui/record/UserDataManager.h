#pragma once
#include "engine/core/Assets.h"
#include "game/Match3Core/ui/record/UserData.h"
#include "game/persistence/cloud/ICloudSave.h"

namespace Match3Core {

/// How the record's file is locked: `config/PlayerRecord.json`.
struct PlayerRecordConfig : engine::Asset {
    FIELDS(PlayerRecordConfig, engine::Record, DesKey, appVersion)
    std::string DesKey;  // the pass phrase: 30 printable characters; files written with another one cannot be read
    std::string appVersion = "1.0.0";
};

/// Owns the player's record and its file "GameData.dat". The record is read at its first use; whoever changes it saves.
class UserDataManager : public ICloudSave {
public:
    static UserDataManager* Instance();

    /// The record, with the present coins, boosters and lives in it.
    UserData& GetService();
    void UpdateUserData(UserData data);
    void InitDesEncrypt();  // with the configured pass phrase
    /// Reads the record, or makes that of a new player.
    void Load();
    bool IsLoaded() const { return loaded_; }
    /// A new player's values.
    void Init();
    void Save();

    int GetLevel() { return GetService().level; }
    /// The level to play: the player's, or the one that a developer's test asks for.
    int GetProgress();
    /// A level was won.
    void IncreaseLevel();

    int GetCoin() { return GetService().coin; }
    int GetBankNum() { return GetService().BankNum; }
    void SetBankNum(int value);
    int GetScrollNum() { return GetService().scrollNum; }

    /// A reward of the win streak waits.
    bool GetIsComboing() const;
    void SetIsComboing(bool value);  // false ends the streak
    void SetSoundEnabled(bool on);
    void SetMusicEnabled(bool on);

    /// Notes, once each, that a player ran out of coins or of lives.
    void NoteFewCoins();
    void NoteNoLife();
    /// A level is given up: with all lives but its own, the next one begins to come back now.
    void NoteLifeLost();

    /// The record's clock: whole seconds of local time since year 1.
    static int64_t Now();

    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

    // --- the game itself calls none of these ---
    /// How far the player is with the cars is known to RoomsBackend.
    void IncressScrollNum(int number);
    void DecreaseScrollNum(int number);  // unless there are too few
    int GetStage() { return GetService().stage; }
    void IncressStage() { SetStage(GetStage() + 1); }
    void SetStage(int number);
    const std::string& GetFinishTaskString() { return GetService().finishTaskString; }
    void SetFinishTaskString(std::string text);
    const std::string& GetCurrDoTaskString() { return GetService().currDoTaskString; }
    void SetCurrDoTaskString(std::string text);

private:
    void Complete();
    void UpdateAskLifeData();
    void NewAddUserData();
    void OldVersionDataAdaption();
    void Mirror();
    void MirrorLives();

    /// Coins and lives are copied when they change, so the record's own changes to them last until then.
    struct Copied {
        int64_t coins = -1, freeUntil = -1;
        int lives = -1;
    } copied_;

    UserData userData;
    bool loaded_ = false;
};

}  // namespace Match3Core
