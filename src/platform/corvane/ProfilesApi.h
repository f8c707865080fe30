/*
 * Describes the platform's players and the interface through which they are asked for.
 * CurrentProfile holds plain texts and refuses the two legacy lookups; CurrentProfileImpl
 * overrides these with functions given to it, so it needs to know nothing of the library behind
 * them. IProfilesApi has one version that calls the Android library and one that works without it.
 * GetCurrentProfile answers directly, and the other requests give a pending answer.
 */
#pragma once

#include "platform/android/AndroidBridge.h"
#include "platform/corvane/CorvaneResult.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Corvane::Games
{

/// A player, as the platform lets others see them.
struct Profile
{
    std::string PlayerID;
    std::string Handle; // the name
};

/// One player's part of an answer about several: an error, else the profile.
struct ProfileResult
{
    std::optional<CorvaneError> Error;
    // The type is written with its namespace because the member has the same name; a bare Profile
    // would change its meaning within the struct.
    std::optional<Games::Profile> Profile;
};
using ProfileResults = std::map<std::string, ProfileResult>; // by player

/// Who is signed in.
class CurrentProfile : public Profile
{
public:
    CurrentProfile(std::string playerID, std::string handle, std::string preferredLanguage)
        : Profile{std::move(playerID), std::move(handle)}, PreferredLanguage(std::move(preferredLanguage))
    {}
    virtual ~CurrentProfile() = default;

    // What our own backend knows the player by. Each call asks the platform again.
    virtual CorvaneResult<std::string> GetLegacyGamerProfileID() const { return NotSupported(); }
    virtual CorvaneResult<std::string> GetLegacyGamerAccessToken() const { return NotSupported(); }

    std::string PreferredLanguage; // "fr-FR"

private:
    static CorvaneResult<std::string> NotSupported();
};

class CurrentProfileImpl final : public CurrentProfile
{
public:
    using LegacyGamerProfileID = std::function<CorvaneResult<std::string>()>;
    using LegacyGamerAccessToken = std::function<CorvaneResult<std::string>()>;

    // Both functions must hold something, as an empty std::function throws std::bad_function_call
    // when it is called.
    CurrentProfileImpl(CurrentProfile profile, LegacyGamerProfileID id, LegacyGamerAccessToken token)
        : CurrentProfile(std::move(profile)), _gpidDelegate(std::move(id)), _gamerAccessTokenDelegate(std::move(token))
    {}
    CorvaneResult<std::string> GetLegacyGamerProfileID() const override { return _gpidDelegate(); }
    CorvaneResult<std::string> GetLegacyGamerAccessToken() const override { return _gamerAccessTokenDelegate(); }

private:
    LegacyGamerProfileID _gpidDelegate;
    LegacyGamerAccessToken _gamerAccessTokenDelegate;
};

using CurrentProfilePtr = std::shared_ptr<CurrentProfile>; // none when nobody is signed in

class IProfilesApi
{
public:
    virtual ~IProfilesApi() = default;
    virtual CorvaneResult<CurrentProfilePtr> GetCurrentProfile() = 0;
    virtual PendingPtr<ProfileResults> GetProfiles(const std::vector<std::string>& playerIDs) = 0;
    // Both answer with the language that counts now.
    virtual PendingPtr<std::string> SetPreferredLanguage(const std::string& preferredLanguage) = 0;
    virtual PendingPtr<std::string> ResetPreferredLanguage() = 0;
};

class AndroidProfilesApi final : public IProfilesApi
{
public:
    // The methods dereference the library without a check, so it must not be null.
    explicit AndroidProfilesApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    CorvaneResult<CurrentProfilePtr> GetCurrentProfile() override;
    PendingPtr<ProfileResults> GetProfiles(const std::vector<std::string>& playerIDs) override;
    PendingPtr<std::string> SetPreferredLanguage(const std::string& preferredLanguage) override;
    PendingPtr<std::string> ResetPreferredLanguage() override;

private:
    Android::ObjectPtr cvgSdk;
};

// Keeps state all the same: a language set here shows in the next GetCurrentProfile, for as long
// as this object lives.
class NoOpProfilesApi final : public IProfilesApi
{
public:
    CorvaneResult<CurrentProfilePtr> GetCurrentProfile() override;
    PendingPtr<ProfileResults> GetProfiles(const std::vector<std::string>& playerIDs) override;
    PendingPtr<std::string> SetPreferredLanguage(const std::string& preferredLanguage) override;
    PendingPtr<std::string> ResetPreferredLanguage() override;

private:
    // Marks that no language was chosen. The profile starts with it, and ResetPreferredLanguage
    // goes back to it.
    static constexpr const char* NoLanguage = "no-OP";
    PendingPtr<std::string> UseLanguage(const std::string& language);
    // Never null: it starts filled, and UseLanguage puts a new object in its place after reading
    // the old one without a check.
    CurrentProfilePtr _editorCurrentProfile = std::make_shared<CurrentProfile>("0", "NoOp_player", NoLanguage);
};

} // namespace Corvane::Games
