#include "screens/hub/HubSpotlightDefinitions.h"

#include "graphics/quality/DeviceQualityManager.h"
#include "screens/hub/HubModeUIDefinitions.h"

#include <algorithm>

namespace
{

template <typename Template>
Template* FindSpotlight(std::vector<Template>& templates, std::string_view id)
{
    const auto found = std::ranges::find(templates, id, &HubUITemplate::ID);
    return found != templates.end() ? &*found : nullptr;
}

template <typename Template>
void FillWithBlanks(std::vector<Template>& templates, const HubModeUIDefinitions::Templates& buttons)
{
    templates.clear();
    for (const HubModeUIDefinitionTemplate& button : buttons)
        templates.emplace_back().ID = button.ID;
}

} // namespace

void HubUITemplate::Describe(engine::TypeBuilder<HubUITemplate>& type)
{
    type.Field("ID", &HubUITemplate::ID);
}

void Hub3DObjectTemplate::Describe(engine::TypeBuilder<Hub3DObjectTemplate>& type)
{
    type.Field("AnimatorController", &Hub3DObjectTemplate::AnimatorController)
        .Field("m_asset", &Hub3DObjectTemplate::m_asset)
        .Field("m_particlesPrefab", &Hub3DObjectTemplate::m_particlesPrefab)
        .Field("m_lightingPrefab", &Hub3DObjectTemplate::m_lightingPrefab)
        .Field("m_background", &Hub3DObjectTemplate::m_background)
        .Field("Locator", &Hub3DObjectTemplate::Locator);
}

void Hub3DObjectTemplate::Unload()
{
    for (BundledObject* part :
         std::initializer_list<BundledObject*>{&m_asset, &m_background, &m_particlesPrefab, &m_lightingPrefab})
        if (part->IsLoaded())
            part->Unload();
}

void HubStoryTemplate::Describe(engine::TypeBuilder<HubStoryTemplate>& type)
{
    type.Field("m_prefab", &HubStoryTemplate::m_prefab);
}

void HubSpotlight3DConfig::Describe(engine::TypeBuilder<HubSpotlight3DConfig>& type)
{
    type.Field("Templates", &HubSpotlight3DConfig::Templates)
        .Field("m_prefab", &HubSpotlight3DConfig::m_prefab)
        .Field("m_prefabLow", &HubSpotlight3DConfig::m_prefabLow);
}

void HubSpotlightStoryConfig::Describe(engine::TypeBuilder<HubSpotlightStoryConfig>& type)
{
    type.Field("Templates", &HubSpotlightStoryConfig::Templates)
        .Field("m_lowQualityOverride", &HubSpotlightStoryConfig::m_lowQualityOverride);
}

void HubSpotlightDefinitions::Describe(engine::TypeBuilder<HubSpotlightDefinitions>& type)
{
    type.Field("m_weaponConfigs", &HubSpotlightDefinitions::m_weaponConfigs)
        .Field("m_companionConfigs", &HubSpotlightDefinitions::m_companionConfigs)
        .Field("m_sideStoryConfig", &HubSpotlightDefinitions::m_sideStoryConfig)
        .Field("m_storyConfig", &HubSpotlightDefinitions::m_storyConfig);
}

HubSpotlightDefinitions::Spotlight HubSpotlightDefinitions::GetTemplate(std::string_view id)
{
    const bool isLow = DeviceQualityManager::CurrentQuality() == QualitySetting::Low;
    for (HubSpotlight3DConfig* config : {&m_weaponConfigs, &m_companionConfigs})
        if (Hub3DObjectTemplate* model = FindSpotlight(config->Templates, id))
            return {model, isLow ? &config->m_prefabLow : &config->m_prefab};
    if (HubStoryTemplate* sideStory = FindSpotlight(m_sideStoryConfig.Templates, id))
        return {sideStory, &sideStory->m_prefab};
    if (HubStoryTemplate* story = FindSpotlight(m_storyConfig.Templates, id))
        return {story, isLow ? &m_storyConfig.m_lowQualityOverride : &story->m_prefab};
    return {};
}

std::vector<std::string> HubSpotlightDefinitions::GetAllDataIds() const
{
    std::vector<std::string> ids = {""};
    const auto add = [&ids](const auto& config) {
        for (const HubUITemplate& entry : config.Templates)
            ids.push_back(entry.ID);
    };
    add(m_weaponConfigs);
    add(m_companionConfigs);
    add(m_sideStoryConfig);
    add(m_storyConfig);
    return ids;
}

void HubSpotlightDefinitions::RepopulateAllData(const HubModeUIDefinitions& modeButtons)
{
    FillWithBlanks(m_weaponConfigs.Templates, modeButtons.m_eventModeTemplates);
    FillWithBlanks(m_companionConfigs.Templates, modeButtons.m_eventModeTemplates);
    FillWithBlanks(m_sideStoryConfig.Templates, modeButtons.m_sideStoryModeTemplates);
    FillWithBlanks(m_storyConfig.Templates, modeButtons.m_storyModeTemplates);
}
