#pragma once

#include "engine/objects/Component.h"
#include "liveops/EventTrackType.h"
#include "ui/tabbar/SpotlightModes.h"

#include <string>
#include <string_view>

namespace engine
{
class Camera;
}
class HubSpotlightDefinitions;
struct HubUITemplate;

/// Base of the panels that fill the hub's spotlight; also knows what each mode is called there.
class HubSpotlightUI : public engine::Component
{
    ENGINE_TYPE(HubSpotlightUI, engine::Component)

public:
    static constexpr std::string_view StoryKey = "NAVBAR_STORY";
    static constexpr std::string_view ZQ1EKey = "SPOTLIGHT_TITLE_ZQ1E";

    /// Whether it can show this. The template's assets are released with the panel.
    virtual bool Initalise(HubUITemplate& spotlight, engine::Camera* camera);
    /// For clips.
    virtual void TriggerAnimation([[maybe_unused]] std::string id) {}

    // All are empty for a mode that has nothing at present. The track only matters for events.

    /// Names the pictures of what the mode offers. A new player's own days begin once the daily run's were asked for.
    static std::string GetAssetIDForMode(SpotlightModes mode, EventTrackType track);
    /// Today's daily run counts as seen once its title was asked for.
    static std::string GetTitleKeyForMode(SpotlightModes mode, EventTrackType track);
    static std::string GetSubTitleKeyForMode(SpotlightModes mode, std::string& parameter);

protected:
    void OnDestroy() override;

private:
    engine::Ref<HubSpotlightDefinitions> m_definitions;
    HubUITemplate* m_def = nullptr; // one of those
};
