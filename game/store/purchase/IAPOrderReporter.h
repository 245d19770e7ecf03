#pragma once
#include "engine/core/Fields.h"

/// Where orders are reported: "config/OrderServer.json". Without an address nothing is sent.
struct OrderServer : engine::Asset {
    FIELDS(OrderServer, engine::Record, address)
    std::string address;  // scheme, host and port
};

/// The body of a report.
struct OrderData {
    FIELDS(OrderData, engine::Record, uid, gameName, goodsName, payChannel, orderNo, payMoney)
    std::string uid, gameName, goodsName;
    std::optional<std::string> payChannel, orderNo;
    double payMoney = 0;  // US dollars

    /// For a purchase on this device.
    static OrderData Of(std::string productId, std::string_view receipt, double revenue);
};

struct ServerResponse {
    FIELDS(ServerResponse, engine::Record, success, code, message, object, extParams, redirect)
    bool success = false;
    std::string code, message;
    bool object = false;
    std::string extParams, redirect;
};

/// Tells the order server of every completed purchase. Nothing waits for its answer, which only reaches the log.
class IAPOrderReporter {
public:
    using Text = std::optional<std::string>;

    /// The name of the store and its number for the order, out of the texts within texts that a receipt is made of.
    static std::pair<Text, Text> OrderIdHelper(std::string_view receipt);
    void SendOrderReport(OrderData order) const;
};
