#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

namespace Backend
{

/// What a backend is started with. The functions are called on the server's thread.
struct Settings
{
    std::filesystem::path database;
    std::filesystem::path live;    // the folder of calendar.json
    std::filesystem::path bundles; // packed replacement bundles, "<resource>.bundle"; may be empty

    std::string key;    // names the build
    std::string secret; // the text that signs messages

    std::string host = "127.0.0.1";    // an IPv4 address to listen on
    uint16_t port = 0;                 // 0 takes any free one
    std::string address;               // what clients are told; when empty, the one that each has asked at
    std::filesystem::path certificate; // PEM; needed beyond loopback
    std::filesystem::path privateKey;  // PEM

    /// At once, and as many, but at least 100, begun within two seconds; 0 for any number. By default 100 beyond
    /// loopback, where only a proxy comes from.
    std::optional<unsigned> connectionsPerAddress;
    /// From the last answer to the end of the next request.
    std::chrono::seconds requestTime{60};

    /// Serves one player from inside the game: a damaged database is begun anew.
    bool embedded = false;

    std::function<int64_t()> clock;              // seconds since 1970; the system's when empty
    std::function<void(const std::string&)> log; // failures only; the standard error stream when empty

    /// Whom a token of another kind than "guid" belongs to, if it is good. Without it such logins are refused.
    std::function<std::optional<std::string>(const std::string& kind, const std::string& token)> checkToken;

    /// For a backend inside the game: on any free loopback port, with a fresh key and a secret of 32 hex digits.
    static Settings Embedded(std::filesystem::path database, std::filesystem::path live);
};

} // namespace Backend
