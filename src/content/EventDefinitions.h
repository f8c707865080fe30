#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// What a kind of live event is called.
class EventTypeDefinition : public engine::DataAsset
{
    ENGINE_TYPE(EventTypeDefinition, engine::DataAsset)

public:
    std::string m_nameString; // keys of texts
    std::string m_descriptionString;
};

/// How an event shows itself in the menus.
class EventUIPayloadDefinition : public engine::DataAsset
{
    ENGINE_TYPE(EventUIPayloadDefinition, engine::DataAsset)

public:
    engine::Ref<engine::SceneObject> m_pendingUIPrefab; // before it begins
    engine::Ref<engine::SceneObject> m_currentUIPrefab;
};

/// What the web adds for the events it announces.
class RemoteEventCatalogue : public engine::DataAsset
{
    ENGINE_TYPE(RemoteEventCatalogue, engine::DataAsset)

public:
    std::vector<engine::Ref<EventUIPayloadDefinition>> m_eventUIPayloadDefinitions;
};
