#pragma once

#include "base/StandIn.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <vector>

namespace engine
{
class Sprite;
}

class LoadingScreenTipImages : public engine::DataAsset
{
    ENGINE_TYPE(LoadingScreenTipImages, engine::DataAsset)

public:
    engine::Ref<engine::Sprite> m_imageSprite;
    engine::Ref<engine::Sprite> m_iconSprite;
};

/// What the loading screen tells the player. So far it is only what content says of it: nobody shows it yet.
STAND_IN struct LoadingScreenTip
{
    ENGINE_RECORD(LoadingScreenTip)

    struct EventSpecificLoadingTipImages
    {
        ENGINE_RECORD(EventSpecificLoadingTipImages)

        std::string m_eventName;
        engine::Ref<LoadingScreenTipImages> m_images;
    };

    std::string m_name = "tip";
    int m_tipNumber = 0;         // its texts are named after it
    int m_unlockStage = 0;       // of the story, from which on it may be shown
    int m_forceOnStage = -1;     // where the player has to see it once; −1: nowhere
    bool m_forceForZQ1E = false; // the same for the endgame variant of the daily mode
    engine::Ref<LoadingScreenTipImages> m_images;
    std::vector<EventSpecificLoadingTipImages> m_eventSpecificImages;
    std::string m_tipKey; // in place of those that are named after its number
    std::string m_titleKey;
};
