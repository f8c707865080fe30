#include "content/companions/CompanionSpriteDefinitions.h"

#include "base/Text.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"
#include "utils/StringUtils.h"

using engine::Sprite;
using engine::TypeBuilder;

void CompanionSprites::Describe(TypeBuilder<CompanionSprites>& type)
{
    type.Field("CompanionName", &CompanionSprites::CompanionName)
        .Field("CompanionIndex", &CompanionSprites::CompanionIndex)
        .Field("m_baseSpriteOverride", &CompanionSprites::m_baseSpriteOverride)
        .Field("m_logoSpriteOverride", &CompanionSprites::m_logoSpriteOverride)
        .Field("m_treatSpriteOverride", &CompanionSprites::m_treatSpriteOverride)
        .Field("m_shareSpriteOverride", &CompanionSprites::m_shareSpriteOverride)
        .Field("m_upsellBackgroundSprite", &CompanionSprites::m_upsellBackgroundSprite)
        .Field("m_upsellPrimarySprite", &CompanionSprites::m_upsellPrimarySprite);
}

void CompanionSpriteDefinitions::Describe(TypeBuilder<CompanionSpriteDefinitions>& type)
{
    type.Field("m_definitions", &CompanionSpriteDefinitions::m_definitions);
}

namespace
{

std::string PathOf(std::string_view folder, std::string_view usual, const std::string& instead)
{
    return StringUtils::Format("Assets/NotResources/{0}{1}.png", folder, instead.empty() ? usual : instead);
}

} // namespace

Sprite* CompanionSprites::Load(Cache& cache, std::string_view bundle, std::string_view path)
{
    if (!cache)
        cache = AssetBundleManager::Instance()->LoadAsset<Sprite>(bundle, path);
    return cache.get();
}

Sprite* CompanionSprites::BaseSprite() const
{
    return Load(m_loadedBaseSprite, "menu_ui",
                PathOf("Companions/UI/Base/", "companion_" + CompanionIndex, m_baseSpriteOverride));
}

Sprite* CompanionSprites::LogoSprite() const
{
    return Load(
        m_loadedLogoSprite, "ui",
        PathOf("Companions/UI/Logo/", "icon_companion_" + base::ToLowerAscii(CompanionName), m_logoSpriteOverride));
}

Sprite* CompanionSprites::TreatSprite() const
{
    return Load(m_loadedTreatSprite, "ui",
                PathOf("Companions/UI/Treats/", "companion_treat_" + CompanionIndex, m_treatSpriteOverride));
}

Sprite* CompanionSprites::ShareSprite() const
{
    return Load(m_loadedShareSprite, "ui",
                PathOf("Companions/UI/Share/", "Companion" + CompanionName, m_shareSpriteOverride));
}

Sprite* CompanionSprites::UpsellBackgroundSprite() const
{
    return Load(m_loadedUpsellBackgroundSprite, "ui", PathOf("", "", m_upsellBackgroundSprite));
}

Sprite* CompanionSprites::UpsellPrimarySprite() const
{
    return Load(m_loadedUpsellPrimarySprite, "menu_ui", PathOf("", "", m_upsellPrimarySprite));
}

void CompanionSprites::Unload()
{
    for (Cache* cache : {&m_loadedBaseSprite, &m_loadedLogoSprite, &m_loadedTreatSprite, &m_loadedShareSprite,
                         &m_loadedUpsellBackgroundSprite, &m_loadedUpsellPrimarySprite})
    {
        engine::Assets::Unload(cache->get());
        *cache = nullptr;
    }
}

void CompanionSpriteDefinitions::UnloadAll()
{
    for (CompanionSprites& sprites : m_definitions)
        sprites.Unload();
}
