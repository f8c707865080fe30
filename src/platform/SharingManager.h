#pragma once

#include "core/components/Singleton.h"
#include "core/config/Links.h"
#include "engine/events/Event.h"

#include <optional>
#include <string>
#include <vector>

/// Hands pictures that come with the game to other apps, each with a link from the remote configuration.
class SharingManager : public Brenzo::Core::Singleton<SharingManager>
{
    ENGINE_TYPE(SharingManager, engine::Component)

public:
    using PostKey = Brenzo::Core::Links::ExternalPageKey;

    struct PostData
    {
        ENGINE_RECORD(PostData)

        SharingManager::PostKey PostKey = SharingManager::PostKey::Campaign;
        std::string ImageResourcePath;
    };

    /// Some seconds after the player was asked where to.
    engine::Event<PostKey> OnTimeoutAfterShareExpired;

    /// Nothing happens without a picture.
    void Share(PostKey post);

    std::vector<PostData> m_postTypes;

private:
    engine::Routine WaitAfterShare(PostKey post);

    std::optional<PostKey> m_sharingPost; // the last one
};
