/*
 * Describes to the type builder a crate item with its quantity, and the named list that holds such
 * items as options.
 */
#include "weapons/CrateContentChances.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void CrateContents::Describe(TypeBuilder<CrateContents>& type)
{
    type.Field("m_crateItem", &CrateContents::m_crateItem).Field("m_quantity", &CrateContents::m_quantity);
}

void CrateContentsList::Describe(TypeBuilder<CrateContentsList>& type)
{
    type.Field("m_name", &CrateContentsList::m_name).Field("m_contentOptions", &CrateContentsList::m_contentOptions);
}
