/*
 * Keeps text changes by language and blackens the blood materials where the locale is "CN".
 * Changes are filed under a normalised language name, a later one replacing an earlier one. The
 * materials are handled once, at the start, and then let go.
 */
#include "text/LocalisedAssetManager.h"

#include "base/Format.h"
#include "base/Text.h"
#include "core/device/Parameters.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

using engine::Colour;

void LocalisedAssetManager::Describe(engine::TypeBuilder<LocalisedAssetManager>& type)
{
    type.Field("m_bloodScreenSprayMaterial", &LocalisedAssetManager::m_bloodScreenSprayMaterial)
        .Field("m_bloodSplat2x2BHumanMaterial", &LocalisedAssetManager::m_bloodSplat2x2BHumanMaterial)
        .Field("m_bloodStrand1X4HumanMaterial", &LocalisedAssetManager::m_bloodStrand1X4HumanMaterial);
}

void LocalisedAssetManager::AddStringTableDiff(const StringTableDiff& stringTableDiff)
{
    m_stringTableDiffs.insert_or_assign(FormatLanguageAssetName(stringTableDiff.Language),
                                        StringTableDiffCatalogue(stringTableDiff));
    engine::Log::Plain("*");
}

// The name is looked up as it stands, so pass it in the form that `FormatLanguageAssetName` gives.
// Null means that there are no changes for this language.
const StringTableDiffCatalogue* LocalisedAssetManager::FindStringTableDiff(std::string_view language) const
{
    const auto found = m_stringTableDiffs.find(language);
    return found == m_stringTableDiffs.end() ? nullptr : &found->second;
}

std::string LocalisedAssetManager::FormatLanguageAssetName(std::string_view assetName)
{
    std::string name = base::ToLowerAscii(base::Trim(assetName));
    // The longest separator goes first. Starting with "-" would turn "portuguese - brazil" into
    // "portuguese___brazil".
    for (const std::string_view separator : {" - ", "-", " "})
        name = base::Replace(name, separator, "_");
    return name;
}

void LocalisedAssetManager::OnStart()
{
    ApplyLocalisedAssets(Brenzo::Core::Parameters::Locale());
}

void LocalisedAssetManager::ApplyLocalisedAssets(std::string_view locale)
{
    engine::Log::Plain(base::Format("[LocalisedAssetManager] Applying asset modifications for locale: {0}", locale));
    if (locale == "CN")
    {
        const auto tint = [](engine::Ref<engine::Material>& material, float alpha) {
            if (material)
                material->Values().Set("_TintColor", Colour(0, 0, 0, alpha));
        };
        // The spray keeps the alpha of its "_Color". The fallback of 1 has no effect, as `tint`
        // skips an empty reference.
        const float sprayAlpha =
            m_bloodScreenSprayMaterial ? m_bloodScreenSprayMaterial->Values().GetColour("_Color").a : 1.0f;
        tint(m_bloodScreenSprayMaterial, sprayAlpha);
        tint(m_bloodSplat2x2BHumanMaterial, 1.0f);
        tint(m_bloodStrand1X4HumanMaterial, 1.0f);
    }
    // Let go for every locale, so a second call finds nothing to tint: the first one must have the
    // right country.
    m_bloodScreenSprayMaterial = nullptr;
    m_bloodSplat2x2BHumanMaterial = nullptr;
    m_bloodStrand1X4HumanMaterial = nullptr;
}
