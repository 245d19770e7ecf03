#pragma once
#include <utility>

/// Two values that belong together.
template <class T1, class T2> struct Pair {
    T1 first;
    T2 second;

    Pair(T1 first, T2 second) : first(std::move(first)), second(std::move(second)) {}
};
