/*
 * Describes the funnels to the type system, finds the one in force for a type, and keeps the
 * player's step in key-value storage. The step lives outside the definition, which is why
 * SetCurrentFunnelIndex can be const.
 */
#include "content/analytics/FunnelData.h"

#include "core/storage/KeyValueStorage.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using Brenzo::Core::Storage::KeyValueStorage;
using engine::TypeBuilder;

void FunnelDefintion::Describe(TypeBuilder<FunnelDefintion>& type)
{
    type.Field("m_type", &FunnelDefintion::m_type)
        .Field("m_id", &FunnelDefintion::m_id)
        .Field("m_version", &FunnelDefintion::m_version)
        .Field("m_enabled", &FunnelDefintion::m_enabled);
}

void FunnelData::Describe(TypeBuilder<FunnelData>& type)
{
    type.Field("m_funnelDefinitions", &FunnelData::m_funnelDefinitions);
}

namespace
{

// For NUF this gives "str:fnlNUF". The key has neither m_id nor m_version in it, so definitions of
// one type share a step.
std::string KeyOf(FunnelType type)
{
    return FunnelData::FUNNELS_INITIALISED + base::EnumToText(type);
}

} // namespace

int FunnelDefintion::CurrentFunnelIndex() const
{
    return KeyValueStorage::TryGetValue<int32_t>(KeyOf(m_type)).value_or(-1);
}

void FunnelDefintion::SetCurrentFunnelIndex(int index) const
{
    KeyValueStorage::SetValue(KeyOf(m_type), index);
}

const FunnelDefintion* FunnelData::GetFunnelDefinition(FunnelType type) const
{
    // Takes the first enabled match in list order. The pointer returned leads into the vector and
    // lasts only until that changes.
    const auto found = std::ranges::find_if(m_funnelDefinitions, [type](const FunnelDefintion& funnel) {
        return funnel.m_type == type && funnel.m_enabled;
    });
    return found != m_funnelDefinitions.end() ? &*found : nullptr;
}
