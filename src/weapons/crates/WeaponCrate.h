#pragma once

#include "content/spawning/CrateContentsOverride.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"

#include <string>
#include <vector>

namespace engine
{
class MeshRenderer;
}

/// A crate that the player collects by running into it. Most hold what WeaponCrateManager draws once they are
/// collected; one that was placed by hand may carry a weapon.
class WeaponCrate : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(WeaponCrate, PoolGameObjectBehaviour)

public:
    using CrateTypeEnum = CompetitiveEndgameModeManager::CrateRandomEntry::CrateTypeEnum;

    struct WeaponChoice : WeightedOption
    {
        ENGINE_RECORD(WeaponChoice, WeightedOption)

        std::string m_weaponResourcePath; // a weapon's name
    };

    const std::vector<WeaponChoice>& WeaponChoices() const { return m_weaponChoices; }
    const std::string& WeaponResourcePath() const { return m_weaponResourcePath; }
    const CrateContentsOverride& ContentsOverride() const { return m_crateContentsOverride; }
    /// For this life of the crate.
    void SetContentsOverride(const CrateContentsOverride& contents) { m_crateContentsOverride = contents; }
    /// In the endgame, where a companion may wait in its place.
    CrateTypeEnum CrateType() const { return m_crateType; }
    void SetCrateType(CrateTypeEnum type) { m_crateType = type; }
    /// In place of the crate's own model, which comes back with none.
    void ShowCompanion(const engine::SceneObject* visuals);

    void OnActivated() override;

protected:
    void OnCreate() override { m_ownContentsOverride = m_crateContentsOverride; }

private:
    std::vector<WeaponChoice> m_weaponChoices;
    std::string m_weaponResourcePath; // that it carries now; empty for none
    CrateContentsOverride m_crateContentsOverride;
    CrateContentsOverride m_ownContentsOverride; // of the template
    CrateTypeEnum m_crateType = CrateTypeEnum::Weapon;
    std::vector<engine::Ref<engine::MeshRenderer>> m_crateRenderers;
    engine::Ref<engine::SceneObject> m_companion; // its visuals
};
