#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "profile/GachaManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"

#include <initializer_list>

using namespace ProfileKeys;

namespace
{

void Reset(PlayerProfile& profile, std::initializer_list<std::string_view> keys)
{
    for (const std::string_view key : keys)
        profile.ResetValueToDefault(key);
}

/// For the first `count` slots or challenges, one after the other.
void Reset(PlayerProfile& profile, int count, std::initializer_list<IndexedKey> keys)
{
    for (int index = 0; index < count; ++index)
        for (const IndexedKey& key : keys)
            profile.ResetValueToDefault(key(index));
}

} // namespace

void PlayerProfile::ResetLevelSetupValues()
{
    Reset(*this, {RunResult, RunLevelSelected, RunLevelHeaderSelected, RunPlayingNewestLevel, RunEventStageIndex,
                  RunSideStoryStageIndex, RunLevelZombieSpawnDefOverride, RunLevelLightingOverride,
                  RunLevelWeaponSpawnDefOverride, RunLevelZombieProxyOverride, RunCompanion, RunPlayingEliteMode,
                  RunDailyModeIndex, RunCompanionOverrideLevel, RunDailyModeWeaponLevel, RunDailyModeWeaponPowerLevel});
    Reset(*this, Constants::ChallengesPerStage,
          {RunChallengePrevComplete, RunChallengeComplete, RunChallengeProgress, RunChallengeTarget});
    Reset(*this, Constants::ChallengesPerChapter,
          {RunChapterChallengePrevComplete, RunChapterChallengeComplete, RunChapterChallengePrevProgress,
           RunChapterChallengeProgress});
    Reset(*this, {RunChallengeBonusPoints, RunGoldEarnt});
    Reset(*this, Constants::NumWeaponSlots, {RunWeaponSlotContents, RunWeaponSlotForced});
    for (const auto& weapon : m_weaponDefinitions)
        ResetValueToDefault(RunSpecialAmmoEquipped(weapon->m_weaponIndex));
    ResetValueToDefault(RunCompanionSlotForced);
    SetValue(RunSoftCurrencyMultiplier, GameContext::Instance()->GachaManager->GetSoftCurrencyStoryMultiplier());
    Reset(*this, {RunPrimaryWeaponAmmoOverride, RunShowIntroCutscene, RunEndGameCutsceneNumToShow});
}

void PlayerProfile::ResetEndOfRunValues()
{
    Reset(*this, Constants::ChallengesPerStage, {RunChallengeComplete, RunChallengeProgress});
    Reset(*this, Constants::ChallengesPerChapter,
          {RunChapterChallengePrevComplete, RunChapterChallengeComplete, RunChapterChallengePrevProgress,
           RunChapterChallengeProgress});
    Reset(*this, {RunDailyModeWeaponLevel, RunDailyModeWeaponPowerLevel, RunZombiesKilled});
    Reset(*this, Constants::NumWeaponSlots, {RunZombiesKilledByWeapon});
    Reset(*this, {RunZombiesKilledByDog, RunDistanceRun, UIStageUnlocked});
    Reset(*this, Constants::NumWeaponSlots, {RunWeaponSlotTrial});
}

void PlayerProfile::OnExitGame()
{
    Reset(*this, Constants::NumWeaponSlots, {RunWeaponSlotTrial});
}
