#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <unordered_map>

struct MHD_Connection;

namespace Backend
{

/// Hangs up on whoever takes too long for a whole request, or to take the answer: a byte now and then would otherwise
/// keep a connection, and so somebody else's place, for ever. For any thread.
class Deadlines
{
public:
    /// For a request, with the pause before it.
    explicit Deadlines(std::chrono::seconds requestTime) : m_requestTime(requestTime) {}

    /// From now on. An answer of so many bytes has more time.
    void Renew(MHD_Connection* connection, size_t bytesToTake = 0);
    void Forget(MHD_Connection* connection);

private:
    using Clock = std::chrono::steady_clock;

    void HangUpUntil(const std::stop_token& end);

    std::chrono::seconds m_requestTime;
    std::mutex m_mutex;
    std::condition_variable_any m_arrival;
    std::unordered_map<MHD_Connection*, Clock::time_point> m_ends;
    std::jthread m_thread{[this](const std::stop_token& end) { HangUpUntil(end); }};
};

} // namespace Backend
