/*
 * Binds a clip's value name to a place in a living object, then reads and writes it as a float
 * whatever its real type. The constructor splits the name and looks it up once, and leaves the
 * owner empty when nothing fits. Read and Write test the owner before they touch the stored
 * pointers, because those point into it. FaultIn checks a name against types alone, before there
 * is an object.
 */
#include "engine/animation/AnimatedValue.h"

#include "engine/animation/AnimatedComponent.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Colour.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/ValueTypes.h"

#include <cmath>

namespace engine
{

namespace
{

/// "Graphic.colour.a" in its three parts; what is missing is empty.
struct NameParts
{
    // The parts are views into the given name, which must outlive them.
    explicit NameParts(std::string_view name)
    {
        const size_t first = name.find('.');
        owner = name.substr(0, first);
        if (first == std::string_view::npos)
            return;
        value = name.substr(first + 1);
        // The rest stays whole here, as a material value's name may hold a dot itself:
        // "material._Tint.a" gives the value "_Tint.a" and no component.
        if (owner == "material" || owner == "parameter")
            return;
        const size_t second = value.find('.');
        if (second == std::string_view::npos)
            return;
        component = value.substr(second + 1);
        value = value.substr(0, second);
    }

    std::string_view owner;
    std::string_view value;
    std::string_view component;
};

/// How many numbers lie behind each other in a field that has names for them, and those names.
std::string_view ComponentNames(const ValueType& type)
{
    // Types are compared by address, which relies on one description object for each type.
    if (&type == &ValueTypeOf<Colour>())
        return "rgba";
    if (&type == &ValueTypeOf<Vector2>())
        return "xy";
    if (&type == &ValueTypeOf<Vector3>())
        return "xyz";
    return &type == &ValueTypeOf<Vector4>() ? "xyzw" : "";
}

/// Where the number lies in the field; negative when it has none of that name.
std::ptrdiff_t ComponentOffset(const ValueType& type, std::string_view component)
{
    const std::string_view names = ComponentNames(type);
    if (names.empty())
        return component.empty() ? 0 : -1;
    // Exactly one letter is accepted. For a Colour, "a" has index 3 and so lies 12 bytes in; "z"
    // of a Vector2 gives -1, and so does a colour without a part.
    const size_t index = component.size() == 1 ? names.find(component[0]) : std::string_view::npos;
    return index == std::string_view::npos ? -1 : static_cast<std::ptrdiff_t>(index * sizeof(float));
}

// Looks through the base types too, so "Graphic.colour.a" also finds a component derived from
// Graphic.
bool HasName(const Type& type, std::string_view name)
{
    for (const Type* base = &type; base; base = base->Base())
        if (base->Name() == name)
            return true;
    return false;
}

} // namespace

AnimatedValue::AnimatedValue(SceneObject& object, std::string_view name)
{
    const NameParts parts(name);
    if (parts.owner == "active")
    {
        m_owner = &object;
        m_kind = Kind::Active;
    }
    else if (parts.owner == "parameter")
    {
        m_parameter = parts.value;
        m_kind = Kind::Parameter;
        const Animator* animator = object.GetComponent<Animator>();
        if (animator && animator->HasParameter(m_parameter))
            m_owner = const_cast<Animator*>(animator);
    }
    else if (parts.owner == "material")
        FindMaterialValue(object, parts.value);
    else
        for (Component* component : object.Components())
            if (HasName(component->GetType(), parts.owner))
            {
                // The first component of that type decides. If its field cannot be driven, the
                // value stays empty and no second component is tried.
                FindField(*component, parts.value, parts.component);
                break;
            }
}

// Takes the first component that answers with a number of zero or more. That number has a meaning
// only to this component, so both are kept together.
void AnimatedValue::FindMaterialValue(SceneObject& object, std::string_view name)
{
    m_kind = Kind::Material;
    for (Component* component : object.Components())
        if (auto* animated = dynamic_cast<AnimatedComponent*>(component))
            if (m_material = animated->FindMaterialValue(name); m_material >= 0)
            {
                m_owner = component;
                m_component = animated;
                return;
            }
}

void AnimatedValue::FindField(Component& component, std::string_view name, std::string_view part)
{
    const Field* field = component.GetType().FindField(name);
    const std::optional<Kind> kind = field ? KindOf(*field->valueType) : std::nullopt;
    const std::ptrdiff_t offset = kind ? ComponentOffset(*field->valueType, part) : -1;
    // Nothing has been set up to here, so a missing field, a type that clips cannot drive or a
    // wrong part leaves the value empty.
    if (offset < 0)
        return;
    m_kind = *kind;
    m_owner = &component;
    m_field = static_cast<char*>(field->In(&component)) + offset;
    // Null when the component does not ask to hear of changes; Write then skips the call.
    m_component = dynamic_cast<AnimatedComponent*>(&component);
}

// Colours and vectors count as Float, because FindField moves the pointer on to a single number
// within them.
std::optional<AnimatedValue::Kind> AnimatedValue::KindOf(const ValueType& type)
{
    if (&type == &ValueTypeOf<float>() || !ComponentNames(type).empty())
        return Kind::Float;
    if (&type == &ValueTypeOf<int>())
        return Kind::Int;
    return &type == &ValueTypeOf<bool>() ? std::optional(Kind::Bool) : std::nullopt;
}

std::string AnimatedValue::FaultIn(std::string_view name)
{
    const NameParts parts(name);
    // Material values and parameters depend on the object, so here they only need a name after the
    // dot.
    if (name == "active" || ((parts.owner == "material" || parts.owner == "parameter") && !parts.value.empty()))
        return {};
    const Type* type = TypeRegistry::Find(parts.owner);
    if (!type || !type->IsOrDerivesFrom(Component::StaticType()))
        return "there is no component type '" + std::string(parts.owner) + "'";
    const Field* field = type->FindField(parts.value);
    if (!field)
        return type->Name() + " has no field '" + std::string(parts.value) + "'";
    if (!KindOf(*field->valueType))
        return "clips cannot drive '" + field->name + "' of " + type->Name();
    if (ComponentOffset(*field->valueType, parts.component) < 0)
        return "'" + field->name + "' of " + type->Name() + " needs one of its parts (" +
               std::string(ComponentNames(*field->valueType)) + ")";
    return {};
}

float AnimatedValue::Read() const
{
    const Object* owner = m_owner.get();
    if (!owner)
        return 0.0f;
    switch (m_kind)
    {
    case Kind::Active:
        return static_cast<const SceneObject*>(owner)->ActiveSelf() ? 1.0f : 0.0f;
    case Kind::Parameter:
        return 0.0f;
    case Kind::Material:
        return m_component->GetMaterialValue(m_material);
    case Kind::Float:
        return *static_cast<const float*>(m_field);
    case Kind::Int:
        return static_cast<float>(*static_cast<const int*>(m_field));
    case Kind::Bool:
        return *static_cast<const bool*>(m_field) ? 1.0f : 0.0f;
    }
    return 0.0f;
}

// Rounds as Write does: a switch turns on from 0.5, and 2.5 becomes 3 in an integer field, since
// halves go away from zero.
float AnimatedValue::Fit(float value) const
{
    if (m_kind == Kind::Active || m_kind == Kind::Bool)
        return value >= 0.5f ? 1.0f : 0.0f;
    return m_kind == Kind::Int ? std::round(value) : value;
}

// Does nothing once the owner is gone. The switch, parameters and material values return from
// within their cases; only written fields reach the notice at the end.
void AnimatedValue::Write(float value) const
{
    Object* owner = m_owner.get();
    if (!owner)
        return;
    switch (m_kind)
    {
    case Kind::Active:
        return static_cast<SceneObject*>(owner)->SetActive(value >= 0.5f);
    case Kind::Parameter:
        return static_cast<Animator*>(owner)->DriveParameter(m_parameter, value);
    case Kind::Material:
        return m_component->SetMaterialValue(m_material, value);
    case Kind::Float:
        *static_cast<float*>(m_field) = value;
        break;
    case Kind::Int:
        *static_cast<int*>(m_field) = static_cast<int>(std::lround(value));
        break;
    case Kind::Bool:
        *static_cast<bool*>(m_field) = value >= 0.5f;
        break;
    }
    if (m_component)
        m_component->OnFieldsAnimated();
}

} // namespace engine
