/*
 * Holds an end time for each connection under one mutex, while a thread of its own looks through
 * them about once a second and shuts down the sockets that are late. The thread sleeps while there
 * are no connections, so Renew wakes it only for the first.
 */
#include "backend/Deadlines.h"

#include <microhttpd.h>
#include <sys/socket.h>

namespace Backend
{
namespace
{

constexpr size_t SlowestBytesPerSecond = 10'000;
constexpr std::chrono::seconds Precision{1};

} // namespace

void Deadlines::Renew(MHD_Connection* connection, size_t bytesToTake)
{
    const std::lock_guard lock(m_mutex);
    if (m_ends.empty())
        m_arrival.notify_one();
    // Whole seconds only: 50,000 bytes add 5 seconds, fewer than 10,000 add none.
    m_ends[connection] = Clock::now() + m_requestTime + std::chrono::seconds(bytesToTake / SlowestBytesPerSecond);
}

void Deadlines::Forget(MHD_Connection* connection)
{
    const std::lock_guard lock(m_mutex);
    m_ends.erase(connection);
}

void Deadlines::HangUpUntil(const std::stop_token& end)
{
    std::unique_lock lock(m_mutex);
    while (m_arrival.wait(lock, end, [this] { return !m_ends.empty(); }))
    {
        // A socket is closed only after its connection was forgotten, so its number is nobody else's yet.
        for (const auto& [connection, last] : m_ends)
            if (last < Clock::now())
                shutdown(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd, SHUT_RDWR);
        // The predicate is never true, so this waits the full second unless a stop is requested,
        // and frees the mutex meanwhile for Renew and Forget.
        m_arrival.wait_for(lock, end, Precision, [] { return false; });
    }
}

} // namespace Backend
