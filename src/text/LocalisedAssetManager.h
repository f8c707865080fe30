#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Material.h"
#include "text/StringTable.h"

#include <map>
#include <string>
#include <string_view>

/// Content that differs between languages and countries: texts changed after the game was shipped, and the colour of
/// blood where the law asks for another.
class LocalisedAssetManager final : public engine::Component
{
    ENGINE_TYPE(LocalisedAssetManager, engine::Component)

public:
    using Diffs = std::map<std::string, StringTableDiffCatalogue, std::less<>>;

    /// Shown from the next time that the language is loaded on: see Localisation::ReloadAfterPayload. Replaces earlier
    /// changes to that language.
    void AddStringTableDiff(const StringTableDiff& stringTableDiff);
    const Diffs& StringTableDiffs() const { return m_stringTableDiffs; }
    const StringTableDiffCatalogue* FindStringTableDiff(std::string_view language) const;
    /// "Portuguese - Brazil" is "portuguese_brazil".
    static std::string FormatLanguageAssetName(std::string_view assetName);

    /// `locale` is a country: "CN".
    void ApplyLocalisedAssets(std::string_view locale);

protected:
    void OnStart() override;

private:
    Diffs m_stringTableDiffs;
    engine::Ref<engine::Material> m_bloodScreenSprayMaterial;
    engine::Ref<engine::Material> m_bloodSplat2x2BHumanMaterial;
    engine::Ref<engine::Material> m_bloodStrand1X4HumanMaterial;
};
