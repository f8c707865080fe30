/*
 * Converts what the Android library says about players into the program's own types, and gives
 * substitute answers on other platforms. The Android class forwards each request: the current
 * profile is converted at once, while the other calls go through Ask and give a pending answer.
 * The no-op class keeps one made-up profile whose language can be changed, and completes its
 * pending answers on a background thread.
 */
#include "platform/corvane/ProfilesApi.h"

#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/Deferred.h"
#include "platform/corvane/ErrorCodes.h"

namespace Corvane::Games
{

namespace
{

// One player's error does not spoil the others, as each entry becomes either an error or a
// profile. An entry with neither is left out, so a caller may find fewer players than it asked
// for.
ProfileResults ToProfiles(const Android::Value& data)
{
    ProfileResults results;
    for (const auto& [playerId, entry] : Android::Entries(*data.ToObject()))
        if (auto error = AndroidJavaConverter::ToError(*entry))
            results.emplace(playerId, ProfileResult{.Error = std::move(error), .Profile = {}});
        else if (const auto profile = entry->Get("profile").As<Android::ObjectPtr>())
            results.emplace(playerId, ProfileResult{.Error = {},
                                                    .Profile = Profile{profile->Get("playerId").As<std::string>(),
                                                                       profile->Get("handle").As<std::string>()}});
    return results;
}

using AndroidGetProfilesCallback = AndroidResultCallback<ProfileResults, &ToProfiles>;

// The library's method answers with a result object and not with bare text, so its error comes
// through as well.
CorvaneResult<std::string> AskForText(Android::Object& profile, std::string_view method)
{
    return AndroidJavaConverter::toCorvaneResult<std::string>(*profile.Call(method).ToObject(),
                                                              &AndroidJavaConverter::ToText);
}

// The three texts are read once and stay as they were, while the legacy id and token are fetched
// on each call. Both functions capture the library's profile for that, as the converted texts
// alone have nothing to ask.
CurrentProfilePtr ToCurrentProfile(const Android::Value& data)
{
    const Android::ObjectPtr profile = data.ToObject();
    CurrentProfile shown(profile->Call("getPlayerId").As<std::string>(), profile->Call("getHandle").As<std::string>(),
                         profile->Call("getPreferredLanguage").As<std::string>());
    CvLog::Log("GetCurrentProfile result is ID=" + shown.PlayerID + ", handle=" + shown.Handle +
               ", language=" + shown.PreferredLanguage);
    return std::make_shared<CurrentProfileImpl>(
        std::move(shown),
        [profile] {
            auto id = AskForText(*profile, "getLegacyGamerProfileId");
            // The id is logged only when the answer has no error; the caller gets the answer
            // either way.
            if (!id.Error)
                CvLog::Log("legacyGamerProfileId=" + id.Data);
            return id;
        },
        [profile] { return AskForText(*profile, "getLegacyGamerAccessToken"); });
}

} // namespace

CorvaneResult<std::string> CurrentProfile::NotSupported()
{
    return {.Data = {}, .Error = CorvaneError{ErrorCodes::Common::NotSupported, "Not supported on this platform"}};
}

CorvaneResult<CurrentProfilePtr> AndroidProfilesApi::GetCurrentProfile()
{
    CvLog::Log("GetCurrentProfile");
    return AndroidJavaConverter::toCorvaneResult<CurrentProfilePtr>(*cvgSdk->Call("getCurrentProfile").ToObject(),
                                                                    &ToCurrentProfile);
}

PendingPtr<ProfileResults> AndroidProfilesApi::GetProfiles(const std::vector<std::string>& playerIDs)
{
    CvLog::Log("calling GetProfiles " + CvLog::Joined(playerIDs));
    return Ask<AndroidGetProfilesCallback>(*cvgSdk, "getProfiles", playerIDs);
}

PendingPtr<std::string> AndroidProfilesApi::SetPreferredLanguage(const std::string& preferredLanguage)
{
    CvLog::Log("SetPreferredLanguage");
    return Ask<AndroidLanguageCallback>(*cvgSdk, "setPreferredLanguage", preferredLanguage);
}

PendingPtr<std::string> AndroidProfilesApi::ResetPreferredLanguage()
{
    CvLog::Log("ResetPreferredLanguage");
    return Ask<AndroidLanguageCallback>(*cvgSdk, "resetPreferredLanguage");
}

CorvaneResult<CurrentProfilePtr> NoOpProfilesApi::GetCurrentProfile()
{
    CvLog::Log("GetCurrentProfile");
    return {.Data = _editorCurrentProfile, .Error = {}};
}

PendingPtr<ProfileResults> NoOpProfilesApi::GetProfiles(const std::vector<std::string>&)
{
    CvLog::Log("GetProfiles");
    // Fails whatever the list holds, even when it is empty. The error arrives through the pending
    // answer and not from the call itself.
    return Deferred<ProfileResults>(
        [] { return CorvaneResult<ProfileResults>{.Data = {}, .Error = CorvaneError{ErrorCodes::Common::Internal}}; });
}

PendingPtr<std::string> NoOpProfilesApi::SetPreferredLanguage(const std::string& preferredLanguage)
{
    CvLog::Log("SetPreferredLanguage");
    return UseLanguage(preferredLanguage);
}

PendingPtr<std::string> NoOpProfilesApi::ResetPreferredLanguage()
{
    CvLog::Log("ResetPreferredLanguage");
    return UseLanguage(NoLanguage);
}

PendingPtr<std::string> NoOpProfilesApi::UseLanguage(const std::string& language)
{
    // Replaces the profile instead of changing it, so pointers handed out earlier keep what they
    // showed. After SetPreferredLanguage("fr-FR") on a new object, an older pointer still says
    // "no-OP" and the next GetCurrentProfile says "fr-FR".
    _editorCurrentProfile =
        std::make_shared<CurrentProfile>(_editorCurrentProfile->PlayerID, _editorCurrentProfile->Handle, language);
    return DeferredData(language);
}

} // namespace Corvane::Games
