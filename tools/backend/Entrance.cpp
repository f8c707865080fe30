/*
 * Listens on a socket from construction on, and once opened accepts connections on its own thread
 * and passes them to the daemon. Those beyond an address's share in the current round are closed
 * at once. The destructor stops that thread before the socket is given up.
 */
#include "backend/Entrance.h"

#include <microhttpd.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace Backend
{
namespace
{

constexpr std::chrono::seconds Round{2};
constexpr std::chrono::milliseconds Respite{1};

} // namespace

Entrance::Entrance(sockaddr_in place) : m_listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    const int on = 1;
    socklen_t size = sizeof place;
    auto* general = reinterpret_cast<sockaddr*>(&place);
    if (m_listener < 0 || setsockopt(m_listener, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on) != 0 ||
        bind(m_listener, general, size) != 0 || listen(m_listener, SOMAXCONN) != 0 ||
        getsockname(m_listener, general, &size) != 0)
    {
        // Saved first, since close may overwrite errno.
        const int error = errno;
        close(m_listener);
        throw std::system_error(error, std::generic_category(), "The backend cannot listen");
    }
    // getsockname has filled in the real port, which matters when port 0 asked the system to
    // choose one.
    m_port = ntohs(place.sin_port);
}

Entrance::~Entrance()
{
    // The stop comes before the shutdown, so the accept that fails finds the loop over. The socket
    // is closed only after the join, or the thread could accept on a number that has been given to
    // another file.
    m_thread.request_stop();
    shutdown(m_listener, SHUT_RDWR); // wakes the thread
    if (m_thread.joinable())
        m_thread.join();
    close(m_listener);
}

void Entrance::Open(MHD_Daemon* daemon, unsigned mostOfAnAddress)
{
    // Set before the thread starts; from then on only that thread uses the limit and the counts,
    // so they need no lock.
    m_mostOfAnAddress = mostOfAnAddress;
    m_thread = std::jthread([=, this](const std::stop_token& end) { LetInUntil(end, daemon); });
}

void Entrance::LetInUntil(const std::stop_token& end, MHD_Daemon* daemon)
{
    while (!end.stop_requested())
    {
        sockaddr_in from{};
        socklen_t size = sizeof from;
        auto* general = reinterpret_cast<sockaddr*>(&from);
        const int guest = accept4(m_listener, general, &size, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (guest < 0)
            std::this_thread::sleep_for(Respite); // all files may be open
        else if (HasHadItsShare(from.sin_addr.s_addr))
            close(guest);
        else
            MHD_add_connection(daemon, guest, general, size); // or closes it, when there is no room
    }
}

/// Over TLS each connection costs the thread of all players a signature, even one that is left at once.
bool Entrance::HasHadItsShare(in_addr_t address)
{
    if (m_mostOfAnAddress == 0)
        return false;
    // A new round begins with the first arrival after the old one ended, and clearing the map
    // keeps it from growing for ever.
    if (const auto now = Clock::now(); now >= m_roundEnd)
    {
        m_arrivals.clear();
        m_roundEnd = now + Round;
    }
    // Refused arrivals count too. With a limit of 3, the fourth in a round and all later ones are
    // turned away.
    return ++m_arrivals[address] > m_mostOfAnAddress;
}

} // namespace Backend
