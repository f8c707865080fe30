#pragma once

#include "core/text/StringUtils.h"
#include "engine/controls/TextLabel.h"
#include "engine/maths/Vector.h"

/// What the developers' tools write. A page may do without any of its labels.
namespace DebugTexts
{

inline void Show(const engine::Ref<engine::TextLabel>& label, std::string text)
{
    if (label)
        label->SetText(std::move(text));
}

inline const char* Of(bool value)
{
    return value ? "True" : "False";
}

inline std::string Of(const engine::Vector3& point)
{
    return StringUtils::Format("({0:0.00}, {1:0.00}, {2:0.00})", point.x, point.y, point.z);
}

} // namespace DebugTexts
