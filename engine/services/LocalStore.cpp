/*
 * Runs purchases against a list of orders that is kept in a text file. A purchase goes from
 * `StartBuying`, at once or after `Decide`, to `Settle`, which saves an order and hands it to
 * `Bring`. `Bring` reports it to the game and finishes it if the game accepts it. Paid and
 * deferred orders that are not finished are brought again at the next initialization.
 */
#include "engine/services/LocalStore.h"

#include <sstream>

namespace engine {
namespace {

constexpr std::string_view kFile = "store.txt";
// 86,400 seconds of 10,000,000 ticks each.
constexpr int64_t kTicksPerDay = 864'000'000'000;

/// The receipt wraps the order in JSON texts within JSON texts, as phone stores do.
std::string Receipt(const std::string& transactionId, const std::string& productId) {
    // Doubled braces are fmt's way to write one brace. Each level of nesting escapes the quotes
    // once more, so a reader has to parse three times: the receipt, its Payload, and the json text
    // in that.
    return fmt::format(
        R"({{"Store":"GooglePlay","TransactionID":"{0}","Payload":"{{\"json\":\"{{\\\"orderId\\\":\\\"{0}\\\",)"
        R"(\\\"productId\\\":\\\"{1}\\\"}}\"}}"}})",
        transactionId, productId);
}

}  // namespace

LocalStore::LocalStore(Files files, std::function<int64_t()> now) : files_(std::move(files)), now_(std::move(now)) {
    Load();
}

void LocalStore::StartInitializing(std::string_view) {
    if (!answers) return;
    After(answerSeconds, [this] {
        ReportInitialized(true);
        // Whatever is not handed out yet comes again.
        for (const auto& [id, order] : std::map(orders_)) {
            if (order.state == Order::Paid || order.state == Order::Deferred) Bring(id);
        }
    });
}

void LocalStore::StartBuying(const Product& product) {
    // A buyer who walks away causes no report at all, not even a failure.
    if (!answers || buyer == Buyer::WalksAway) return;
    if (asksPlayer) {
        asking_ = product;
    } else {
        Settle(product);
    }
}

void LocalStore::Decide(Buyer decision) {
    buyer = decision;
    // The question is cleared first, so a second decision settles nothing.
    if (const auto product = std::exchange(asking_, {})) Settle(*product);
}

void LocalStore::Settle(const Product& product) {
    After(answerSeconds, [this, product] {
        if (Owns(product.id)) return ReportFailure(product, PurchaseFailure::AlreadyOwned);
        if (buyer == Buyer::Cancels) return ReportFailure(product, PurchaseFailure::Canceled);
        if (buyer == Buyer::HasNoMoney) return ReportFailure(product, PurchaseFailure::PaymentDeclined);
        // The number comes from the count of orders, so 12 orders give LOCAL.0013. Erasing an
        // order would let an id come twice.
        const std::string id = fmt::format("LOCAL.{:04}", orders_.size() + 1);
        orders_[id] = {product.id, buyer == Buyer::PaysLater ? Order::Deferred : Order::Paid, now_()};
        // Saved before the game hears of it, so an order whose delivery is interrupted comes
        // again.
        Save();
        Bring(id);
    });
}

void LocalStore::Bring(const std::string& transactionId) {
    // A copy, since the game may call `Finish` while it handles the report.
    const Order order = orders_.at(transactionId);
    const Product* product = Find(order.productId);
    // The order keeps its state and gets another try at the next initialization.
    if (!product) return;
    const bool deferred = order.state == Order::Deferred;
    const bool finished = ReportPurchase({*product, Receipt(transactionId, product->id), transactionId, deferred});
    // A deferred order stays open whatever the game returns, because it is not paid yet.
    if (finished && !deferred) Finish(transactionId);
}

void LocalStore::Finish(const std::string& transactionId) {
    orders_.at(transactionId).state = Order::Finished;
    Save();
}

void LocalStore::SettleDeferred(bool paid) {
    // Walks through a copy, because the loop and the listeners it calls change `orders_`.
    for (const auto& [id, order] : std::map(orders_)) {
        if (order.state != Order::Deferred) continue;
        if (paid) {
            // The time becomes that of the payment, so a subscription runs from then and not from
            // the order.
            orders_.at(id) = {order.productId, Order::Paid, now_()};
            Save();
            Bring(id);
        } else {
            orders_.at(id).state = Order::Cancelled;
            Save();
            if (const Product* product = Find(order.productId)) ReportFailure(*product, PurchaseFailure::Canceled);
        }
    }
}

bool LocalStore::Owns(std::string_view productId) const {
    const Product* product = Find(productId);
    // Consumables never count as owned, so they can be bought again and again.
    if (!product || product->type == ProductType::Consumable) return false;
    if (product->type == ProductType::Subscription) return SubscribedSince(productId).has_value();
    return std::any_of(orders_.begin(), orders_.end(),
                       [&](const auto& entry) { return entry.second.productId == productId && entry.second.IsPaid(); });
}

std::optional<int64_t> LocalStore::SubscribedSince(std::string_view productId) const {
    // A product tells its period by its name.
    const int64_t period = (productId.find("week") != productId.npos ? 7 : 30) * kTicksPerDay;
    for (const auto& [id, order] : orders_) {
        const int64_t midnight = order.time - order.time % kTicksPerDay;  // it counts whole days, the first one too
        // A weekly subscription paid at noon on day 10 counts from the midnight before and ends as
        // day 17 begins, after six and a half days.
        const bool runs = order.time <= now_() && now_() < midnight + period;
        if (order.productId == productId && order.IsPaid() && runs) return order.time;
    }
    return {};
}

std::string LocalStore::PriceText(std::string_view productId) const {
    // "gems_4.99" gives "$4.99"; a name without an underscore has no price text.
    const size_t mark = productId.rfind('_');
    return mark == productId.npos ? "" : fmt::format("${}", productId.substr(mark + 1));
}

void LocalStore::Load() {
    std::istringstream lines(files_.Read(kFile).value_or(""));
    std::string id;
    char state;
    // Fields are split at white space, so ids must contain none. Reading stops at the first entry
    // that does not fit.
    for (Order order; lines >> id >> state >> order.time >> order.productId;) {
        order.state = static_cast<Order::State>(state);
        orders_[id] = order;
    }
}

void LocalStore::Save() {
    std::string content;
    for (const auto& [id, order] : orders_) {
        content += fmt::format("{} {} {} {}\n", id, static_cast<char>(order.state), order.time, order.productId);
    }
    files_.Write(kFile, content);
}

}  // namespace engine
