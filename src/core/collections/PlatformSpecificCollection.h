#pragma once

#include "core/application/PlatformUtility.h"
#include "engine/types/TypeBuilder.h"

#include <memory>
#include <vector>

namespace Brenzo::Core::Collections
{

/// The entries for one platform.
template <typename EntryType>
struct SinglePlatformCollection
{
    ENGINE_RECORD(SinglePlatformCollection)

    PlatformUtility::Platform TargetPlatform = PlatformUtility::Platform::Unknown;
    std::vector<EntryType> CollectionElements;
};

/// Lets a data asset hold other entries for each platform.
template <typename EntryType>
struct PlatformSpecificCollection
{
    ENGINE_RECORD(PlatformSpecificCollection)

    std::vector<SinglePlatformCollection<EntryType>> AllPlatformCollections;

    /// The first list made for the running platform, itself and not a copy; a new, empty one when there is no such
    /// list.
    std::shared_ptr<std::vector<EntryType>> GetCurrentPlatformEntries()
    {
        for (auto& collection : AllPlatformCollections)
            if (collection.TargetPlatform == PlatformUtility::GetActivePlatform())
                return {std::shared_ptr<void>(), &collection.CollectionElements};
        return std::make_shared<std::vector<EntryType>>();
    }
};

template <typename EntryType>
void SinglePlatformCollection<EntryType>::Describe(engine::TypeBuilder<SinglePlatformCollection>& type)
{
    type.Field("TargetPlatform", &SinglePlatformCollection::TargetPlatform)
        .Field("CollectionElements", &SinglePlatformCollection::CollectionElements);
}

template <typename EntryType>
void PlatformSpecificCollection<EntryType>::Describe(engine::TypeBuilder<PlatformSpecificCollection>& type)
{
    type.Field("AllPlatformCollections", &PlatformSpecificCollection::AllPlatformCollections);
}

} // namespace Brenzo::Core::Collections
