#pragma once

#include "backend/Settings.h"

#include <memory>

struct MHD_Daemon;

namespace Backend
{

class Gateway;

/// The backend on HTTP. It serves on a thread of its own from construction to destruction, and sleeps when idle.
class Server
{
public:
    /// Throws a std::exception with the reason when it cannot start.
    explicit Server(Settings settings);
    /// Lets the request in hand finish.
    ~Server();

    /// Where clients find it, as "http://127.0.0.1:40123".
    const std::string& Address() const { return m_address; }
    uint16_t Port() const { return m_port; }

private:
    std::string m_address;
    uint16_t m_port = 0;
    std::string m_certificate;
    std::string m_privateKey;
    std::unique_ptr<Gateway> m_gateway;
    MHD_Daemon* m_daemon = nullptr;
};

} // namespace Backend
