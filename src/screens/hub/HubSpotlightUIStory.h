#pragma once

#include "engine/controls/Canvas.h"
#include "engine/controls/Images.h"
#include "screens/hub/HubSpotlightUI.h"

/// A spotlight that is a picture.
class HubSpotlightUIStory : public HubSpotlightUI
{
    ENGINE_TYPE(HubSpotlightUIStory, HubSpotlightUI)

public:
    bool Initalise(HubUITemplate& spotlight, engine::Camera* camera) override;

private:
    engine::Ref<engine::Canvas> m_canvas;
    engine::Ref<engine::SpriteImage> m_background;
};
