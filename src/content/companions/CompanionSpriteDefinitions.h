#pragma once

#include "content/sprites/SpriteOnDemand.h"
#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// The pictures of a companion, loaded when they are first shown. Most are named after the companion.
class CompanionSprites
{
    ENGINE_RECORD(CompanionSprites)

public:
    engine::Sprite* BaseSprite() const;
    engine::Sprite* LogoSprite() const;
    engine::Sprite* TreatSprite() const;
    engine::Sprite* ShareSprite() const;
    engine::Sprite* UpsellBackgroundSprite() const;
    engine::Sprite* UpsellPrimarySprite() const;
    void Unload();

    std::string CompanionName;
    std::string CompanionIndex; // two digits
    // Pictures in place of those that are named after it.
    std::string m_baseSpriteOverride;
    std::string m_logoSpriteOverride;
    std::string m_treatSpriteOverride;
    std::string m_shareSpriteOverride;
    // Paths of pictures that only some have.
    std::string m_upsellBackgroundSprite;
    std::string m_upsellPrimarySprite;

private:
    mutable SpriteOnDemand m_loadedBaseSprite;
    mutable SpriteOnDemand m_loadedLogoSprite;
    mutable SpriteOnDemand m_loadedTreatSprite;
    mutable SpriteOnDemand m_loadedShareSprite;
    mutable SpriteOnDemand m_loadedUpsellBackgroundSprite;
    mutable SpriteOnDemand m_loadedUpsellPrimarySprite;
};

class CompanionSpriteDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(CompanionSpriteDefinitions, engine::DataAsset)

public:
    void UnloadAll();

    std::vector<CompanionSprites> m_definitions; // by companion index
};
