/*
 * Looks up a menu's offset in a list that content fills, and writes it to a transform.
 */
#include "profile/skins/WeaponUIOffsets.h"

#include "engine/objects/Transform.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void WeaponUIOffsets::WeaponUIOffset::Describe(TypeBuilder<WeaponUIOffset>& type)
{
    type.Field("Location", &WeaponUIOffset::Location).Field("OffSet", &WeaponUIOffset::OffSet);
}

void WeaponUIOffsets::Describe(TypeBuilder<WeaponUIOffsets>& type)
{
    type.Field("m_offsets", &WeaponUIOffsets::m_offsets);
}

engine::Vector3 WeaponUIOffsets::GetOffset(Screen location) const
{
    // The first entry for the screen wins, so a second one for the same screen has no effect.
    const auto found = std::ranges::find(m_offsets, location, &WeaponUIOffset::Location);
    return found != m_offsets.end() ? found->OffSet : engine::Vector3(0.0f, 0.0f, 0.0f);
}

void WeaponUIOffsets::ApplyOffset(engine::Transform& transform, Screen location) const
{
    // Replaces the local position instead of adding to it, so calling it twice does not move the
    // model further.
    transform.SetLocalPosition(GetOffset(location));
}
