/*
 * Keeps track of whether a companion's naming is still pending: preparing it stores whose turn it
 * is and starts the wait, and the name popup's OnGone ends it.
 */
#include "screens/armory/companions/CompanionNameHelper.h"

#include "companions/CompanionQueries.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "screens/armory/companions/CompanionPopups.h"

#include <utility>

void CompanionNameHelper::PrepEditNamePopup(const CompanionDefinition& companion)
{
    ArmoryEvents::CompanionUnlockID = companion.Name();
    ArmoryEvents::CompanionUnlockIndexID = companion.m_companionIndex;
    // The exchange subscribes just once per wait: a second call before the naming is over finds
    // m_complete false and adds no further handler.
    if (std::exchange(m_complete, false))
        CompanionNameEntryPopup::OnGone.Add(this, &CompanionNameHelper::OnNameEntryGone);
}

void CompanionNameHelper::OnNameEntryGone()
{
    m_complete = true;
    CompanionNameEntryPopup::OnGone.Remove(this, &CompanionNameHelper::OnNameEntryGone);
}

void CompanionNameHelper::IncrementLevel(const CompanionDefinition& companion, int increment)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const int index = companion.m_companionIndex;
    profile.SetCompanionLevel(index, Utils::GetCompanionLevel(index, false) + increment, false);
    profile.Flush();
    CloudSaveManager::Save();
}
