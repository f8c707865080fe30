/*
 * Switches bloom and ghost glow by the device's quality and gives the camera the effects of the
 * current character. OnStart settles bloom, turns the glow of the hands off and waits for
 * LevelLoaded. OnLevelLoaded then sets the glow if there are ghosts, and copies the character's
 * effects onto this object. SetAnimationTrigger works through an Animator that this copying may
 * have added, so before the level is loaded it may find none.
 */
#include "graphics/camera/CameraEffectManager.h"

#include "companions/CompanionQueries.h"
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/effects/Vignette.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/camera/BloomOptimized.h"
#include "graphics/camera/GhostGlow.h"
#include "graphics/quality/DeviceQualityManager.h"

using engine::SceneObject;

namespace
{

/// Adds to an object what a template has of that kind.
template <typename Part>
void CopyPart(const SceneObject& from, SceneObject& to)
{
    // The new part takes over the template's field values. A template without such a part adds
    // nothing.
    if (const Part* original = from.GetComponent<Part>())
        original->GetType().CopyFields(to.AddComponent<Part>(), original);
}

bool HasGhosts(const LevelDefinitionHeader* header)
{
    // An index below 1 means no companion and is not looked up. A Wraithbane level has ghosts
    // whoever comes along.
    const int index = Utils::GetCurrentLevelCompanion();
    const CompanionDefinition* companion = index >= 1 ? Utils::GetCompanionDefinition(index) : nullptr;
    return (companion && companion->IsCompanionGhost()) || (header && header->IsWraithbaneLevel());
}

} // namespace

void CameraEffectManager::Describe(engine::TypeBuilder<CameraEffectManager>& type)
{
    type.Field("m_ghostGlowPostProcess", &CameraEffectManager::m_ghostGlowPostProcess)
        .Field("m_worldGhostGlow", &CameraEffectManager::m_worldGhostGlow)
        .Field("m_ghostGlowMinQualitySetting", &CameraEffectManager::m_ghostGlowMinQualitySetting)
        .Field("m_bloomOptimised", &CameraEffectManager::m_bloomOptimised)
        .Field("m_bloomMinQualitySetting", &CameraEffectManager::m_bloomMinQualitySetting);
}

void CameraEffectManager::OnStart()
{
    GameContext::Instance()->InGameEventHub.LevelLoaded.Add(this, &CameraEffectManager::OnLevelLoaded);
    m_bloomOptimised->SetEnabled(DeviceQualityManager::CurrentQuality() >= m_bloomMinQualitySetting);
    m_ghostGlowPostProcess->SetEnabled(false);
}

void CameraEffectManager::OnLevelLoaded(const LevelDefinition&)
{
    const auto game = GameContext::Instance();
    // Once is enough: a second call would add the character's parts and children again.
    game->InGameEventHub.LevelLoaded.Remove(this, &CameraEffectManager::OnLevelLoaded);
    // The world's glow follows the answer for the hands, so here both go on or both stay off.
    // Without ghosts it is left as it was set up.
    if (HasGhosts(game->WorldManager->m_levelDefinitionHeader.get()))
        m_worldGhostGlow->SetEnabled(TurnOnGhostGlowEffects());
    LoadCharacterCameraEffects(CharacterDataManager::Current());
}

bool CameraEffectManager::TurnOnGhostGlowEffects()
{
    m_ghostGlowPostProcess->SetEnabled(DeviceQualityManager::CurrentQuality() >= m_ghostGlowMinQualitySetting);
    return m_ghostGlowPostProcess->Enabled();
}

void CameraEffectManager::LoadCharacterCameraEffects(CharacterData* character)
{
    if (!character || !character->m_cameraEffects.IsValid())
        return;
    SceneObject* effects = character->m_cameraEffects.Load(false);
    if (!effects)
        return;
    // Of the template's own object just these two parts are taken, while its children are copied
    // whole below.
    CopyPart<engine::Vignette>(*effects, *GetObject());
    CopyPart<engine::Animator>(*effects, *GetObject());
    for (const SceneObject* child : effects->Children())
        engine::Instantiate(*child, GetObject());
}

void CameraEffectManager::SetAnimationTrigger(std::string_view trigger) const
{
    // The Animator is optional among a character's effects, so without one the trigger is dropped
    // with a warning.
    if (auto* animator = GetComponent<engine::Animator>())
        animator->SetTrigger(trigger);
    else
        engine::Log::Warning("Cannot Call Player Camera Animation Trigger " + std::string(trigger) +
                             ", Current Character Camera Effects Do Not Include An Animator");
}
