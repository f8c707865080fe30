/*
 * Turns goals and prizes into numbers and words for the daily mode's screens. A goal's action
 * decides which of its fields holds the target, and the unit is added to the text that has been
 * formatted already. Nothing is stored between calls.
 */
#include "screens/daily/DailyTexts.h"

#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "profile/prizes/Prize.h"
#include "text/Localisation.h"

using Action = ChallengeDefinition::ChallengeAction;

int DailyTexts::Target(const ChallengeDefinition& goal)
{
    if (goal.m_action == Action::KILL)
        return goal.m_repetitions;
    // Kills are kept in m_repetitions but a distance in m_count, so the action must be looked at
    // first.
    return goal.m_action == Action::DISTANCE ? goal.m_count : 0;
}

std::string DailyTexts::TargetText(const ChallengeDefinition& goal)
{
    if (goal.m_action == Action::KILL)
        return StringUtils::Format("{0}", goal.m_repetitions);
    return goal.m_action == Action::DISTANCE ? StringUtils::FormatThousandSeperator(goal.m_count)
                                             : "INVALID CHALLENGE TYPE";
}

std::string DailyTexts::TargetWithUnit(const ChallengeDefinition& goal)
{
    return TargetText(goal) + (goal.m_action == Action::DISTANCE ? Localisation::Translate("DISTANCE_POSTFIX") : "");
}

std::string DailyTexts::PrizeName(const Prize& prize)
{
    return prize.m_type == PrizeType::WeaponPart ? WeaponDefinition::GetTranslatedPartsString(prize.m_prizeData)
                                                 : prize.GetName(1);
}

std::string DailyTexts::InCapitals(const std::string& key)
{
    // Translated first: the capitals are for the text, and the key must reach the lookup
    // unchanged.
    return Localisation::GetCurrentCulture().ToUpper(Localisation::Translate(key));
}
