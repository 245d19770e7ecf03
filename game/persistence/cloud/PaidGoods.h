#pragma once

#include <memory>
#include <string_view>

/// Stands in the scope that grants a purchase, and notes what the player gains there. The notes travel with the
/// records; where one copy of an account wins over another, it is given what only the other has noted.
///
///     const PaidGoods paid;
///     GameModule::RewardManager->SaveReward(item.RewardId);
class PaidGoods {
public:
    PaidGoods();
    PaidGoods(const PaidGoods&) = delete;
    ~PaidGoods();

    /// The name of the notes, on the device and in the cloud.
    static constexpr const char* kRecord = "paid.bytes";
    /// Grants what another copy's notes hold and ours do not.
    static void TakeOver(std::string_view notes);

private:
    struct Before;
    std::unique_ptr<Before> before_;  // none inside another such scope
};
