/*
 * Binds the contents of a hand-placed crate to their field names in content; a string changed here
 * no longer matches data written under the old name.
 */
#include "content/spawning/CrateContentsOverride.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void CrateContentsOverride::Describe(TypeBuilder<CrateContentsOverride>& type)
{
    type.Field("m_overrideContents", &CrateContentsOverride::m_overrideContents)
        .Field("m_contentsType", &CrateContentsOverride::m_contentsType)
        .Field("m_weaponClasses", &CrateContentsOverride::m_weaponClasses)
        .Field("m_nonAmmoQuantity", &CrateContentsOverride::m_nonAmmoQuantity);
}
