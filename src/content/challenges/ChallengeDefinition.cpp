#include "content/challenges/ChallengeDefinition.h"

#include "base/Text.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"

#include <algorithm>

using engine::TypeBuilder;

void ChallengeDefinition::Describe(TypeBuilder<ChallengeDefinition>& type)
{
    type.Field("m_index", &ChallengeDefinition::m_index)
        .Field("m_category", &ChallengeDefinition::m_category)
        .Field("m_debugDescription", &ChallengeDefinition::m_debugDescription)
        .Field("m_stringKey", &ChallengeDefinition::m_stringKey)
        .Field("m_action", &ChallengeDefinition::m_action)
        .Field("m_count", &ChallengeDefinition::m_count)
        .Field("m_zombieRunning", &ChallengeDefinition::m_zombieRunning)
        .Field("m_zombieArmoured", &ChallengeDefinition::m_zombieArmoured)
        .Field("m_target", &ChallengeDefinition::m_target)
        .Field("m_zombieType", &ChallengeDefinition::m_zombieType)
        .Field("m_amountType", &ChallengeDefinition::m_amountType)
        .Field("m_repetitions", &ChallengeDefinition::m_repetitions)
        .Field("m_rangeSeconds", &ChallengeDefinition::m_rangeSeconds)
        .Field("m_damageSource", &ChallengeDefinition::m_damageSource)
        .Field("m_weapon", &ChallengeDefinition::m_weapon)
        .Field("m_weaponClass", &ChallengeDefinition::m_weaponClass)
        .Field("m_weaponWeight", &ChallengeDefinition::m_weaponWeight)
        .Field("m_ammoType", &ChallengeDefinition::m_ammoType)
        .Field("m_criticalHit", &ChallengeDefinition::m_criticalHit)
        .Field("m_lastBullet", &ChallengeDefinition::m_lastBullet)
        .Field("m_singleClip", &ChallengeDefinition::m_singleClip)
        .Field("m_glancingResets", &ChallengeDefinition::m_glancingResets)
        .Field("m_missingResets", &ChallengeDefinition::m_missingResets)
        .Field("m_pointBlank", &ChallengeDefinition::m_pointBlank)
        .Field("m_waypointTag", &ChallengeDefinition::m_waypointTag)
        .Field("m_points", &ChallengeDefinition::m_points);
}

void ChallengeDefinitions::Describe(TypeBuilder<ChallengeDefinitions>& type)
{
    type.Field("m_challenges", &ChallengeDefinitions::m_challenges);
}

std::string ChallengeDefinition::GetTranslatedDescription() const
{
    std::string text = Localisation::Translate(m_stringKey);
    text = base::Replace(text, "[COUNT]", StringUtils::Format("{0:N0}", m_count));
    return base::Replace(text, "[REPETITIONS]", StringUtils::Format("{0:N0}", m_repetitions));
}

void ChallengeDefinition::OnAfterLoad()
{
    if (m_weaponClass == WeaponClass::NUM_CLASSES)
        m_weaponClass = WeaponClass::NONE;
}

const ChallengeDefinition* ChallengeDefinitions::GetChallenge(int index) const
{
    const auto found = std::ranges::find(m_challenges, index, &ChallengeDefinition::m_index);
    return found != m_challenges.end() ? &*found : nullptr;
}
