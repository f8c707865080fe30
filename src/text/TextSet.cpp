/*
 * Gives one text to each label in a list, in order; an empty list changes nothing.
 */
#include "text/TextSet.h"

#include "engine/types/TypeBuilder.h"

void Utils::TextSet::Describe(engine::TypeBuilder<TextSet>& type)
{
    type.Field("m_textNodes", &TextSet::m_textNodes);
}

void Utils::TextSet::SetText(const std::string& text)
{
    for (const engine::Ref<SmartText>& label : m_textNodes)
        label->SetText(text);
}
