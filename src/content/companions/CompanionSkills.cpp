/*
 * Looks up companion skills and the figures for their levels. A caller finds a skill by its id in
 * CompanionSkills, then asks that skill for the data of a level. Both steps answer with a pointer
 * into the asset's own vectors, or null, so the caller must check each one and must not keep it
 * past a change to those vectors.
 */
#include "content/companions/CompanionSkills.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void CompanionSkill::Data::Describe(TypeBuilder<Data>& type)
{
    type.Field("Value", &Data::Value)
        .Field("Value2", &Data::Value2)
        .Field("Value3", &Data::Value3)
        .Field("UIString", &Data::UIString)
        .Field("Progress", &Data::Progress);
}

void CompanionSkill::Describe(TypeBuilder<CompanionSkill>& type)
{
    type.Field("m_id", &CompanionSkill::m_id)
        .Field("m_type", &CompanionSkill::m_type)
        .Field("m_levelData", &CompanionSkill::m_levelData)
        .Field("TitleStringKey", &CompanionSkill::TitleStringKey)
        .Field("DescStringKey", &CompanionSkill::DescStringKey)
        .Field("BonusTitleStringKey", &CompanionSkill::BonusTitleStringKey)
        .Field("PerkIconImage", &CompanionSkill::PerkIconImage);
}

void CompanionSkills::Describe(TypeBuilder<CompanionSkills>& type)
{
    type.Field("m_skills", &CompanionSkills::m_skills);
}

const CompanionSkill::Data* CompanionSkill::GetData(int level) const
{
    if (m_levelData.empty())
        return nullptr;
    // With three levels, level 5 gives index 2 and level -1 gives index 0. The check for an empty
    // list has to come first, since std::clamp needs a lower bound that is not above the upper
    // one.
    return &m_levelData[static_cast<size_t>(std::clamp(level, 0, GetNumSkillLevels() - 1))];
}

const CompanionSkill* CompanionSkills::GetSkill(int id) const
{
    // A linear search by id, not by position; of two skills with the same id the first wins.
    const auto found = std::ranges::find(m_skills, id, &CompanionSkill::m_id);
    return found != m_skills.end() ? &*found : nullptr;
}
