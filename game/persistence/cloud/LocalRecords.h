#pragma once

#include "game/persistence/cloud/CloudSave.h"

/// This device's records as one whole, and what it remembers of them.
namespace LocalRecords {

CloudSave::Records All();
std::string DigestOf(const CloudSave::Records& records);
int PassedStagesIn(const CloudSave::Records& records);

/// The copy in the cloud that the records were last in step with.
struct Origin {
    std::string folder;  // empty for a player who never signed in here
    int64_t revision = 0;
    int64_t progressAt = 0;  // when the player last gained or spent something in that copy
    std::string line;        // the mark of the line that spoke of it; earlier builds noted none

    static Origin Load();
    void Save() const;
    /// Whether that line still speaks of this copy, and not of another one with the same number.
    bool IsToldBy(const std::string& line) const;
};
std::string MarkOf(const std::string& line);

/// When the player last gained or spent something since then; 0 for never.
int64_t ChangedAt();
void SetChangedAt(int64_t time);

/// This device could not read a file that was there. Its record began anew, and is had back from the account.
void NoteLost(std::string_view file);
/// Such records, by their names in the cloud.
std::set<std::string> Lost();
void ForgetLost();

/// Keeps records that are about to be replaced, one set for each account. False when the device has not taken them all.
bool SetAside(const std::string& folder, const CloudSave::Records& records);

/// Another account's records take the place of those here, which wait beside until it is the other way round. They are
/// as this device last had them, stored or not, or those of a new player. False, and nothing is replaced, when the
/// device is too full to keep those here.
bool ChangeTo(const std::string& folder);
/// Whether this device has records of that account, in use or waiting.
bool HasThoseOf(const std::string& folder);

}  // namespace LocalRecords
