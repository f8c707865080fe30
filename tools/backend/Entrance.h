#pragma once

#include <chrono>
#include <cstdint>
#include <netinet/in.h>
#include <thread>
#include <unordered_map>

struct MHD_Daemon;

namespace Backend
{

/// Where players come in. On a thread of its own, or somebody who comes over and over would keep the thread of all
/// players from those behind them.
class Entrance
{
public:
    /// Whoever comes before it opens has to wait. Throws a std::system_error when the place is taken.
    explicit Entrance(sockaddr_in place);
    Entrance(const Entrance&) = delete;
    ~Entrance();

    uint16_t Port() const { return m_port; }
    /// Lets so many of each address in within two seconds, or any number for 0. The daemon must outlast it.
    void Open(MHD_Daemon* daemon, unsigned mostOfAnAddress);

private:
    using Clock = std::chrono::steady_clock;

    void LetInUntil(const std::stop_token& end, MHD_Daemon* daemon);
    bool HasHadItsShare(in_addr_t address);

    int m_listener;
    uint16_t m_port = 0;
    unsigned m_mostOfAnAddress = 0;
    std::unordered_map<in_addr_t, unsigned> m_arrivals; // in this round
    Clock::time_point m_roundEnd;
    std::jthread m_thread;
};

} // namespace Backend
