#pragma once
#include "engine/core/Call.h"
#include "engine/core/Event.h"

namespace engine {

/// What a control does: first the operation that its layout names, then the handlers that code has added.
template <class... A> class Action : public Event<A...> {
public:
    Call call;

    void operator()(const Component& from, A... values) {
        if (call) call(from);
        Event<A...>::operator()(values...);
    }
};

template <class... A> struct Mapping<Action<A...>> {
    static void Read(Action<A...>& to, const Data& data, Reading& reading) {
        Mapping<Call>::Read(to.call, data, reading);
    }
    static Data Write(const Action<A...>& from) { return Mapping<Call>::Write(from.call); }
    static void Copy(Action<A...>& to, const Action<A...>& from, const Copies&) { to.call = from.call; }
};

}  // namespace engine
