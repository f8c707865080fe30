#pragma once

#include "engine/objects/Component.h"

#include <string_view>

class CompanionSpriteDefinitions;
class StageImageSpriteDefinitions;
class WeaponSpriteDefinitions;

/// Keeps the pictures of weapons, companions and stages while the player is in the menus. Elsewhere they are loaded
/// when somebody asks, and dropped with the next change of phase.
class SpritesDefinitionManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(SpritesDefinitionManager, engine::Component)

public:
    // Loaded on first use. A missing one is an InvalidOperationError.

    ::CompanionSpriteDefinitions& CompanionSpriteDefinitions();
    ::WeaponSpriteDefinitions& WeaponSpriteDefinitions();
    StageImageSpriteDefinitions& StageSpriteDefinitions();

    /// Loads those of weapons and companions, or drops all.
    void Cache(bool cache);
    void UnloadAll() { Cache(false); }

    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view scene);

protected:
    void OnCreate() override;

private:
    engine::Ref<::CompanionSpriteDefinitions> m_companionSpriteDefinitions;
    engine::Ref<::WeaponSpriteDefinitions> m_weaponSpriteDefinitions;
    engine::Ref<StageImageSpriteDefinitions> m_stageSpriteDefinitions;
};
