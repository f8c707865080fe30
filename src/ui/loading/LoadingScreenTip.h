#pragma once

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

/// What the loading screen tells the player: a title, a text, a picture, and perhaps an icon. The texts lie under
/// "LOADING_TIP_TITLE_007" and "LOADING_TIP_007" for the tip with the number 7.
struct LoadingScreenTip
{
    ENGINE_RECORD(LoadingScreenTip)

    struct EventSpecificLoadingTipImages
    {
        ENGINE_RECORD(EventSpecificLoadingTipImages)

        std::string m_eventName;
        engine::Ref<LoadingScreenTipImages> m_images;
    };

    /// As long as nothing was chosen.
    static LoadingScreenTip Default() { return {}; }
    /// Why the first start takes longer.
    static LoadingScreenTip FirstBootTip();

    // Text keys
    std::string TipKey() const;
    std::string TipTitleKey() const;
    /// Those of the event that is being played, else its own, else the usual ones.
    const LoadingScreenTipImages* Images() const;

    /// Remembered in the profile: a tip is forced on the player once.
    void SetHasBeenForced(bool forced);
    void LoadHasBeenForcedState();
    std::string HasBeenForcedKey() const;

    std::string m_name = "tip";
    int m_tipNumber = 0;
    int m_unlockStage = 0;       // of the story, from which on it may be shown
    int m_forceOnStage = -1;     // where the player has to see it once; −1: nowhere
    bool m_forceForZQ1E = false; // the same for the endgame variant of the daily mode
    engine::Ref<LoadingScreenTipImages> m_images;
    std::vector<EventSpecificLoadingTipImages> m_eventSpecificImages;
    bool m_hasBeenForced = false;
    std::string m_tipKey; // in place of those that are named after its number
    std::string m_titleKey;

private:
    const LoadingScreenTipImages* GetEventSpecificImages() const;
};
