/*
 * Records which companion is about to be revealed and raises its level in the profile.
 */
#include "screens/armory/CompanionNameHelper.h"

#include "companions/CompanionQueries.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

void CompanionNameHelper::PrepEditNamePopup(const CompanionDefinition& companion)
{
    // The index goes both to the profile and to the shared statics that CompanionRevealPopup
    // exposes; keep the two in step.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::UIRenamingCompanionID, companion.m_companionIndex);
    ArmoryEvents::CompanionUnlockID = companion.Name();
    ArmoryEvents::CompanionUnlockIndexID = companion.m_companionIndex;
}

void CompanionNameHelper::IncrementLevel(const CompanionDefinition& companion, int increment)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const int index = companion.m_companionIndex;
    // Adds to the current level: level 2 with an increment of 1 stores 3. Each call raises it
    // again, so call it once per reward.
    profile.SetCompanionLevel(index, Utils::GetCompanionLevel(index, false) + increment, false);
    profile.Flush();
    CloudSaveManager::Save();
}
