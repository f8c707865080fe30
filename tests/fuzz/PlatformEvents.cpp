#include "base/Errors.h"
#include "core/json/JSON.h"
#include "platform/corvane/AccessApi.h"
#include "platform/corvane/SocialApi.h"

#include "Quiet.h"

#include <cstdlib>

using namespace Corvane::Games;

namespace
{

void RequireName(const std::string& playerId)
{
    if (playerId.empty())
        std::abort();
}

/// Both readers of events, with a game that listens. Neither needs the platform's library for that.
class Listener
{
public:
    Listener()
    {
        m_access.OnPlayerAccessChanged.Add([](const PlayerAccessEvent& change) {
            if (change.Current)
                RequireName(change.Current->PlayerId);
            if (change.Previous)
                RequireName(change.Previous->PlayerId);
        });
        m_social.OnPresenceUpdated.Add([](const PresenceInfo& presence) { RequireName(presence.PlayerID); });
        for (SharedEvent<Profile>* list :
             {&m_social.OnFriendAdded, &m_social.OnFriendRemoved, &m_social.OnBlockAdded, &m_social.OnBlockRemoved})
            list->Add([](const Profile& player) { RequireName(player.PlayerID); });
    }

    void Hear(std::string_view name, std::string_view message)
    {
        Try([&] {
            Hear(Brenzo::Core::Json::Serialize(
                Brenzo::Core::JsonMap{{"eventId", std::string(name)}, {"eventMsg", std::string(message)}}));
        });
    }
    void Hear(std::string_view text)
    {
        Try([&] { m_access.AddCorvaneEvent(text); });
        Try([&] { m_access.Tick(); });
        Try([&] { m_social.AddSocialEvent(text); });
        Try([&] { m_social.Tick(); });
    }

private:
    template <typename Action>
    static void Try(Action action)
    {
        try
        {
            action();
        }
        catch (const base::Error&) // all that callers expect
        {}
    }

    AndroidAccessApi m_access{nullptr};
    AndroidSocialApi m_social{nullptr};
};

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

/// An event as the platform sends it; or its name, and in the next lines its message.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Listener& listener = *new Listener();
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    listener.Hear(text);
    if (const size_t end = text.find('\n'); end != std::string_view::npos)
        listener.Hear(text.substr(0, end), text.substr(end + 1));
    return 0;
}
