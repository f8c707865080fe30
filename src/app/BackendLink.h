#pragma once

#include "online/orbalt/ConnectionConfig.h"

#include <filesystem>
#include <memory>
#include <string>

namespace Backend
{
class Server;
}
struct Options;

/// Which backend the game speaks with: one inside it, one that the command line names, or none. It outlives the engine.
class BackendLink
{
public:
    explicit BackendLink(const Options& options);
    ~BackendLink();

    /// Where the game keeps its data; empty for the user's usual place. Each shared backend has a folder of its own:
    /// accounts, versions and event numbers of two backends must never meet.
    std::filesystem::path DataFolder() const;
    /// With the engine there, and its built-in content, but no scene yet.
    void Open();

private:
    void TakeOverFolder() const;
    void OpenInside();
    void OpenShared();
    void GoOffline() const;
    void Use(const std::string& address, const std::string& key, const std::string& secret);

    std::filesystem::path m_usualFolder; // as the command line has it
    std::string m_address;               // of a shared one
    bool m_isInside = false;
    std::unique_ptr<Backend::Server> m_server;
    Brenzo::Orbalt::ConnectionConfig m_connection;
};
