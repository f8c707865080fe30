#pragma once

#include "content/bundles/BundledObject.h"
#include "content/bundles/ResourcesObject.h"
#include "engine/assets/Asset.h"

#include <map>
#include <string>
#include <vector>

/// Tells which template brings the sounds of an event, so that a level loads only those it needs.
class SoundEventPrefabMapping : public engine::DataAsset
{
    ENGINE_TYPE(SoundEventPrefabMapping, engine::DataAsset)

public:
    struct SoundEventMapping
    {
        ENGINE_RECORD(SoundEventMapping)

        std::string Event;
        ResourcesObject AudioResource; // in "level_audio"
    };
    using Dictionary = std::map<std::string, PrefabResource, std::less<>>;

    Dictionary& GetDictionary();
    void OnAfterLoad() override { FillDictionary(); }

    std::vector<SoundEventMapping> EventMappings; // of two for one event, the first holds

private:
    void FillDictionary();

    Dictionary m_dict;
};
