#include "game/store/purchase/IAPOrderReporter.h"

#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "engine/services/Services.h"
#include "game/persistence/config/ConfigAsset.h"

using namespace engine;

namespace {

IAPOrderReporter::Text TextOf(const Data& member) {
    if (member.IsNull()) return {};
    return member.IsText() ? member.AsText() : member.ToJson();
}

/// What a server says must neither flood the log nor forge lines in it.
std::string Harmless(std::string text) {
    constexpr size_t longest = 200;
    std::erase_if(text, [](unsigned char c) { return c < ' ' || c == 0x7f; });
    size_t end = std::min(longest, text.size());
    while (end > 0 && (text[end] & 0xc0) == 0x80) --end;  // not within a letter
    return text.substr(0, end);
}

void OnAnswer(const HttpAnswer& answer) {
    if (!answer.Success()) return Log::Error("请求失败: {}", answer.error);
    Log::Info("返回内容: {}", Harmless(answer.body));
    std::string error;
    const Data members = Data::Parse(answer.body, &error);
    if (!members.IsMap())
        return Log::Error("请求异常: {}", error.empty() ? "The answer is no object." : Harmless(error));
    const ServerResponse response{members["success"].AsBool(),   members["code"].AsText(),
                                  members["message"].AsText(),   members["object"].AsBool(),
                                  members["extParams"].AsText(), members["redirect"].AsText()};
    const char* object = response.object ? "True" : "False";
    if (response.success)
        Log::Info("提交成功，状态码: {}", object);
    else
        Log::Warning("提交失败，错误码: {}", object);
}

}  // namespace

OrderData OrderData::Of(std::string productId, std::string_view receipt, double revenue) {
    const Device& device = *Application::Current().services->device;
    const auto [store, number] = IAPOrderReporter::OrderIdHelper(receipt);
    return {device.Id(), device.Package(), std::move(productId), store, number, revenue};
}

std::pair<IAPOrderReporter::Text, IAPOrderReporter::Text> IAPOrderReporter::OrderIdHelper(std::string_view receipt) {
    if (receipt.empty()) return {"", ""};
    const Data members = Data::Parse(receipt);
    const Text store = TextOf(members["Store"]);
    if (store != "GooglePlay") return {store, ""};
    const std::string order = Data::Parse(members["Payload"].AsText())["json"].AsText();
    return {store, order.empty() ? "" : TextOf(Data::Parse(order)["orderId"])};
}

/// The body names the device and the order, so it stays out of the log.
void IAPOrderReporter::SendOrderReport(OrderData order) const {
    const std::string& address = ConfigAsset<OrderServer>("OrderServer")->address;
    if (address.empty()) return;
    order.payMoney = std::nearbyint(order.payMoney * 100) / 100;
    Application::Current().services->http->Post(address + "/api/zr/version/manager/client/reportOrder",
                                                "application/json", WriteRecord(order).ToJson(), OnAnswer);
}
