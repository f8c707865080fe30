/*
 * Registers the goal list and the quest list under the same field name, m_socialGoalData, though
 * their element types differ.
 */
#include "content/social/SocialGoalDatabase.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void SocialGoalDatabase::Describe(TypeBuilder<SocialGoalDatabase>& type)
{
    type.Field("m_socialGoalData", &SocialGoalDatabase::m_socialGoalData);
}

void SocialQuestDatabase::Describe(TypeBuilder<SocialQuestDatabase>& type)
{
    type.Field("m_socialGoalData", &SocialQuestDatabase::m_socialGoalData);
}
