#include "profile/skins/WeaponSkinUnlockCondition.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "weapons/WeaponQueries.h"

using engine::TypeBuilder;
using enum WeaponSkinUnlockCondition::SkinUnlockMissionType;

void WeaponSkinUnlockCondition::Describe(TypeBuilder<WeaponSkinUnlockCondition>& type)
{
    type.Field("m_paramX", &WeaponSkinUnlockCondition::m_paramX)
        .Field("m_paramY", &WeaponSkinUnlockCondition::m_paramY)
        .Field("m_type", &WeaponSkinUnlockCondition::m_type)
        .Field("m_isRetro", &WeaponSkinUnlockCondition::m_isRetro);
}

bool WeaponSkinUnlockCondition::CountsEverything() const
{
    return m_isRetro || m_type == GetYKillsByWeapon || m_type == CompleteEventDifficultyXYtimes ||
           m_type == CompleteYChapters || m_type == CompleteDailyMissionsYtimes;
}

int WeaponSkinUnlockCondition::Start(const WeaponDefinition& weapon)
{
    m_startValue = CountsEverything() ? 0 : GetCurrentValue(weapon);
    return m_startValue;
}

int WeaponSkinUnlockCondition::GetCurrentValue(const WeaponDefinition& weapon) const
{
    const auto game = GameContext::Instance();
    const PlayerProfile& profile = *game->PlayerProfile;
    switch (m_type)
    {
    case UpgradeWeaponToLevelY:
        return Utils::GetWeaponCurrentPower(weapon, false);
    case UnlockYSkins:
        return game->WeaponSkinsManager->GetOwnedSkinsAmount();
    case GetYKillsByWeapon:
        return Utils::GetWeaponCurrentKills(weapon.m_weaponIndex, profile);
    case CompleteEventDifficultyXYtimes:
        return game->SurvivalEventManager && game->SurvivalEventManager->HasDifficultyBeenCompleted(m_paramX - 1);
    case CompleteDailyCarnageGoalY:
        return profile.GetValue(ProfileKeys::DailyModeWeeklyFinishedTotal);
    case CompleteYChapters:
        return profile.GetCurrentChapterIndex();
    case CompleteDailyMissionsYtimes:
        return 0;
    case GetYGrenadeKills:
        return profile.GetValue(ProfileKeys::StatKillsByGrenade);
    default:
        engine::Log::Error("Unidentified unlock condition");
        return 0;
    }
}

std::string WeaponSkinUnlockCondition::Description() const
{
    return StringUtils::Format("SkinUnlockCondition {0} ({1})", base::EnumToText(m_type), m_paramY);
}

std::string WeaponSkinUnlockCondition::GetTranslatedConditionString() const
{
    const auto text = [](std::string_view key, const auto&... parameter) {
        return Localisation::TranslateWithParameter(key, parameter...);
    };
    switch (m_type)
    {
    case UpgradeWeaponToLevelY:
        return text("SKIN_UNLOCK_CRITERIA_WEAPON_LEVEL_X", m_paramY);
    case UnlockYSkins:
        return text("SKIN_UNLOCK_CRITERIA_UNLOCK_X_SKINS", m_paramY);
    case GetYKillsByWeapon:
        return text("SKIN_UNLOCK_CRITERIA_X_KILLS", CurrencyHandler::GetCurrencyString(m_paramY, true));
    case CompleteEventDifficultyXYtimes:
        return text("SKIN_UNLOCK_CRITERIA_EVENT_DIFFICULTY",
                    Localisation::Translate(StringUtils::Format(Constants::EventDifficultyNameKeyFormat, m_paramX)));
    case CompleteDailyCarnageGoalY:
        return text("SKIN_UNLOCK_CRITERIA_ALL_CARNAGE_GOALS_X", m_paramY);
    case CompleteYChapters:
        return text("SKIN_UNLOCK_CRITERIA_REACH_CHAPTER_X", m_paramY + 1);
    case BecomeVIP:
        return text("SKIN_UNLOCK_CRITERIA_BECOME_VIP");
    case CompleteDailyMissionsYtimes:
        return text("SKIN_UNLOCK_CRITERIA_DAILY_MISSIONS_X", m_paramY);
    case GetYGrenadeKills:
        return text("SKIN_UNLOCK_CRITERIA_GRENADES_KILLS_X", CurrencyHandler::GetCurrencyString(m_paramY, true));
    case CompleteCatDayEvent:
        return text("SKIN_UNLOCK_CRITERIA_LOGIN_CATDAY_EVENT");
    }
    return "Undefined unlock condition";
}
