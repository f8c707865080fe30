/*
 * Turns the SDK's access events into two events of its own, UserChanged and MenuVisibleChanged,
 * and its profile into a small value with id, token and language. OnCreate joins the SDK's events
 * and OnDestroy leaves them. Sign-ins and the closing of the SDK's UI both end in CurrentProfile,
 * which asks the SDK anew each time, so listeners get the state of that moment.
 */
#include "platform/profiles/BrenzoCorvaneBridge.h"

#include "engine/log/Log.h"
#include "platform/corvane/PlatformSdk.h"
#include "text/Localisation.h"

#include <algorithm>

using Corvane::Games::CorvaneGamesSdk;
using Corvane::Games::CurrentProfilePtr;
using Corvane::Games::IAccessApi;
using Corvane::Games::IProfilesApi;
using Corvane::Games::PlayerAccessEvent;

namespace
{

// Follows the SDK instance without a check, as Profiles does, so both may be called only while it
// exists.
IAccessApi& Access()
{
    return CorvaneGamesSdk::Instance()->AccessApi();
}

IProfilesApi& Profiles()
{
    return CorvaneGamesSdk::Instance()->ProfilesApi();
}

// Whole tags are matched, with no falling back from region to language: "es-ES" gives spanish,
// plain "es" gives spanish_mexico, and "de-AT", which is not listed, gives UnsupportedLanguage.
constexpr std::pair<std::string_view, std::string_view> Languages[] = {
    {"en", "english"},
    {"en-GB", "english"},
    {"fr", "french"},
    {"fr-FR", "french"},
    {"de", "german"},
    {"de-DE", "german"},
    {"it", "italian"},
    {"it-IT", "italian"},
    {"es-ES", "spanish"},
    {"es", "spanish_mexico"},
    {"es-419", "spanish_mexico"},
    {"pt", "portuguese_brazil"},
    {"pt-BR", "portuguese_brazil"},
    {"pt-PT", "portuguese_brazil"},
    {"ru", "russian"},
    {"ru-RU", "russian"},
    {"tr", "turkish"},
    {"tr-TR", "turkish"},
    {"nl", "dutch"},
    {"nl-NL", "dutch"},
    {"pl", "polish"},
    {"pl-PL", "polish"},
    {"sv", "swedish"},
    {"sv-SE", "swedish"},
    {"da", "danish"},
    {"da-DK", "danish"},
    {"fi", "finnish"},
    {"fi-FI", "finnish"},
    {"no", "norwegian"},
    {"no-NO", "norwegian"},
    {"el", "greek"},
    {"el-GR", "greek"},
    {"ja", "japanese"},
    {"ja-JP", "japanese"},
    {"ko", "korean"},
    {"ko-KR", "korean"},
    {"zh-Hans", "chinese_simplified"},
    {"zh-CN", "chinese_simplified"},
    {"zh-Hant", "chinese_traditional"},
    {"zh-TW", "chinese_traditional"},
    {"ar", "arabic"},
    {"uk", "ukrainian"},
    {"id", "indonesian"},
    {"vi", "vietnamese"},
    {"th", "thai"},
    {"ms", "malay"},
};

} // namespace

std::string_view BrenzoCorvaneBridge::CorvaneLocaleToLanguage(std::string_view preferredLanguage)
{
    const auto* found = std::ranges::find(Languages, preferredLanguage, [](const auto& entry) { return entry.first; });
    return found != std::end(Languages) ? found->second : Localisation::UnsupportedLanguage;
}

void BrenzoCorvaneBridge::OnCreate()
{
    s_instance = this;
    // The results of Add are kept for OnDestroy: the handlers capture this object and must be gone
    // before it is.
    m_accessChanged =
        Access().OnPlayerAccessChanged.Add([this](const PlayerAccessEvent& change) { OnUserStateChange(change); });
    m_uiHidden = Access().OnCorvaneUIHidden.Add([this] { OnCorvaneUIHidden(); });
    m_uiShown = Access().OnCorvaneUIShown.Add([this] { OnCorvaneUIVisible(); });
    // Comes after the handlers are in place, so that they hear what the player does in the UI this
    // may open.
    if (!Profiles().GetCurrentProfile().Data)
        Access().ShowCorvaneAccessUIIfNecessary();
}

void BrenzoCorvaneBridge::OnDestroy()
{
    // The SDK may be gone first, and Access would then follow a null instance.
    if (!CorvaneGamesSdk::Instance())
        return;
    Access().OnPlayerAccessChanged.Remove(m_accessChanged);
    Access().OnCorvaneUIHidden.Remove(m_uiHidden);
    Access().OnCorvaneUIShown.Remove(m_uiShown);
}

void BrenzoCorvaneBridge::OnCorvaneUIVisible()
{
    MenuVisibleChanged.Raise(true);
}

void BrenzoCorvaneBridge::OnCorvaneUIHidden()
{
    MenuVisibleChanged.Raise(false);
    // Raised on each closing, even if nobody signed in or the player is the same, so listeners
    // have to cope with repeats and with no profile.
    UserChanged.Raise(CurrentProfile());
}

void BrenzoCorvaneBridge::OnUserStateChange(const PlayerAccessEvent& change)
{
    engine::Log::Plain("---! user state change event triggered");
    if (change.Current)
    {
        // An event for the same player, say 7 to 7, is dropped unless ForceProfileEvent is set; 7
        // to 9, or a first sign-in with no previous player, goes through. The flag is used up by
        // the next event raised with a current player, and a sign-out leaves it set.
        if (!ForceProfileEvent && change.Previous && change.Previous->PlayerId == change.Current->PlayerId)
            return;
        ForceProfileEvent = false;
        UserChanged.Raise(CurrentProfile());
    }
    else if (change.Previous)
        UserChanged.Raise(std::nullopt);
}

std::optional<BrenzoCorvaneBridge::CorvaneProfile> BrenzoCorvaneBridge::CurrentProfile()
{
    // No data means that nobody is signed in, which callers get as an empty optional.
    const CurrentProfilePtr profile = Profiles().GetCurrentProfile().Data;
    if (!profile)
        return std::nullopt;
    return CorvaneProfile{profile->GetLegacyGamerProfileID().Data, profile->GetLegacyGamerAccessToken().Data,
                          std::string(CorvaneLocaleToLanguage(profile->PreferredLanguage))};
}

void BrenzoCorvaneBridge::SetCorvaneButtonVisible(bool visible)
{
    if (visible)
        Access().ShowCorvaneAccessButton();
    else
        Access().HideCorvaneAccessButton();
}

void BrenzoCorvaneBridge::SetLanguage(std::string_view language)
{
    // Passes the language on as given; the table above only translates the other way, from the
    // SDK's tag to the game's name.
    Profiles().SetPreferredLanguage(std::string(language));
}
