#pragma once

#include "ui/UIPopup.h"

#include <string>
#include <vector>

namespace engine
{
class Camera;
}
class LocaliseText;

/// A side story can be played from now on: its picture, its title, and what it is about. Who opens it has stored the
/// story's number, which it reads when its scene loads.
class SideStoryUnlockPopup : public UIPopup
{
    ENGINE_TYPE(SideStoryUnlockPopup, UIPopup)

public:
    struct UnlockStoryInfo
    {
        ENGINE_RECORD(UnlockStoryInfo)

        std::string m_sideStoryName;
        engine::Ref<engine::SceneObject> m_spotlightPrefab; // with a HubSpotlightUIStory
        engine::Ref<engine::SceneObject> m_title;
    };

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void ShowSpotlight() const;

    engine::Ref<engine::SceneObject> m_spotlightParent;
    engine::Ref<LocaliseText> m_storyblurb;
    engine::Ref<engine::Camera> m_spotlightCamera;
    std::vector<UnlockStoryInfo> m_spotlightInfo;
    std::string m_eventName;
};
