#pragma once

#include "engine/assets/Asset.h"
#include "ui/loading/LoadingScreenTip.h"

#include <vector>

class LoadingScreenTipList : public engine::DataAsset
{
    ENGINE_TYPE(LoadingScreenTipList, engine::DataAsset)

public:
    /// By the stage from which each may be shown, those that the player has to see first. In the endgame variant of the
    /// daily mode only its own come first.
    void Sort();

    std::vector<LoadingScreenTip> m_tips;
};
