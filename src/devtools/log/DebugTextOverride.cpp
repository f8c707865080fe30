/*
 * Registers the label and its text by name, and does nothing else with them.
 */
#include "devtools/log/DebugTextOverride.h"

#include "engine/controls/TextLabel.h"
#include "engine/types/TypeBuilder.h"

void DebugTextOverride::Describe(engine::TypeBuilder<DebugTextOverride>& type)
{
    type.Field("m_label", &DebugTextOverride::m_label).Field("m_text", &DebugTextOverride::m_text);
}
