#pragma once

#include "backend/Services.h"

namespace Backend
{

constexpr size_t MaxBodyBytes = 1024 * 1024;

/// The backend without its HTTP: opens a signed envelope and runs its service in one transaction. For one thread.
class Gateway
{
public:
    /// Throws the reason when the settings, the live content or the database will not do.
    explicit Gateway(Settings settings);

    /// JSON text, with "error" for every failure. What it confirms is on the disk.
    std::string Post(std::string_view path, std::string_view body);
    /// The bytes of the bundle at this path, if there is one.
    const std::string* Bundle(std::string_view path) const;

private:
    void OpenDatabase();
    std::string_view SignedMessage(std::string_view body) const;
    Reply Serve(std::string_view path, std::string_view message);
    void BeginDay(int64_t now);

    Settings m_settings;
    Live m_live;
    Routes m_routes;
    std::optional<Database> m_database;
    std::optional<int64_t> m_day; // of the last request
};

std::string ErrorText(Error code, const std::string& reason);

} // namespace Backend
