#pragma once

#include <string_view>

namespace engine
{

/// For components that must hear when clips change their fields, or that have values which are no fields: a renderer's
/// material values.
class AnimatedComponent
{
public:
    virtual ~AnimatedComponent() = default;

    /// A clip changed described fields. No moment to call others or to switch objects.
    virtual void OnFieldsAnimated() {}

    /// A number that stands for this value from now on; negative when there is none. A component of a colour or vector
    /// is named "_Tint.a".
    virtual int FindMaterialValue([[maybe_unused]] std::string_view name) { return -1; }
    virtual float GetMaterialValue([[maybe_unused]] int value) const { return 0.0f; }
    virtual void SetMaterialValue([[maybe_unused]] int value, [[maybe_unused]] float number) {}
};

} // namespace engine
