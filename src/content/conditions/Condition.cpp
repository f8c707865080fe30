/*
 * Registers the inverse flag and splits a type name into words, so "GameModeCondition" becomes
 * "Game Mode".
 */
#include "content/conditions/Condition.h"

#include "engine/types/TypeBuilder.h"

void Condition::Describe(engine::TypeBuilder<Condition>& type)
{
    type.Field("m_inverse", &Condition::m_inverse);
}

void Condition::FormatComponentName(std::string& name)
{
    const size_t ending = name.find("Condition");
    // A name that begins with "Condition" is kept whole, as cutting there would leave nothing.
    if (ending != std::string::npos && ending > 0)
        name.resize(ending);
    std::string words;
    for (const char letter : name)
    {
        if (letter >= 'A' && letter <= 'Z')
            words += ' ';
        words += letter;
    }
    // Drops the space that a leading capital brought; for an empty name npos is clamped to 0,
    // since substr throws past the end.
    name = words.substr(std::min(words.find_first_not_of(' '), words.size()));
}
