#pragma once

#include <algorithm>
#include <chrono>
#include <ctime>
#include <functional>
#include <vector>

inline double Milliseconds(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

inline double Quantile(std::vector<double> values, double share)
{
    std::ranges::sort(values);
    return values[static_cast<size_t>(static_cast<double>(values.size() - 1) * share)];
}

inline double MillisecondsOf(clockid_t clock)
{
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// Milliseconds that this thread has computed. Unlike the time of day, it stands still while others have the processor.
inline double ThreadTime()
{
    return MillisecondsOf(CLOCK_THREAD_CPUTIME_ID);
}

/// The same of all threads together.
inline double ProcessTime()
{
    return MillisecondsOf(CLOCK_PROCESS_CPUTIME_ID);
}
