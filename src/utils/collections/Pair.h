#pragma once

/// Two values that travel together through a list.
template <typename T1, typename T2>
struct Pair
{
    T1 First;
    T2 Second;
};
