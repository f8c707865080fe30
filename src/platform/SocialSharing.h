#pragma once

#include "core/components/Singleton.h"
#include "engine/events/Event.h"
#include "engine/maths/Geometry.h"
#include "engine/picture/Camera.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Brenzo::Core
{
class AlertView;
}

/// Hands pictures of the game to other apps. A desktop has none that waits for them: there the player hears where the
/// picture lies.
class SocialSharing : public Brenzo::Core::Singleton<SocialSharing>
{
    ENGINE_TYPE(SocialSharing, engine::Component)

public:
    SocialSharing();
    ~SocialSharing() override;

    /// Where to, and what was shared.
    static inline engine::Event<const std::string&, const std::string&> OnSocialShared;
    static inline std::string Content; // what the last picture showed

    /// The area is in shares of the screen; with a ratio of width to height above 0 it is cut to that.
    static void DoSocialScreenshot(engine::Camera* camera, const engine::Rect& area, float aspectConstraint,
                                   const std::string& facebookText, const std::string& twitterText,
                                   std::string_view shareLink, const std::string& localStorageName,
                                   const std::string& contentId);
    static void ShareMessage(const std::string& genericMessage, const std::string& twitterMessage,
                             const std::string& applicationLink);

    // The phone's side calls these by name.
    void OnPostSent(std::string channel) { OnSocialShared.Raise(channel, Content); }
    void OnPostFailed(std::string) {}

    /// Instead of a share sheet.
    void TellWhereItLies(const std::vector<uint8_t>& png, const std::string& fileName);

private:
    void Share(const std::vector<uint8_t>& png, const std::string& fileName, const std::string& text);

    std::unique_ptr<Brenzo::Core::AlertView> m_alert;
};
