#pragma once

#include "backend/Server.h"
#include "online/orbalt/ConnectionConfig.h"

#include <atomic>
#include <string>

/// The real backend, over HTTP, with the weekly events as they ship. Its clock stands still, first on a Monday morning,
/// and others have played already. One in a process that was forked like this goes on with what it left.
class OwnBackend
{
public:
    static constexpr int64_t Now = 20822 * 86400 + 3600; // 4 January 2027

    /// JSON that is merged into the configuration that ships.
    explicit OwnBackend(const std::string& configuration = "{}");
    ~OwnBackend();
    void ConnectTo(Brenzo::Orbalt::ConnectionConfig& connection) const;
    /// The game hears of it at its next start.
    void LetADayPass() { m_now += 86400; }

private:
    void AddPlayers() const;

    std::atomic<int64_t> m_now = Now;
    std::filesystem::path m_folder;
    Backend::Settings m_settings;
    std::optional<Backend::Server> m_server;
};
