#pragma once

#include "content/bundles/BundledObject.h"
#include "engine/animation/AnimatorController.h"
#include "engine/assets/Asset.h"
#include "engine/picture/Texture.h"

#include <string>
#include <string_view>
#include <vector>

class HubModeUIDefinitions;

/// What the spotlight shows for one content of a mode.
struct HubUITemplate
{
    ENGINE_RECORD_ROOT(HubUITemplate)

    virtual void Unload() {}

    std::string ID;
};

/// A weapon or a companion, live.
struct Hub3DObjectTemplate : HubUITemplate
{
    ENGINE_RECORD(Hub3DObjectTemplate, HubUITemplate)

    void Unload() override;

    engine::Ref<engine::AnimatorController> AnimatorController; // for the panel
    PrefabResource m_asset;
    PrefabResource m_particlesPrefab;
    PrefabResource m_lightingPrefab; // in place of the panel's own
    BundledObjectOf<engine::Texture> m_background;
    std::string Locator; // where the model stands, in the panel's list of places
};

/// A picture, which is a panel of its own.
struct HubStoryTemplate : HubUITemplate
{
    ENGINE_RECORD(HubStoryTemplate, HubUITemplate)

    PrefabResource m_prefab;
};

struct HubSpotlight3DConfig
{
    ENGINE_RECORD(HubSpotlight3DConfig)

    std::vector<Hub3DObjectTemplate> Templates;
    PrefabResource m_prefab; // the panel of them all
    PrefabResource m_prefabLow;
};

struct HubSpotlightStoryConfig
{
    ENGINE_RECORD(HubSpotlightStoryConfig)

    std::vector<HubStoryTemplate> Templates;
    PrefabResource m_lowQualityOverride; // not for side stories
};

/// All that the hub's spotlight can show, by the asset ids of the modes.
class HubSpotlightDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(HubSpotlightDefinitions, engine::DataAsset)

public:
    struct Spotlight
    {
        HubUITemplate* Template = nullptr;
        PrefabResource* Panel = nullptr; // for the device's quality
    };
    /// The first of that name, in the order of the lists below. Empty when there is none.
    Spotlight GetTemplate(std::string_view id);

    /// For the developer menu; an empty one comes first.
    std::vector<std::string> GetAllDataIds() const;
    /// For authors: begins anew with a blank for each content that the mode buttons know.
    void RepopulateAllData(const HubModeUIDefinitions& modeButtons);

    HubSpotlight3DConfig m_weaponConfigs;
    HubSpotlight3DConfig m_companionConfigs;
    HubSpotlightStoryConfig m_sideStoryConfig;
    HubSpotlightStoryConfig m_storyConfig;
};
