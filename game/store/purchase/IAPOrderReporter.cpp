#include "game/store/purchase/IAPOrderReporter.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/Services.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

struct OrderServer : Asset {
    FIELDS(OrderServer, Record, address)
    std::string address;
};

struct OrderData {
    FIELDS(OrderData, Record, uid, gameName, goodsName, payChannel, orderNo, payMoney)
    std::string uid, gameName, goodsName, payChannel;
    std::optional<std::string> orderNo;
    double payMoney = 0;
};

/// The store's name for the order, out of the texts within texts that a receipt is made of.
std::optional<std::string> OrderNumber(const Data& receipt) {
    if (receipt["Store"].AsText() != "GooglePlay") return "";
    const std::string order = Data::Parse(receipt["Payload"].AsText())["json"].AsText();
    if (order.empty()) return "";
    const Data number = Data::Parse(order)["orderId"];
    return number.IsNull() ? std::nullopt : std::optional(number.AsText());
}

void OnAnswer(const HttpAnswer& answer) {
    if (!answer.Success()) return Log::Error("请求失败: {}", answer.error);
    std::string error;
    const Data response = Data::Parse(answer.body, &error);
    if (!error.empty()) return Log::Error("请求异常: {}", error);
    const char* object = response["object"].AsBool() ? "True" : "False";
    if (response["success"].AsBool())
        Log::Info("提交成功，状态码: {}", object);
    else
        Log::Warning("提交失败，错误码: {}", object);
}

}  // namespace

void IAPOrderReporter::Report(const std::string& productId, std::string_view receipt, int cents) {
    const Services& services = *Application::Current().services;
    const Data parsed = Data::Parse(receipt);
    const OrderData order{services.device->Id(),    services.device->Package(), productId,
                          parsed["Store"].AsText(), OrderNumber(parsed),        cents / 100.0};
    services.http->Post(ConfigAsset<OrderServer>("OrderServer")->address + "/api/zr/version/manager/client/reportOrder",
                        "application/json", WriteRecord(order).ToJson(), OnAnswer);
}
