/*
 * Fills a gamepad's table with one mapping per input, each starting on the action that bears the
 * input's own name, and registers the fields with the type system. PopulateMappings builds the
 * mappings through their constructor, which calls ResetToDefault; PopulateIfEmpty reaches the same
 * reset for a mapping whose action is blank.
 */
#include "content/input/GamepadMappingDefinition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void GamepadMappingDefinition::GamepadMapping::Describe(TypeBuilder<GamepadMapping>& type)
{
    type.Field("m_inputType", &GamepadMapping::m_inputType)
        .Field("m_actionID", &GamepadMapping::m_actionID)
        .Field("m_isAxis", &GamepadMapping::m_isAxis);
}

void GamepadMappingDefinition::Describe(TypeBuilder<GamepadMappingDefinition>& type)
{
    type.Field("m_gamePadType", &GamepadMappingDefinition::m_gamePadType)
        .Field("m_labels", &GamepadMappingDefinition::m_labels)
        .Field("m_gamepadMappings", &GamepadMappingDefinition::m_gamepadMappings);
}

void GamepadMappingDefinition::GamepadMapping::ResetToDefault()
{
    m_actionID = base::EnumToText(m_inputType);
    if (m_inputType == InputTypes::Attack || m_inputType == InputTypes::Horizontal ||
        m_inputType == InputTypes::Vertical)
        m_isAxis = true;
}

void GamepadMappingDefinition::GamepadMapping::PopulateIfEmpty()
{
    if (m_actionID.empty())
        ResetToDefault();
}

bool GamepadMappingDefinition::PopulateMappings()
{
    // A table with even one entry is left as it is, so edited mappings survive and no input gets a
    // second one.
    if (!m_gamepadMappings.empty())
        return false;
    for (const base::EnumName& input : base::EnumNames<InputTypes>)
        m_gamepadMappings.emplace_back(static_cast<InputTypes>(input.value));
    return true;
}
