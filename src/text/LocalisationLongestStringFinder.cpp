/*
 * Reads the tables of all languages in the order and lets every label pick the longest text for
 * its key. The tables are read at the first toggle and then kept, so texts that change later show
 * up only after another `LoadStringTables`. Labels ask `Toggled` and then fetch their candidates
 * here.
 */
#include "text/LocalisationLongestStringFinder.h"

#include "base/Text.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/LocaliseText.h"

namespace
{

std::vector<Localisation::StringTable> g_stringTables; // one for each language

} // namespace

void LocalisationLongestStringFinder::Describe(engine::TypeBuilder<LocalisationLongestStringFinder>& type)
{
    type.Method("ToggleLongestString", &LocalisationLongestStringFinder::ToggleLongestString);
}

void LocalisationLongestStringFinder::LoadStringTables()
{
    g_stringTables.clear();
    // Languages without a table are left out, so a place in the vector is not a place in
    // `LanguageOrder`.
    for (const std::string_view language : Localisation::LanguageOrder)
        if (auto table = Localisation::ReadStringTable(language))
            g_stringTables.push_back(std::move(*table));
}

void LocalisationLongestStringFinder::ToggleLongestString()
{
    if (g_stringTables.empty())
        LoadStringTables();
    // Flipped before anyone is told, because the labels read it in `OnLocalise`.
    Toggled = !Toggled;
    (Toggled ? OnShowLongestString : OnHideLongestString).Raise();
    for (LocaliseText* label : engine::FindComponents<LocaliseText>()) // the others look when they are switched on
        label->OnLocalise();
}

std::vector<std::string> LocalisationLongestStringFinder::GetAllStringsForKey(std::string_view key)
{
    std::vector<std::string> texts;
    // The key is put in capitals as for normal lookups, but not trimmed.
    for (const Localisation::StringTable& table : g_stringTables)
        if (const auto found = table.find(base::ToUpperAscii(key)); found != table.end())
            texts.push_back(found->second.Value);
    return texts;
}
