#pragma once
#include "engine/core/Fields.h"

namespace engine {

/// An operation that data names: "Close", "Buy:3" (with an argument) or "Panel/Shop.Open" (of a certain object).
/// Without an object, the nearest ancestor whose components offer the operation does it.
struct Call {
    std::string text;

    explicit operator bool() const { return !text.empty(); }
    /// Answers false, and says so in the log, when nobody offers the operation.
    bool operator()(const Component& from) const;
    bool IsOffered(const Object& from) const;
};

template <> struct Mapping<Call> {
    static void Read(Call& to, const Data& data, Reading&) { to.text = data.AsText(); }
    static Data Write(const Call& from) { return from.text; }
    static void Copy(Call& to, const Call& from, const Copies&) { to = from; }
};

}  // namespace engine
