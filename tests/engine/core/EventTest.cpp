#include "engine/core/Event.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Event, HandlersMayChangeTheListWhileTheyAreCalled) {
    Event<> event;
    std::string calls;
    const int first = 0, second = 0, third = 0, late = 0;
    event.Add(&first, [&] {
        calls += 'a';
        event.RemoveAll(&first);
        event.RemoveAll(&second);
        event.Add(&late, [&] { calls += 'd'; });
    });
    event.Add(&second, [&] { calls += 'b'; });
    event.Add(&third, [&] { calls += 'c'; });
    event();
    EXPECT_EQ(calls, "ac");
    event();
    EXPECT_EQ(calls, "accd");
}

TEST(Event, AHandlerThatFailsDoesNotSilenceTheOthers) {
    Event<> event;
    int calls = 0;
    event.Add([] { throw std::runtime_error("broken"); });
    event.Add([&] { ++calls; });
    event();
    EXPECT_EQ(calls, 1);
}
