/*
 * Keeps the sprite names of each weapon and loads the pictures one by one when they are asked for.
 * WeaponSpriteDefinitions finds a weapon's entry by name, which the searches by index and by class
 * also end in, and the entry's getters load through a SpriteOnDemand for each picture. Loaded
 * sprites stay until Unload, which UnloadAll calls for each entry.
 */
#include "content/sprites/WeaponSpriteDefinitions.h"

#include "base/Sort.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Graphic.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using engine::Sprite;
using engine::TypeBuilder;

void WeaponSprites::Describe(TypeBuilder<WeaponSprites>& type)
{
    // Only names are registered. The loaded sprites are state of the running game and are not part
    // of the asset's fields.
    type.Field("m_weaponName", &WeaponSprites::m_weaponName)
        .Field("m_detailsSprite", &WeaponSprites::m_detailsSprite)
        .Field("m_detailsSpriteLocked", &WeaponSprites::m_detailsSpriteLocked)
        .Field("m_hudSprite", &WeaponSprites::m_hudSprite)
        .Field("m_partsIcon", &WeaponSprites::m_partsIcon)
        .Field("m_logoSmallSprite", &WeaponSprites::m_logoSmallSprite)
        .Field("m_logoDetailsSprite", &WeaponSprites::m_logoDetailsSprite)
        .Field("m_bluePrintSprite", &WeaponSprites::m_bluePrintSprite)
        .Field("m_skinSpritesFormat", &WeaponSprites::m_skinSpritesFormat)
        .Field("m_buildModel", &WeaponSprites::m_buildModel);
}

void WeaponLogoColorOverride::Describe(TypeBuilder<WeaponLogoColorOverride>& type)
{
    type.Field("m_logoSuffix", &WeaponLogoColorOverride::m_logoSuffix)
        .Field("m_color", &WeaponLogoColorOverride::m_color);
}

void WeaponSpriteDefinitions::Describe(TypeBuilder<WeaponSpriteDefinitions>& type)
{
    type.Field("m_logoColourOverrides", &WeaponSpriteDefinitions::m_logoColourOverrides)
        .Field("m_definitions", &WeaponSpriteDefinitions::m_definitions);
}

namespace
{

constexpr std::string_view WeaponsPath = "menu_ui:UI/Textures/Weapons/";

// The size serves only the error text, while the sheet is part of the path. A logo that stays
// missing is searched for and logged again on each call.
Sprite* LoadLogo(SpriteOnDemand& logo, std::string_view size, std::string_view sheet, const std::string& name)
{
    Sprite* sprite = logo.Load(StringUtils::Format("ui:UI/Textures/Logos/{0}/", sheet), name);
    if (!sprite)
        engine::Log::Error(StringUtils::Format(
            "{0} manufacturer logo not found: {1}, in sprite sheet: UI/Textures/Logos/{2}", size, name, sheet));
    return sprite;
}

} // namespace

// Const although it may load: the sprite holder is a cache that changes behind the const getters.
Sprite* WeaponSprites::DetailsSprite() const
{
    return m_loadedDetailsSprite.Load(WeaponsPath, m_detailsSprite);
}

Sprite* WeaponSprites::DetailsSpriteLocked() const
{
    return m_loadedDetailsSpriteLocked.Load(WeaponsPath, m_detailsSpriteLocked);
}

Sprite* WeaponSprites::HUDSprite() const
{
    return m_loadedHUDSprite.Load("ui:UI/Textures/Weapons/", m_hudSprite);
}

Sprite* WeaponSprites::PartsSprite() const
{
    return m_loadedPartsIcon.Load("ui:UI/Textures/Parts/", m_partsIcon);
}

Sprite* WeaponSprites::BluePrintSprite() const
{
    return m_loadedBluePrintSprite.Load("ui:UI/Textures/blueprints/", m_bluePrintSprite);
}

Sprite* WeaponSprites::LogoSmallSprite() const
{
    return LoadLogo(m_loadedLogoSmallSprite, "Small", "manufacturer_logos_short_atlas", m_logoSmallSprite);
}

Sprite* WeaponSprites::LogoDetailsSprite() const
{
    return LoadLogo(m_loadedLogoDetailsSprite, "Large", "manufacturer_logos_long_atlas", m_logoDetailsSprite);
}

