#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// An achievement as the games service knows it.
struct ServiceAchievement
{
    std::string id;
    bool completed = false;
    double percentCompleted = 0.0;
};

/// The phone's service for games, with screens of its own.
class PhoneGamesService
{
public:
    virtual ~PhoneGamesService() = default;
    virtual bool IsUserAuthenticated() const = 0;
    virtual void ShowAchievements() = 0;
    virtual void ShowLeaderboards() = 0;
    virtual void ReportScore(int64_t score, const std::string& board, std::function<void(bool)> reported) = 0;

    /// None where there is no such service. Then nobody is ever signed in.
    static PhoneGamesService* Current() { return s_current; }
    static void Use(PhoneGamesService* serviceOrNone) { s_current = serviceOrNone; }
    /// That service, once the player is signed in; else none.
    static PhoneGamesService* OfUser() { return s_current && s_current->IsUserAuthenticated() ? s_current : nullptr; }

private:
    static inline PhoneGamesService* s_current = nullptr;
};
