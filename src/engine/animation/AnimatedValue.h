#pragma once

#include "engine/animation/NameHash.h"
#include "engine/objects/Ref.h"

#include <optional>
#include <string>
#include <string_view>

namespace engine
{

class AnimatedComponent;
class Component;
class Object;
class SceneObject;
class ValueType;

/// A value that clips drive by name:
///
/// - "active": whether the object is switched on
/// - "SpriteImage.fillAmount", "Graphic.colour.a": a described field of a component; a number, a boolean, or one
///   part of a colour or vector
/// - "material._Glow": of the object's renderer
/// - "parameter.Locked": of the object's animator. It is written when the clip's value changes, so that code may change
///   it in between, and stays when the clip ends.
class AnimatedValue
{
public:
    AnimatedValue() = default;
    /// Empty when the object has no such value.
    AnimatedValue(SceneObject& object, std::string_view name);

    /// What is wrong with a name, as far as types tell; empty when nothing is.
    static std::string FaultIn(std::string_view name);

    explicit operator bool() const { return m_owner.get() != nullptr; }
    bool IsActiveFlag() const { return m_kind == Kind::Active; }
    bool IsParameter() const { return m_kind == Kind::Parameter; }

    float Read() const; // 0 for parameters
    void Write(float value) const;
    /// The nearest number that it can hold.
    float Fit(float value) const;

private:
    enum class Kind : uint8_t
    {
        Active,
        Parameter,
        Material,
        Float,
        Int,
        Bool,
    };

    void FindMaterialValue(SceneObject& object, std::string_view name);
    void FindField(Component& component, std::string_view name, std::string_view part);
    /// None for fields that clips cannot drive.
    static std::optional<Kind> KindOf(const ValueType& type);

    Ref<Object> m_owner;
    void* m_field = nullptr;                  // in the owner
    AnimatedComponent* m_component = nullptr; // the owner, where it wants to hear
    int m_material = -1;
    NameHash m_parameter = 0u;
    Kind m_kind = Kind::Float;
};

} // namespace engine
