/*
 * Reports the start and the end of a run as two messages that share the same leading fields. Awake
 * lets one instance live and starts it through InitSDK, which notes the start time, sends the
 * account data and then the start message. OnApplicationQuit sends the closing message with the
 * seconds in between, provided the start went through.
 */
#include "game/framework/analytics/PelornGAManager.h"

#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"

using namespace engine;

REGISTER(PelornGAManager)

namespace {
Services& Outside() { return *Application::Current().services; }

/// A report: fields in the order in which they were set, posted under two ids.
class Message {
public:
    static Message CreateMsg(const PelornGAManager& game) {
        Message message;
        message.SetMsg("game_id", "").SetMsg("pack_name", game.packName).SetMsg("gaid", "");
        return message.SetMsg("device_category", game.GetDeviceCate());
    }
    Message& SetMsg(std::string field, std::string text) { return Set(std::move(field), std::move(text)); }
    Message& SetMsgInt(std::string field, int64_t number) { return Set(std::move(field), number); }
    // Moves the fields out, so a message can be posted only once. The time is added here to be
    // that of posting. The ids are joined by a slash: "10001" and "101" give "10001/101".
    void PostMsg(std::string_view first, std::string_view second) {
        SetMsgInt("client_time", int32_t(PelornGAManager::ConvertTimeStamp(Clock::Now())));
        Outside().sessionReports->Send(fmt::format("{}/{}", first, second), std::move(fields_));
    }

private:
    Message& Set(std::string field, AnalyticsValue value) {
        fields_.emplace_back(std::move(field), std::move(value));
        return *this;
    }
    AnalyticsFields fields_;
};
}  // namespace

void PelornGAManager::Awake() {
    // A later instance removes its own object and returns before InitSDK. Its _isInit stays false,
    // so it reports no end either.
    if (*Instance) return Destroy(Ref<Object>(&GetObject()));
    Instance = this;
    InitSDK();
    GetObject().KeepAcrossScenes();
}

void PelornGAManager::InitSDK() {
    if (_isInit) return;
    _startTime = ConvertTimeStamp(Clock::Now());
    Log::Info("Game Start Time: {}", _startTime);
    const std::string application = Outside().device->Package();
    Log::Info("Pelorn Application{}", application);
    Outside().sessionReports->Send("SetDefaultRegion");
    Log::Info("Pelorn App Id: {}", appId);
    Outside().sessionReports->Send(
        "InitPelornSDK", {{"appIn", application}, {"AppId", appId}, {"AppKey", appKey}, {"AppSecret", appSecret}});
    GameStart();
    // Set last, so that a start broken off by an exception is not followed by a report of the end.
    _isInit = true;
    Log::Info("Pelorn GA Init Success!");
}

void PelornGAManager::GameStart() {
    Message::CreateMsg(*this).SetMsg("enter_id", "").PostMsg("10001", "101");
    Log::Info("========== Game Start Pelorn");
}

void PelornGAManager::GameQuit() {
    Message message = Message::CreateMsg(*this);
    message.SetMsg("uin", "").SetMsg("role_name", "").SetMsg("role_id", "");
    message.SetMsgInt("allonline_time", ConvertTimeStamp(Clock::Now()) - _startTime).PostMsg("60001", "601");
    Log::Info("========== Game Quit Pelorn");
}

void PelornGAManager::OnApplicationQuit() {
    if (_isInit) GameQuit();
}

const char* PelornGAManager::GetDeviceCate() {
    const DeviceKind kind = Outside().device->Kind();
    return kind == DeviceKind::Phone ? "phone" : kind == DeviceKind::Tablet ? "tablet" : "pc";
}

// ToLocal shifts the given local time once more; the difference is the zone's offset, which is
// then taken off. Two hours east of UTC, 14:00 becomes 16:00, the offset is 2 hours, and the
// result stands for 12:00 UTC.
int64_t PelornGAManager::ConvertTimeStamp(int64_t time) { return Clock::ToUnix(time - (Clock::ToLocal(time) - time)); }
int64_t PelornGAManager::DefaultTimeStamp() { return ConvertTimeStamp(Clock::ToLocal(Clock::FromUnix(0))); }
