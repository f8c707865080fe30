/*
 * Picks a cast of zombies either by place in the story or by weapon level, both from one list of
 * selections. OnAfterLoad puts that list in story order before it is used. The elite flag plays no
 * part in the search: it only chooses between the two containers of the selection found.
 */
#include "content/spawning/StoryProxyZombies.h"

#include "content/StoryRows.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void StoryProxyZombieSelection::Describe(TypeBuilder<StoryProxyZombieSelection>& type)
{
    type.Field("m_startingChapterIndex", &StoryProxyZombieSelection::m_startingChapterIndex)
        .Field("m_startingStageIndex", &StoryProxyZombieSelection::m_startingStageIndex)
        .Field("m_zombieResourceContainer", &StoryProxyZombieSelection::m_zombieResourceContainer)
        .Field("m_eliteZombieResourceContainer", &StoryProxyZombieSelection::m_eliteZombieResourceContainer)
        .Field("m_recommendedWeaponLevel", &StoryProxyZombieSelection::m_recommendedWeaponLevel);
}

void StoryProxyZombies::Describe(TypeBuilder<StoryProxyZombies>& type)
{
    type.Field("m_proxyZombieSelections", &StoryProxyZombies::m_proxyZombieSelections);
}

const StoryProxyZombieSelection& StoryProxyZombies::GetProxyZombieSelectionForStage(int chapterIndex,
                                                                                    int stageIndex) const
{
    return StoryRowInForce(m_proxyZombieSelections, chapterIndex, stageIndex);
}

const ResourcesObject& StoryProxyZombies::GetProxyZombiesForStage(int chapterIndex, int stageIndex, bool elite) const
{
    const StoryProxyZombieSelection& selection = GetProxyZombieSelectionForStage(chapterIndex, stageIndex);
    return elite ? selection.m_eliteZombieResourceContainer : selection.m_zombieResourceContainer;
}

// Goes from the back and takes the first selection within the weapon's reach. With levels 0, 10,
// 30 and 20, a weapon of 25 gets the fourth, although the third asks for more. The loop stops
// before index 0, which is the answer for a weapon too weak for all the others, whatever level it
// asks for itself. The list must not be empty, as front() needs an element.
const StoryProxyZombieSelection& StoryProxyZombies::GetProxyZombiesSelectionForWeapon(int weaponLevel) const
{
    // The last that the weapon is good enough for; levels need not rise from one to the next.
    for (size_t i = m_proxyZombieSelections.size(); i-- > 1;)
        if (m_proxyZombieSelections[i].m_recommendedWeaponLevel <= weaponLevel)
            return m_proxyZombieSelections[i];
    return m_proxyZombieSelections.front();
}

const ResourcesObject& StoryProxyZombies::GetProxyZombiesForWeapon(int weaponLevel, bool elite) const
{
    const StoryProxyZombieSelection& selection = GetProxyZombiesSelectionForWeapon(weaponLevel);
    return elite ? selection.m_eliteZombieResourceContainer : selection.m_zombieResourceContainer;
}

void StoryProxyZombies::OnAfterLoad()
{
    // The weapon lookup takes the order of the list as the order of the story, so sorting has to
    // come before it.
    SortByStoryStart(m_proxyZombieSelections);
}
