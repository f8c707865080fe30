#pragma once

#include "backend/Settings.h"

#include <memory>

struct MHD_Daemon;

namespace Backend
{

struct Desk;
class Entrance;

/// The backend on HTTP, from construction to destruction. One thread lets players in, another speaks to them, a
/// third to the database; all sleep when idle.
class Server
{
public:
    /// Throws a std::exception with the reason when it cannot start.
    explicit Server(Settings settings);
    /// What has arrived is still stored.
    ~Server();

    /// Where clients find it, as "http://127.0.0.1:40123".
    const std::string& Address() const { return m_address; }
    uint16_t Port() const { return m_port; }

private:
    std::string m_address;
    uint16_t m_port = 0;
    std::string m_certificate;
    std::string m_privateKey;
    std::unique_ptr<Entrance> m_entrance;
    std::unique_ptr<Desk> m_desk;
    MHD_Daemon* m_daemon = nullptr;
};

} // namespace Backend
