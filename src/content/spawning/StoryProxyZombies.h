#pragma once

#include "content/bundles/ResourcesObject.h"

#include <vector>

/// The cast from a stage of the story on, or from a weapon level on.
struct StoryProxyZombieSelection
{
    ENGINE_RECORD(StoryProxyZombieSelection)

    int m_startingChapterIndex = 1; // from 1
    int m_startingStageIndex = 1;   // from 1
    ResourcesObject m_zombieResourceContainer;
    ResourcesObject m_eliteZombieResourceContainer;
    int m_recommendedWeaponLevel = 0;
};

/// The story's casts; they grow harder with it.
class StoryProxyZombies : public engine::DataAsset
{
    ENGINE_TYPE(StoryProxyZombies, engine::DataAsset)

public:
    int ProxyZombieSelectionsCount() const { return static_cast<int>(m_proxyZombieSelections.size()); }
    /// Chapters and stages from 0. There is at least one selection.
    const StoryProxyZombieSelection& GetProxyZombieSelectionForStage(int chapterIndex, int stageIndex) const;
    const ResourcesObject& GetProxyZombiesForStage(int chapterIndex, int stageIndex, bool elite) const;
    const StoryProxyZombieSelection& GetProxyZombiesSelectionForWeapon(int weaponLevel) const;
    const ResourcesObject& GetProxyZombiesForWeapon(int weaponLevel, bool elite) const;

    void OnAfterLoad() override;

    std::vector<StoryProxyZombieSelection> m_proxyZombieSelections;
};
