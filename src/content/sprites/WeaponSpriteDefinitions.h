#pragma once

#include "content/sprites/SpriteOnDemand.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Graphic;
class SceneObject;
class Sprite;
} // namespace engine

/// The pictures of a weapon. Content names them; each is loaded when it is first shown.
class WeaponSprites
{
    ENGINE_RECORD(WeaponSprites)

public:
    WeaponSprites() = default;
    explicit WeaponSprites(std::string weaponName) : m_weaponName(std::move(weaponName)) {}

    engine::Sprite* DetailsSprite() const;
    engine::Sprite* DetailsSpriteLocked() const;
    engine::Sprite* HUDSprite() const;
    engine::Sprite* PartsSprite() const;
    engine::Sprite* BluePrintSprite() const;
    // The maker's logo
    engine::Sprite* LogoSmallSprite() const;
    engine::Sprite* LogoDetailsSprite() const;
    /// By the skin's number within the weapon.
    engine::Sprite* GetSkinSprite(int skinId) const;
    /// The template that the player builds the weapon from.
    engine::SceneObject* BuildModel() const;

    void Unload();

    std::string m_weaponName; // of its definition
    std::string m_detailsSprite;
    std::string m_detailsSpriteLocked;
    std::string m_hudSprite;
    std::string m_partsIcon;
    std::string m_logoSmallSprite;
    std::string m_logoDetailsSprite;
    std::string m_bluePrintSprite;
    std::string m_skinSpritesFormat; // takes the skin's number
    std::string m_buildModel;

private:
    mutable SpriteOnDemand m_loadedDetailsSprite;
    mutable SpriteOnDemand m_loadedDetailsSpriteLocked;
    mutable SpriteOnDemand m_loadedHUDSprite;
    mutable SpriteOnDemand m_loadedPartsIcon;
    mutable SpriteOnDemand m_loadedLogoSmallSprite;
    mutable SpriteOnDemand m_loadedLogoDetailsSprite;
    mutable SpriteOnDemand m_loadedBluePrintSprite;
    mutable std::map<int, SpriteOnDemand> m_skinSprites;
};

/// Gives the logos of a maker a colour.
struct WeaponLogoColorOverride
{
    ENGINE_RECORD(WeaponLogoColorOverride)

    std::string m_logoSuffix; // how the names of the large logos end
    engine::Colour m_color = engine::Colour::White();
};

class WeaponSpriteDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(WeaponSpriteDefinitions, engine::DataAsset)

public:
    // None when there are no pictures of such a weapon.

    const WeaponSprites* FindByName(std::string_view weaponName) const;
    const WeaponSprites* FindById(int weaponIndex) const;
    /// For pictures that stand for a whole class, and bear its name.
    const WeaponSprites* FindByClass(WeaponClass weaponClass) const;
    engine::Sprite* FindSkinByIds(int weaponIndex, int skinId) const;

    std::optional<engine::Colour> GetLogoColorOverride(const WeaponSprites& sprites) const;
    /// Leaves the image as it is when the maker has no colour of its own.
    void OverrideLogoColor(const WeaponSprites& sprites, engine::Graphic& image) const;

    /// Unless the weapon is there; the list is in the order of the names.
    void Add(const std::string& weaponName);
    void UnloadAll();

    std::vector<WeaponLogoColorOverride> m_logoColourOverrides; // the first that fits counts
    std::vector<WeaponSprites> m_definitions;
};
