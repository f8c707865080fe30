/*
 * Raises one set of layout bindings whenever the component is enabled, chosen by the current
 * language.
 */
#include "ui/layout/LocalisationModification.h"

#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"

#include <algorithm>

void LocalisationModification::LanguageDefintion::Describe(engine::TypeBuilder<LanguageDefintion>& type)
{
    type.Field("ID", &LanguageDefintion::ID)
        .Field("Platform", &LanguageDefintion::Platform)
        .Field("Modifications", &LanguageDefintion::Modifications);
}

void LocalisationModification::Describe(engine::TypeBuilder<LocalisationModification>& type)
{
    type.Field("m_default", &LocalisationModification::m_default)
        .Field("m_languageModifications", &LocalisationModification::m_languageModifications);
}

void LocalisationModification::OnEnable()
{
    // The first entry with the language's ID wins. Its bindings replace the default ones and do
    // not add to them, so an entry with an empty list changes nothing.
    const auto entry =
        std::ranges::find(m_languageModifications, Localisation::Instance()->CurrentLanguage(), &LanguageDefintion::ID);
    (entry != m_languageModifications.end() ? entry->Modifications : m_default).Raise();
}
