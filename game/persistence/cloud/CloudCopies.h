#pragma once

#include <map>

#include "engine/core/Routine.h"
#include "engine/services/Cloud.h"

/// The copies of the player's records in an account's folder. Each lies in a folder of its own, and the line in
/// "revision.txt" tells which of them counts. It is written last: an upload that breaks off has changed nothing.
namespace CloudCopies {

constexpr const char* kRevisionFile = "revision.txt";

/// Reads "revision time digest copy".
struct Line {
    int64_t revision = 0;
    int64_t progressAt = 0;  // when the player last gained or spent something in that copy
    std::string digest;
    std::string copy;  // its folder; empty for the records of earlier builds, which lie beside the line

    static Line From(const std::string& text);
    std::string Text() const;
    std::string Folder(const std::string& account) const;
};

/// Asks for the files of those names in a folder, all at once, and waits for every answer.
engine::Routine LoadUserdataHelper(std::string folder, std::vector<std::string> names,
                                   std::map<std::string, engine::CloudObject>& answers);
/// Puts files into a folder, all at once, and waits to hear whether all of them are safe.
engine::Routine SaveUserdataHelper(std::string folder, std::map<std::string, std::string> files, bool& areSafe);

/// This device remembers that a copy lies in that folder, or is about to, until it has removed it.
void Remember(const std::string& folder);
/// Removes all remembered copies of the account but the one that counts, also what uploads left that broke off.
engine::Routine RemoveFormer(std::string account, std::string counting);

}  // namespace CloudCopies
