#pragma once

#include "base/StandIn.h"
#include "engine/maths/Geometry.h"
#include "engine/picture/Camera.h"

/// Hands a picture of the game to another app. There is none to take it yet.
STAND_IN class SocialSharing
{
public:
    /// The area is in shares of the screen.
    static void DoSocialScreenshot(engine::Camera*, [[maybe_unused]] const engine::Rect& area,
                                   [[maybe_unused]] float aspectConstraint,
                                   [[maybe_unused]] std::string_view facebookText,
                                   [[maybe_unused]] std::string_view twitterText,
                                   [[maybe_unused]] std::string_view shareLink,
                                   [[maybe_unused]] std::string_view localStorageName,
                                   [[maybe_unused]] std::string_view contentId)
    {}
};
