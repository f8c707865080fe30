/*
 * Puts the profile values that belong to a single run back to their defaults, in three groups:
 * those prepared with a level, those a run leaves behind and those dropped on leaving the game.
 * Each method hands lists of keys to two helpers, one for plain names and one for numbered names,
 * and both go through ResetValueToDefault, so no default is written here. The groups overlap
 * without being equal, so a key has to be placed by the moment at which its value may still be
 * needed.
 */
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "utils/Constants.h"

#include <initializer_list>

namespace
{

// With 3, the chapter challenge keys that are reset end in _00, _01 and _02.
constexpr int ChallengesPerChapter = 3;

void Reset(PlayerProfile& profile, std::initializer_list<std::string_view> keys)
{
    for (const std::string_view key : keys)
        profile.ResetValueToDefault(key);
}

/// For the first `count` slots or challenges, one after the other.
void Reset(PlayerProfile& profile, int count, std::initializer_list<ProfileKeys::IndexedKey> keys)
{
    // With a count of 2 and keys A and B the order is A0, B0, A1, B1; a count of zero resets
    // nothing.
    for (int index = 0; index < count; ++index)
        for (const ProfileKeys::IndexedKey& key : keys)
            profile.ResetValueToDefault(key(index));
}

} // namespace

void PlayerProfile::ResetLevelSetupValues()
{
    // RunChapterIndex, RunStageIndex and RunReplayingStage are not in this list, so what was
    // chosen for them survives.
    Reset(*this, {ProfileKeys::RunResult, ProfileKeys::RunLevelSelected, ProfileKeys::RunLevelHeaderSelected,
                  ProfileKeys::RunPlayingNewestLevel, ProfileKeys::RunEventStageIndex,
                  ProfileKeys::RunSideStoryStageIndex, ProfileKeys::RunLevelZombieSpawnDefOverride,
                  ProfileKeys::RunLevelLightingOverride, ProfileKeys::RunLevelWeaponSpawnDefOverride,
                  ProfileKeys::RunLevelZombieProxyOverride, ProfileKeys::RunCompanion, ProfileKeys::RunPlayingEliteMode,
                  ProfileKeys::RunDailyModeIndex, ProfileKeys::RunCompanionOverrideLevel,
                  ProfileKeys::RunDailyModeWeaponLevel, ProfileKeys::RunDailyModeWeaponPowerLevel});
    Reset(*this, Constants::ChallengesPerStage,
          {ProfileKeys::RunChallengePrevComplete, ProfileKeys::RunChallengeComplete, ProfileKeys::RunChallengeProgress,
           ProfileKeys::RunChallengeTarget});
    Reset(*this, ChallengesPerChapter,
          {ProfileKeys::RunChapterChallengePrevComplete, ProfileKeys::RunChapterChallengeComplete,
           ProfileKeys::RunChapterChallengePrevProgress, ProfileKeys::RunChapterChallengeProgress});
    Reset(*this, {ProfileKeys::RunChallengeBonusPoints, ProfileKeys::RunGoldEarnt});
    Reset(*this, Constants::NumWeaponSlots, {ProfileKeys::RunWeaponSlotContents, ProfileKeys::RunWeaponSlotForced});
    // This key is numbered by weapon, not by slot, so the definitions give the indices instead of
    // a count.
    for (const auto& weapon : m_weaponDefinitions)
        ResetValueToDefault(ProfileKeys::RunSpecialAmmoEquipped(weapon->m_weaponIndex));
    ResetValueToDefault(ProfileKeys::RunCompanionSlotForced);
    // The one value here that is computed rather than reset, so the GachaManager has to exist
    // before a level is set up.
    SetValue(ProfileKeys::RunSoftCurrencyMultiplier,
             GameContext::Instance()->GachaManager->GetSoftCurrencyStoryMultiplier());
    Reset(*this, {ProfileKeys::RunPrimaryWeaponAmmoOverride, ProfileKeys::RunShowIntroCutscene,
                  ProfileKeys::RunEndGameCutsceneNumToShow});
}

void PlayerProfile::ResetEndOfRunValues()
{
    // RunChallengeTarget and RunChallengePrevComplete keep their values here; only the level setup
    // clears them.
    Reset(*this, Constants::ChallengesPerStage, {ProfileKeys::RunChallengeComplete, ProfileKeys::RunChallengeProgress});
    Reset(*this, ChallengesPerChapter,
          {ProfileKeys::RunChapterChallengePrevComplete, ProfileKeys::RunChapterChallengeComplete,
           ProfileKeys::RunChapterChallengePrevProgress, ProfileKeys::RunChapterChallengeProgress});
    // PlayerStats::OnRunEnd writes the kills and the distance, so whoever shows them must read
    // them before this method runs.
    Reset(*this, {ProfileKeys::RunDailyModeWeaponLevel, ProfileKeys::RunDailyModeWeaponPowerLevel,
                  ProfileKeys::RunZombiesKilled});
    Reset(*this, Constants::NumWeaponSlots, {ProfileKeys::RunZombiesKilledByWeapon});
    Reset(*this, {ProfileKeys::RunZombiesKilledByDog, ProfileKeys::RunDistanceRun, ProfileKeys::UIStageUnlocked});
    Reset(*this, Constants::NumWeaponSlots, {ProfileKeys::RunWeaponSlotTrial});
}

void PlayerProfile::OnExitGame()
{
    // The level setup does not touch trials, so without this a lent weapon's mark could pass into
    // the next session.
    Reset(*this, Constants::NumWeaponSlots, {ProfileKeys::RunWeaponSlotTrial});
}
