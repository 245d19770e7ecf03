#pragma once
#include <map>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/persistence/cloud/ICloudSave.h"

/// How far a copy of the player's records has come.
struct SaveAge {
    int64_t revision = 0;   // counts the account's stored copies; 0 for a device that knows none of them
    int64_t changedAt = 0;  // when the player last gained or spent something since then; 0 for never
    int passedStages = 0;
};

/// Whether the account's copy is to replace this device's records.
bool IsCloudNewer(const SaveAge& cloud, const SaveAge& here);

/// Carries the player's records to the cloud folder of the signed-in account and back. Nothing is stored there before
/// the copy that lies there was compared with this device's: the newer progress wins, always with all its records.
class CloudSave {
public:
    static CloudSave* instance();

    enum class State { SignedOut, Comparing, Unreachable, Ready, Behind };
    State GetState() const { return state_; }

    /// The player has signed in; the folder is that of the account.
    void Begin(std::string folder);
    void End();

    /// The player gained or spent something: it is stored before long.
    void ProgressMade();
    /// Stores what has changed without further delay.
    void SaveAllUserdata() { wanted_ = urgent_ = true; }
    /// Once a frame.
    void Update();
    /// Gives the cloud a moment to take what has changed, before the game ends.
    void Finish(float seconds);

    /// The account's copy has replaced the records of this device.
    engine::Event<> OnLoadReturnMainThread;

private:
    struct Copy {
        SaveAge age;
        std::map<std::string, std::string> records;
    };
    engine::Routine Serve();
    engine::Routine Fetch(std::optional<Copy>& copy);
    engine::Routine Store();
    void Apply(const Copy& copy);
    SaveAge AgeHere() const;
    void InStepWith(int64_t revision, int64_t changedAt);

    State state_ = State::SignedOut;
    std::string folder_;
    engine::Routine work_;
    int64_t revision_ = 0;
    std::string storedDigest_;
    bool wanted_ = false, urgent_ = false, storing_ = false;
    double earliest_ = 0;  // real time before which the next copy waits for more changes
};

/// Adds a record to what the cloud keeps. Stands once, in the source file of the record's holder:
///
///     static const CloudRecord inTheCloud("room.bytes", []() -> ICloudSave* { return RoomsBackend::instance(); });
struct CloudRecord {
    CloudRecord(const char* name, ICloudSave* (*holder)());
};
