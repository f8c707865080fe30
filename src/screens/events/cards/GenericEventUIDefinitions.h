#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "ui/OnScreen.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum class EventUITemplateSizes : int32_t
{
    NONE,
    SMALL,
    MEDIUM,
    LARGE,
};
ENUM_NAMES(EventUITemplateSizes, NONE, SMALL, MEDIUM, LARGE)

/// What an event's card is about.
enum class EventUITemplateCategories : int32_t
{
    NONE,
    ASSAULT_RIFLE,
    PISTOL,
    SHOTGUN,
    SMG,
    RIFLE,
    SPECIAL,
    BOW,
    WRAITHBANE,
    COMPANION,
    STORY,
};
ENUM_NAMES(EventUITemplateCategories, NONE, ASSAULT_RIFLE, PISTOL, SHOTGUN, SMG, RIFLE, SPECIAL, BOW, WRAITHBANE,
           COMPANION, STORY)

/// The pictures of an event's card in one size.
struct EventUIDefinitionTemplate
{
    ENGINE_RECORD(EventUIDefinitionTemplate)

    void UnloadObjects();

    std::string WeaponLocator;         // where the model stands, in WeaponLocatorListManager's list
    std::string ForegroundPositioning; // where the front image lies, in RectTransformListManager's list
    SpriteResource BackingImage;
    SpriteResource FrontImage;
    PrefabResource WeaponAsset;
};

/// The looks of an event's card, by the event's m_eventUIPrefabName.
struct EventUIDefinitionTemplateGroup
{
    ENGINE_RECORD(EventUIDefinitionTemplateGroup)

    /// None for no size.
    EventUIDefinitionTemplate* GetTemplate(EventUITemplateSizes size);
    bool IsWeapon() const;

    std::string ID;
    std::string EventNameKey;
    EventUITemplateCategories Category = EventUITemplateCategories::NONE;
    bool IsVIP = false;
    EventUIDefinitionTemplate Small;
    EventUIDefinitionTemplate Medium;
    EventUIDefinitionTemplate Large;
};

/// All cards that are built from pictures alone.
class GenericEventUIDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(GenericEventUIDefinitions, engine::DataAsset)

public:
    // None for an event without.
    EventUIDefinitionTemplateGroup* GetDefinitionGroup(std::string_view eventId);
    EventUIDefinitionTemplate* GetDefinition(std::string_view eventId, EventUITemplateSizes size);
    std::vector<std::string> GetNameList() const;
    /// "Small", "Medium" or "Large".
    static EventUITemplateSizes ConvertFromString(std::string_view size);
    void SortAllTemplates();

    std::vector<EventUIDefinitionTemplateGroup> m_allTemplates;
};
