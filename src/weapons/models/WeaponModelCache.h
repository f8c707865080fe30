#pragma once

#include "engine/objects/SceneObject.h"

#include <map>
#include <vector>

class WeaponDefinition;

/// The models of all weapons that a run may show, made while the level loads: taking a weapon out never has to wait.
/// Models that nobody holds lie switched off under a holder.
class WeaponModelCache
{
public:
    void Initialise(const std::vector<WeaponDefinition*>& weapons);
    /// Frees the models and what only they need.
    void Destroy();

    /// Nothing when it is there already.
    void AddToCache(const WeaponDefinition& weapon);
    bool InCache(const WeaponDefinition& weapon) const { return m_weaponCache.contains(&weapon); }
    /// Switched on. Weapons that are missing are added, which may stall the run; none when there is no model.
    engine::SceneObject* GetFromCache(const WeaponDefinition& weapon);
    /// In its first pose again.
    void ReturnToCache(const WeaponDefinition& weapon);

    int NumEntries() const { return static_cast<int>(m_weaponCache.size()); }

private:
    engine::Ref<engine::SceneObject> m_parent;
    std::map<const WeaponDefinition*, engine::Ref<engine::SceneObject>> m_weaponCache;
};
