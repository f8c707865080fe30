/*
 * Loads three sprite definition assets on demand and lends them out by reference. OnCreate
 * publishes the manager in the game context and subscribes to phase changes; each change then
 * calls Cache, which preloads for the menu phase and drops everything for another. References from
 * the getters should not be kept across a phase change.
 */
#include "content/sprites/SpritesDefinitionManager.h"

#include "base/Errors.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "engine/assets/Assets.h"
#include "game/GameContext.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

namespace
{

template <typename T>
T& Hold(engine::Ref<T>& held, std::string_view name, const char* whatIsMissing)
{
    if (!held)
        held = engine::Assets::Load<T>(name);
    if (!held)
        throw base::InvalidOperationError(whatIsMissing);
    return *held;
}

template <typename T>
void Drop(engine::Ref<T>& held)
{
    // Definitions that have an UnloadAll release their own sprites first, while the reference
    // still leads to them. For other types this branch is not compiled.
    if constexpr (requires { held->UnloadAll(); })
        if (held)
            held->UnloadAll();
    engine::Assets::Unload(held.get());
    held = nullptr;
}

} // namespace

void SpritesDefinitionManager::OnCreate()
{
    const auto game = GameContext::Instance();
    game->SpritesDefinitionManager = this;
    // The UI manager must already be in the context, since it is used at once.
    game->UIManager->OnPhaseChangeBegin.Add(this, &SpritesDefinitionManager::OnPhaseChangeBegin);
}

CompanionSpriteDefinitions& SpritesDefinitionManager::CompanionSpriteDefinitions()
{
    return Hold(m_companionSpriteDefinitions, "ui:CompanionSpriteDefinition",
                "Could not find Companion Sprite Definitions");
}

WeaponSpriteDefinitions& SpritesDefinitionManager::WeaponSpriteDefinitions()
{
    return Hold(m_weaponSpriteDefinitions, "ui:WeaponSpriteDefinitions", "Could not find Weapon Sprite Definitions");
}

StageImageSpriteDefinitions& SpritesDefinitionManager::StageSpriteDefinitions()
{
    return Hold(m_stageSpriteDefinitions, "menu_ui:StageImageSpriteDefinitions",
                "Could not find Stage Sprite Definitions");
}

void SpritesDefinitionManager::Cache(bool cache)
{
    if (cache)
    {
        // Called only for the loading; a missing asset throws from here, through the phase change
        // handler. Stage pictures wait for their first request.
        CompanionSpriteDefinitions();
        WeaponSpriteDefinitions();
        return;
    }
    Drop(m_companionSpriteDefinitions);
    Drop(m_weaponSpriteDefinitions);
    Drop(m_stageSpriteDefinitions);
}

void SpritesDefinitionManager::OnPhaseChangeBegin(std::string_view phase, bool, std::string_view)
{
    Cache(phase == Constants::MenuPhaseName);
}
