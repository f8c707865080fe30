#include "tutorial/NUFRemoteOverride.h"

#include "base/Parse.h"
#include "content/economy/JsonReads.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void NUFRemoteOverride::Describe(engine::TypeBuilder<NUFRemoteOverride>& type)
{
    type.Field("m_stepsToDisable", &NUFRemoteOverride::m_stepsToDisable);
}

bool NUFRemoteOverride::IsNufStepDisabled(NUFStep step) const
{
    return std::ranges::count(m_stepsToDisable, step) > 0;
}

bool NUFRemoteOverride::IsDailyNUFDisabled() const
{
    bool isDisabled = false;
    base::TryParse(Read(NUFDisableDailyNUF).value_or(""), isDisabled);
    return isDisabled;
}

void NUFRemoteOverride::OnDataRecieved()
{
    const auto text = Read(NUFDisabled);
    if (!text)
        return;
    const Brenzo::Core::JsonValue names = ReadJson(*text);
    const auto* list = names.As<Brenzo::Core::JsonList>();
    if (!list)
    {
        engine::Log::Warning("NUFOverride: NUFDisabled is no list of steps, so the old one stays: " + *text);
        return;
    }
    m_stepsToDisable.clear();
    for (const Brenzo::Core::JsonValue& name : *list)
        if (const auto step = base::EnumFromName<NUFStep>(name.ToString()))
            m_stepsToDisable.push_back(*step);
        else
            engine::Log::Warning("NUFOverride: the tutorial has no step \"" + name.ToString() + "\" to disable");
}

std::optional<std::string> NUFRemoteOverride::Read(std::string_view key) const
{
    if (!IsPopulated("NUF remote overrides"))
        return std::nullopt;
    const auto value = GetValue(key);
    if (!value)
        engine::Log::Warning("Could not check for NUF remote overrides as its not populated");
    return value;
}
