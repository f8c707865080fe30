#include "screens/events/cards/GenericEventUIDefinitions.h"

#include "base/Sort.h"
#include "engine/controls/Sprite.h"
#include "ui/layout/PlaceLists.h"

#include <algorithm>

void EventUIDefinitionTemplate::Describe(engine::TypeBuilder<EventUIDefinitionTemplate>& type)
{
    type.Field("WeaponLocator", &EventUIDefinitionTemplate::WeaponLocator)
        .Field("ForegroundPositioning", &EventUIDefinitionTemplate::ForegroundPositioning)
        .Field("m_backingImage", &EventUIDefinitionTemplate::BackingImage)
        .Field("m_frontImage", &EventUIDefinitionTemplate::FrontImage)
        .Field("m_weaponAsset", &EventUIDefinitionTemplate::WeaponAsset);
}

void EventUIDefinitionTemplate::UnloadObjects()
{
    for (BundledObject* object : std::initializer_list<BundledObject*>{&BackingImage, &FrontImage, &WeaponAsset})
        if (object->IsLoaded())
            object->Unload();
}

void EventUIDefinitionTemplateGroup::Describe(engine::TypeBuilder<EventUIDefinitionTemplateGroup>& type)
{
    type.Field("ID", &EventUIDefinitionTemplateGroup::ID)
        .Field("EventNameKey", &EventUIDefinitionTemplateGroup::EventNameKey)
        .Field("Category", &EventUIDefinitionTemplateGroup::Category)
        .Field("IsVIP", &EventUIDefinitionTemplateGroup::IsVIP)
        .Field("Small", &EventUIDefinitionTemplateGroup::Small)
        .Field("Medium", &EventUIDefinitionTemplateGroup::Medium)
        .Field("Large", &EventUIDefinitionTemplateGroup::Large);
}

EventUIDefinitionTemplate* EventUIDefinitionTemplateGroup::GetTemplate(EventUITemplateSizes size)
{
    switch (size)
    {
    case EventUITemplateSizes::SMALL:
        return &Small;
    case EventUITemplateSizes::MEDIUM:
        return &Medium;
    case EventUITemplateSizes::LARGE:
        return &Large;
    case EventUITemplateSizes::NONE:
        break;
    }
    return nullptr;
}

bool EventUIDefinitionTemplateGroup::IsWeapon() const
{
    return Category >= EventUITemplateCategories::ASSAULT_RIFLE && Category <= EventUITemplateCategories::BOW;
}

void GenericEventUIDefinitions::Describe(engine::TypeBuilder<GenericEventUIDefinitions>& type)
{
    type.Field("m_allTemplates", &GenericEventUIDefinitions::m_allTemplates);
}

EventUIDefinitionTemplateGroup* GenericEventUIDefinitions::GetDefinitionGroup(std::string_view eventId)
{
    const auto found = std::ranges::find(m_allTemplates, eventId, &EventUIDefinitionTemplateGroup::ID);
    return found != m_allTemplates.end() ? &*found : nullptr;
}

EventUIDefinitionTemplate* GenericEventUIDefinitions::GetDefinition(std::string_view eventId, EventUITemplateSizes size)
{
    EventUIDefinitionTemplateGroup* group = GetDefinitionGroup(eventId);
    return group ? group->GetTemplate(size) : nullptr;
}

std::vector<std::string> GenericEventUIDefinitions::GetNameList() const
{
    return PlaceLists::Names(m_allTemplates);
}

EventUITemplateSizes GenericEventUIDefinitions::ConvertFromString(std::string_view size)
{
    if (size == "Small")
        return EventUITemplateSizes::SMALL;
    if (size == "Medium")
        return EventUITemplateSizes::MEDIUM;
    return size == "Large" ? EventUITemplateSizes::LARGE : EventUITemplateSizes::NONE;
}

void GenericEventUIDefinitions::SortAllTemplates()
{
    base::StableSort(m_allTemplates, [](const auto& a, const auto& b) { return a.Category < b.Category; });
}
