#pragma once

#include <map>
#include <set>

#include "engine/core/Routine.h"
#include "engine/services/Cloud.h"

/// The copies of the player's records in an account's folder. Each lies in a folder of its own, and the line in
/// "revision.txt" tells which of them counts. It is written last: an upload that breaks off has changed nothing. The
/// copy before that one stays, and stands in for what the cloud may damage.
namespace CloudCopies {

constexpr const char* kRevisionFile = "revision.txt";
/// The notes of what was paid for, once more: without them another device would be given all of it again.
constexpr const char* kSecondNotes = "paid.second.bytes";

/// All that a copy's folder may hold.
std::vector<std::string> FileNames();

/// Reads "revision time digest copy sums before"; earlier builds know less of it.
struct Line {
    int64_t revision = 0;
    int64_t progressAt = 0;  // when the player last gained or spent something in that copy
    std::string digest;
    std::string copy;    // its folder; empty for the records of earlier builds, which lie beside the line
    std::string sums;    // of its records, one after the other: they tell which one is damaged
    std::string before;  // the folder of the last copy before it that was sound

    static Line From(const std::string& text);
    std::string Text() const;
    std::string Folder(const std::string& account) const;
    bool Vouches(const std::string& record, const std::string& bytes) const;
};

/// What the line holds of these records.
std::string SumsOf(const std::map<std::string, std::string>& records);

/// Asks for the files of those names in a folder, all at once, and waits for every answer.
engine::Routine LoadUserdataHelper(std::string folder, std::vector<std::string> names,
                                   std::map<std::string, engine::CloudObject>& answers);
/// Puts files into a folder, all at once, and waits to hear whether all of them are safe.
engine::Routine SaveUserdataHelper(std::string folder, std::map<std::string, std::string> files, bool& areSafe);

/// This device remembers that a copy lies in that folder, or is about to, until it has removed it.
void Remember(const std::string& folder);
/// Removes all remembered copies of the account but those, also what uploads left that broke off.
engine::Routine RemoveAllBut(std::string account, std::set<std::string> kept);

}  // namespace CloudCopies
