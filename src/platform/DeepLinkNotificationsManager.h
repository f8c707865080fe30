#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "platform/DeepLinkDefinition.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Follows links from outside the game: at once from most menus, and after the start once the menus are there. Where
/// that is not possible, the link is dropped.
class DeepLinkNotificationsManager : public engine::Component
{
    ENGINE_TYPE(DeepLinkNotificationsManager, engine::Component)

public:
    /// A link is about to be followed. Whoever minds cancels it.
    static inline engine::Event<DeepLinkNotificationsManager&> BeginDeepLink;
    /// What a link holds for analytics.
    static inline engine::Event<const std::string&> OnDeepLinkInfoRecieved;
    /// With which link the game was called last; empty: none.
    static inline std::string ActivationLink;

    /// The link that waits to be followed.
    const DeepLinkDefinition* Destination() const { return m_destination ? &*m_destination : nullptr; }
    void DeepLinkFromUrl(std::string_view link);
    void CancelDeepLink() { FinishDeepLink(); }

    std::optional<DeepLinkDefinition> m_destination;

protected:
    void OnStart() override;
    void OnAppFocus(bool focused) override;

private:
    bool CurrentlyBooting() const;
    void FollowActivationLink();
    void NUFManagerInitialised();
    void DeepLinkOnBoot();
    void WaitForPhaseChangeComplete(std::string_view phase, bool booting, std::string_view scene);
    void DeepLinkPostBoot();
    void GoToDestination() const;
    void FinishDeepLink();

    std::vector<std::string> m_sceneWhiteList; // from where links may be followed
    bool m_hasStarted = false;
    std::string m_deepLinkFollowed; // the last activation link
};
