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

TEST(Event, AHandlerDoesNotKeepItsOwnerButItsCallDoes) {
    struct Owner : Managed {
        explicit Owner(std::string& story) : story(story) {}
        ~Owner() override { story += " freed"; }
        std::string& story;
    };
    Event<> event;
    std::string story;
    Ref<Owner> owner = Make<Owner>(story);
    event.Add(owner, [&] {
        owner = nullptr;
        story += "called";
    });
    event();
    event();
    EXPECT_EQ(story, "called freed");
    EXPECT_TRUE(event.Empty());
}

TEST(Event, ANewOwnerAtTheAddressOfAnEndedOneIsNotTakenForIt) {
    struct Owner : Managed {
        void Count() { ++calls; }
        int calls = 0;
    };
    Event<> event;
    std::optional<Owner> place(std::in_place);
    event.Add(&*place, &Owner::Count);
    place.emplace();
    EXPECT_FALSE(event.Has({&*place, &Owner::Count}));

    event.Add(&*place, &Owner::Count);
    event.Remove(&*place, &Owner::Count);
    event();
    EXPECT_EQ(place->calls, 0);
}
