#pragma once
#include <map>

#include "engine/services/Store.h"
#include "engine/storage/Files.h"

namespace engine {

/// A shop without money. It keeps what the player bought in a file, like the account at the real one.
class LocalStore : public Store {
public:
    enum class Buyer { Confirms, Cancels, PaysLater, HasNoMoney, WalksAway };

    /// `now` gives the ticks of the local clock.
    LocalStore(Files files, std::function<int64_t()> now);

    Buyer buyer = Buyer::Confirms;
    bool answers = true;  // false: the store is out of reach
    float answerSeconds = 0.5f;

    /// Waits for somebody at the screen to decide instead, who is asked about this product.
    bool asksPlayer = false;
    const std::optional<Product>& Asking() const { return asking_; }
    void Decide(Buyer decision);

    /// Ends the purchases that were to be paid later.
    void SettleDeferred(bool paid);

    void Finish(const std::string& transactionId) override;
    bool Owns(std::string_view productId) const override;
    std::optional<int64_t> SubscribedSince(std::string_view productId) const override;
    std::string PriceText(std::string_view productId) const override;

protected:
    void StartInitializing(std::string_view environment) override;
    void StartBuying(const Product& product) override;

private:
    struct Order {
        std::string productId;
        enum State { Deferred = 'd', Paid = 'p', Finished = 'f', Cancelled = 'c' } state = Paid;
        int64_t time = 0;  // of the payment

        bool IsPaid() const { return state == Paid || state == Finished; }
    };
    void Settle(const Product& product);
    void Bring(const std::string& transactionId);
    void Load();
    void Save();

    Files files_;
    std::function<int64_t()> now_;
    std::optional<Product> asking_;
    std::map<std::string, Order> orders_;  // by transaction id; cancelled ones stay, so that no id comes twice
};

}  // namespace engine
