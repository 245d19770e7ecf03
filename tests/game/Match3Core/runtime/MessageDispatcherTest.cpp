/*
 * Registers handlers, sends messages and reads the string that the handlers add their marks to,
 * which shows order and number of calls at once. It covers handlers with and without an argument,
 * and removal both between sends and during one.
 */
#include "game/Match3Core/runtime/MessageDispatcher.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"

namespace Match3Core {

using MessageDispatcherType::DropGuide, MessageDispatcherType::PauseGuide;

struct MessageDispatcherTest : testing::Test {
    engine::Application app;
    std::string heard;
    void Hear(int index) { heard += std::to_string(index); }
    void Hush() { heard += '-'; }
};

TEST_F(MessageDispatcherTest, EachRegistrationIsCalledOnceInItsOrderAndForItsMessageOnly) {
    MessageDispatcher::RegisterMessageHandler(DropGuide, this, &MessageDispatcherTest::Hear);
    MessageDispatcher::RegisterMessageHandler(DropGuide, [&](int) { heard += 'b'; });
    // Registering the same pair again is not merged with the first: sending 1 gives 1b1.
    MessageDispatcher::RegisterMessageHandler(DropGuide, this, &MessageDispatcherTest::Hear);
    MessageDispatcher::RegisterMessageHandler(PauseGuide, this, &MessageDispatcherTest::Hush);
    // An empty handler is refused.
    EXPECT_FALSE(MessageDispatcher::RegisterMessageHandler(DropGuide, MessageHandler<int>()));
    MessageDispatcher::SendMessage(DropGuide, 1);
    EXPECT_EQ(heard, "1b1");

    heard.clear();
    // Takes away one of the two equal registrations, the later one, since 2b remains and not b2.
    MessageDispatcher::UnRegisterMessageHandler(DropGuide, {this, &MessageDispatcherTest::Hear});
    MessageDispatcher::SendMessage(DropGuide, 2);
    // Nobody listens to this message, so it adds nothing.
    MessageDispatcher::SendMessage(MessageDispatcherType::GameStart);
    MessageDispatcher::SendMessage(PauseGuide);
    EXPECT_EQ(heard, "2b-");
}

TEST_F(MessageDispatcherTest, AHandlerThatIsRemovedDuringASendIsNotCalledInIt) {
    // Removal here names the owner alone. The handler registered next belongs to that owner, and
    // the send already under way must skip it.
    MessageDispatcher::RegisterMessageHandler(PauseGuide,
                                              [&] { MessageDispatcher::UnRegisterMessageHandler(PauseGuide, this); });
    MessageDispatcher::RegisterMessageHandler(PauseGuide, this, &MessageDispatcherTest::Hush);
    MessageDispatcher::SendMessage(PauseGuide);
    EXPECT_EQ(heard, "");
}

}  // namespace Match3Core
