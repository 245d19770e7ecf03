#include <gtest/gtest.h>

#include "engine/services/LocalDevice.h"
#include "engine/services/Services.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/device/Vibration.h"
#include "game/shared/messages/PluginCallbackManager.h"
#include "game/shared/messages/QzNotificationCenter.h"

using namespace engine;

namespace {

struct MessagesTest : testing::Test {
    Application application;
};

struct Told : Managed {
    std::string heard;
    void Hear(const std::any& event) { heard += std::to_string(std::any_cast<int>(event)); }
};

TEST_F(MessagesTest, ListenersHearEventsOfTheirTypeOnceAndInOrder) {
    const auto center = QzNotificationCenter::instance();
    const Ref<Told> told = Make<Told>();
    std::string order;
    center->defaultEventDispatcher->AssignListener(typeid(int), {told.Get(), &Told::Hear});
    center->defaultEventDispatcher->AssignListener(typeid(int), {told.Get(), &Told::Hear});
    center->defaultEventDispatcher->AssignListener(typeid(int),
                                                   [](const std::any&) { throw std::runtime_error("broken"); });
    center->defaultEventDispatcher->AssignListener(typeid(int), [&](const std::any&) { order += 'a'; });
    const auto second = std::make_shared<EventDispatcher>();
    second->AssignListener(typeid(int), [&](const std::any&) { order += 'b'; });
    center->AddEventDispatcher(second);

    center->BroadcastEvent(7);
    center->BroadcastEvent(std::string("another type"));
    EXPECT_EQ(told->heard, "7");
    EXPECT_EQ(order, "ab");

    center->RemoveEventDispatcher(second);
    center->onMessage.Add([&](const std::string& message) { order += message; });
    center->BroadcastEvent(8);
    center->Broadcast("!");
    EXPECT_EQ(order, "aba!");
}

TEST_F(MessagesTest, APluginAnswersEachRequestOnce) {
    const auto manager = PluginCallbackManager::instance();
    std::string answers;
    const std::string first = manager->RegisterCallback([&](const auto&) { answers += '1'; });
    const std::string second =
        manager->RegisterCallback([&](const auto& response) { answers += response.jsonResponse; });
    const std::string json = R"({"callback_id":")" + second + R"(","ok":true})";
    for (const std::string& answer : {json, json, std::string("{no json"), std::string(R"({"callback_id":"99"})")})
        manager->OnCallCallback(answer);
    EXPECT_EQ(answers, json);
    EXPECT_NE(first, second);
}

TEST_F(MessagesTest, VibrationStaysOffUntilThePlayerWantsIt) {
    NewObject("Services")->Add<SaveManager>();
    const LocalDevice& device = Local<LocalDevice>(application.services->device);
    Vibration::Vibrate(VibrationType::Hard);
    Vibration::Vibrate(int64_t(200));
    EXPECT_TRUE(device.impacts.empty());
    EXPECT_EQ(device.vibrating, 0);
    GameModule::SaveManager->SetBool("Vibration", false);  // it says that vibration is off
    Vibration::Vibrate(VibrationType::Hard);
    Vibration::Vibrate(int64_t(200));
    EXPECT_EQ(device.impacts, std::vector{HapticImpact::Heavy});
    EXPECT_EQ(device.vibrating, 200);
    Vibration::StopVibrate();
    EXPECT_EQ(device.vibrating, 0);
}

}  // namespace
