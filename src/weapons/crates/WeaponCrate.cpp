/*
 * Prepares a pooled crate for each of its lives. On activation it drops what the life before left
 * behind and asks the WeaponCrateManager what it carries; in the endgame that call comes back
 * through ShowCompanion to swap the model.
 */
#include "weapons/crates/WeaponCrate.h"

#include "engine/objects/Objects.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "weapons/crates/WeaponCrateManager.h"

using engine::TypeBuilder;

void WeaponCrate::WeaponChoice::Describe(TypeBuilder<WeaponChoice>& type)
{
    type.Field("m_weaponResourcePath", &WeaponChoice::m_weaponResourcePath);
}

void WeaponCrate::Describe(TypeBuilder<WeaponCrate>& type)
{
    type.Field("m_weaponChoices", &WeaponCrate::m_weaponChoices)
        .Field("m_weaponResourcePath", &WeaponCrate::m_weaponResourcePath)
        .Field("m_crateContentsOverride", &WeaponCrate::m_crateContentsOverride)
        .Field("m_crateType", &WeaponCrate::m_crateType)
        .Field("m_crateRenderers", &WeaponCrate::m_crateRenderers);
}

void WeaponCrate::ShowCompanion(const engine::SceneObject* visuals)
{
    engine::Destroy(m_companion.get()); // of the crate's life before
    m_companion = visuals ? engine::Instantiate(*visuals, GetObject()) : nullptr;
    for (const auto& renderer : m_crateRenderers)
        renderer->GetObject()->SetActive(!visuals);
}

void WeaponCrate::OnActivated()
{
    // SetContentsOverride may have changed this in an earlier life. An override for the new life
    // must therefore be set after the activation, or it is lost here.
    m_crateContentsOverride = m_ownContentsOverride;
    if (const auto& crates = GameContext::Instance()->WeaponCrateManager)
        m_weaponResourcePath = crates->GetCrateContents(*this);
}
