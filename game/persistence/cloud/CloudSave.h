#pragma once

#include <map>
#include <set>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/persistence/cloud/CloudCopies.h"
#include "game/persistence/cloud/ICloudSave.h"

/// How far a copy of the player's records has come.
struct SaveAge {
    int64_t revision = 0;   // counts the account's stored copies; 0 for a device that knows none of them
    int64_t changedAt = 0;  // when the player last gained or spent something since then; 0 for never
    int passedStages = 0;
};

/// Whether the account's copy is to replace this device's records of the same account.
bool IsCloudNewer(const SaveAge& cloud, const SaveAge& here);

/// Carries the player's records to the cloud folder of the signed-in account and back. Nothing is stored there before
/// the copy that lies there was compared with this device's: the newer progress wins, always with all its records, and
/// takes along what was paid for in the other. Records of one account never reach another's folder.
class CloudSave {
public:
    // What the records are called in an account's folder.
    static constexpr const char* gamePath = "game.bytes";
    static constexpr const char* playerPath = "player.bytes";
    static constexpr const char* ownedPath = "ownedItem.bytes";
    static constexpr const char* matchPath = "st.bytes";
    static constexpr const char* roomPath = "room.bytes";
    static constexpr const char* userPath = "userdata.dat";

    static CloudSave* instance();

    /// Makes the cloud ready; then the providers sign in again whoever was signed in before.
    static void OnInit();
    /// Resets every record but the inventory, and deletes all settings.
    static void DeleteUserLocalData();

    /// Behind: a copy waits to be taken, and nothing is stored until then.
    enum class State { SignedOut, Comparing, Unreachable, Ready, Behind };
    State GetState() const { return state_; }

    /// The player has signed in: fetches the copy in the account's folder, and keeps in step with it from then on.
    void LoadAllUserdata(std::string userSavePath);
    /// Stores what has changed without further delay, if that is the folder that was loaded.
    void SaveAllUserdata(const std::string& userSavePath);
    void End();

    /// The player gained or spent something: it is stored before long.
    void ProgressMade();

    /// The records are in use: from now on a newer copy waits for `TakeNewerCopy`.
    void HoldRestores() { isHeld_ = true; }
    void TakeNewerCopy();
    /// What the sign-in has brought: the garage here is kept in the account from now on, another one has come from
    /// there, or it is a new one that begins here.
    enum class Garage { Kept, Arrived, Begun };
    Garage GetGarage() const { return garage_; }

    /// Once a frame.
    void Update();
    /// Gives the cloud a moment to take what has changed, before the game rests or ends.
    void Finish(float seconds);

    /// The account's copy has replaced the records of this device.
    engine::Event<> OnLoadReturnMainThread;

    using Records = std::map<std::string, std::string>;  // bytes by name

private:
    struct Copy {
        SaveAge age;           // without a revision when the records are not those that the line speaks of
        int64_t number = 0;    // the revision in that line
        bool isWhole = false;  // exactly what was stored
        std::string digest;    // empty when a file is damaged, and all are to be stored anew
        std::string line;
        Records records;
        std::set<std::string> damaged;  // records that are there, but not as they were stored, or too large to fetch
        std::set<std::string> older;    // records that come from the copy before, as this one cannot give them
        std::string olderNotes;         // of what was paid for, in the copy before
    };

    engine::Routine Serve();
    engine::Routine Fetch(std::optional<Copy>& copy);
    engine::Routine FetchRecords(CloudCopies::Line line, std::optional<Copy>& copy);
    engine::Routine Mend(CloudCopies::Line line, std::optional<Copy>& copy);
    engine::Routine Meet(Copy copy);
    engine::Routine Store();
    engine::Routine Upload(Records records, CloudCopies::Line former);
    bool IsToReplace(const Copy& copy) const;
    bool IsNewer(const Copy& copy) const;
    void GoOnFrom(const Copy& copy);
    void TakeAll(const Copy& copy);
    void TakeLost(const Copy& copy);
    SaveAge AgeBeside(const Copy& copy) const;

    State state_ = State::SignedOut;
    std::string folder_;
    engine::Routine work_;
    std::optional<Copy> newer_;
    std::string storedDigest_;
    bool wanted_ = false, urgent_ = false, storing_ = false, isHeld_ = false;
    Garage garage_ = Garage::Kept;
    double earliest_ = 0;  // real time before which the next copy waits for more changes
};

/// Adds a record to what the cloud keeps, for as long as it lives. Stands once, in the source file of the record's
/// holder:
///
///     const CloudRecord inTheCloud(CloudSave::roomPath, []() -> ICloudSave* { return RoomsBackend::instance(); });
class CloudRecord {
public:
    using Holder = ICloudSave* (*)();

    CloudRecord(const char* name, Holder holder);
    CloudRecord(const CloudRecord&) = delete;
    ~CloudRecord();

    static const std::map<std::string, Holder>& All();

private:
    std::string name_;
    Holder before_;
};
