#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Sprite;
}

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
    using Cache = engine::Ref<engine::Sprite>;
    static engine::Sprite* Load(Cache& cache, std::string_view bundle, std::string_view path);

    mutable Cache m_loadedBaseSprite;
    mutable Cache m_loadedLogoSprite;
    mutable Cache m_loadedTreatSprite;
    mutable Cache m_loadedShareSprite;
    mutable Cache m_loadedUpsellBackgroundSprite;
    mutable Cache m_loadedUpsellPrimarySprite;
};

class CompanionSpriteDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(CompanionSpriteDefinitions, engine::DataAsset)

public:
    void UnloadAll();

    std::vector<CompanionSprites> m_definitions; // by companion index
};