Sprite* WeaponSprites::GetSkinSprite(int skinId) const
{
    // The index operator creates a holder for a new skin id, even if no sprite is found for it.
    // The format takes the id at {0}, so "rifle_{0}" with id 3 asks for "rifle_3".
    return m_skinSprites[skinId].Load("menu_ui:UI/Textures/Weapons/Skins/",
                                      StringUtils::Format(m_skinSpritesFormat, skinId));
}

engine::SceneObject* WeaponSprites::BuildModel() const
{
    // The model is not held here, so each call asks Assets again and Unload does not touch it.
    return engine::Assets::Load<engine::SceneObject>(
        StringUtils::Format("menu_weapons:UI/WeaponBuild/{0}", m_buildModel));
}

void WeaponSprites::Unload()
{
    // A new SpriteOnDemand member has to be added to this list, or its sprite outlives the
    // unloading.
    for (SpriteOnDemand* sprite :
         {&m_loadedDetailsSprite, &m_loadedDetailsSpriteLocked, &m_loadedHUDSprite, &m_loadedPartsIcon,
          &m_loadedLogoSmallSprite, &m_loadedLogoDetailsSprite, &m_loadedBluePrintSprite})
        sprite->Unload();
    // Skins are unloaded before the map is cleared, because SpriteOnDemand has no destructor that
    // would call Unload for them.
    for (auto& [skinId, sprite] : m_skinSprites)
        sprite.Unload();
    m_skinSprites.clear();
}

const WeaponSprites* WeaponSpriteDefinitions::FindByName(std::string_view weaponName) const
{
    // The pointer leads into m_definitions, so Add can invalidate it.
    const auto found = std::ranges::find(m_definitions, weaponName, &WeaponSprites::m_weaponName);
    return found != m_definitions.end() ? &*found : nullptr;
}

const WeaponSprites* WeaponSpriteDefinitions::FindById(int weaponIndex) const
{
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex);
    // Null stands both for an index without a weapon and for a weapon without an entry.
    return weapon ? FindByName(weapon->Name()) : nullptr;
}

const WeaponSprites* WeaponSpriteDefinitions::FindByClass(WeaponClass weaponClass) const
{
    // Works for entries whose name is exactly the text of the enum value.
    return FindByName(base::EnumToText(weaponClass));
}

Sprite* WeaponSpriteDefinitions::FindSkinByIds(int weaponIndex, int skinId) const
{
    const WeaponSprites* sprites = FindById(weaponIndex);
    return sprites ? sprites->GetSkinSprite(skinId) : nullptr;
}

std::optional<engine::Colour> WeaponSpriteDefinitions::GetLogoColorOverride(const WeaponSprites& sprites) const
{
    // The maker is recognised by the end of the large logo's name, and the first match wins. A
    // suffix "arms" placed before "firearms" would therefore hide the longer one, and an empty
    // suffix matches every name.
    for (const WeaponLogoColorOverride& maker : m_logoColourOverrides)
        if (sprites.m_logoDetailsSprite.ends_with(maker.m_logoSuffix))
            return maker.m_color;
    return std::nullopt;
}

void WeaponSpriteDefinitions::OverrideLogoColor(const WeaponSprites& sprites, engine::Graphic& image) const
{
    // Without an override the image keeps the colour it has, so a caller that reuses an image for
    // several weapons has to reset it.
    if (const auto colour = GetLogoColorOverride(sprites))
        image.SetColour(*colour);
}

void WeaponSpriteDefinitions::Add(const std::string& weaponName)
{
    // Keeps names unique among added entries, since FindByName would never reach a second one.
    if (FindByName(weaponName))
        return;
    m_definitions.emplace_back(weaponName);
    // The order is not needed by the searches, which are linear. Sorting moves entries, so
    // pointers and references obtained earlier no longer fit.
    base::StableSort(m_definitions,
                     [](const WeaponSprites& a, const WeaponSprites& b) { return a.m_weaponName < b.m_weaponName; });
}

// Releases the pictures but keeps the entries, so a later getter simply loads again.
// SpritesDefinitionManager calls this before it drops the asset.
void WeaponSpriteDefinitions::UnloadAll()
{
    for (WeaponSprites& sprites : m_definitions)
        sprites.Unload();
}
