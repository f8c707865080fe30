#pragma once

#include "core/components/Singleton.h"
#include "engine/events/Event.h"
#include "platform/corvane/AccessApi.h"
#include "platform/corvane/ProfilesApi.h"

#include <optional>
#include <string>
#include <string_view>

/// What the game wants to know of the platform: who plays, and whether its own screens lie over the game.
class BrenzoCorvaneBridge : public Brenzo::Core::Singleton<BrenzoCorvaneBridge>
{
    ENGINE_TYPE_PLAIN(BrenzoCorvaneBridge, engine::Component)

public:
    struct CorvaneProfile
    {
        std::string GamerProfileId; // empty when the platform does not tell
        std::string GamerAccessToken;
        std::string Language; // of the game
    };

    engine::Event<bool> MenuVisibleChanged;
    engine::Event<const std::optional<CorvaneProfile>&> UserChanged; // none: nobody is signed in
    /// The next player is told of even when they are the one before.
    bool ForceProfileEvent = true;

    void OnCorvaneUIVisible();
    /// Also for asking who plays now.
    void OnCorvaneUIHidden();
    void SetCorvaneButtonVisible(bool visible);
    void SetLanguage(std::string_view language);
    /// "fr-FR" → "french"
    static std::string_view CorvaneLocaleToLanguage(std::string_view preferredLanguage);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnUserStateChange(const Corvane::Games::PlayerAccessEvent& change);
    static std::optional<CorvaneProfile> CurrentProfile();

    int m_accessChanged = 0; // names of the subscriptions
    int m_uiHidden = 0;
    int m_uiShown = 0;
};
