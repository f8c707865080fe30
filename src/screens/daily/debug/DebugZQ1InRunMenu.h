#pragma once

#include "engine/objects/Component.h"

#include <vector>

class DebugCompanionSelectView;
class EquipWeaponItemUI;

/// Developers see during a run of the endgame variant what it can hand out, and have the next crate at once.
class DebugZQ1InRunMenu : public engine::Component
{
    ENGINE_TYPE(DebugZQ1InRunMenu, engine::Component)

public:
    void Display();
    void CollectNextWeapon();
    void CollectNextCompanion();

protected:
    void OnEnable() override { Display(); }

private:
    engine::Ref<EquipWeaponItemUI> m_weaponUITemplate;
    std::vector<engine::Ref<engine::SceneObject>> m_weaponSelectedListElements;
    engine::Ref<DebugCompanionSelectView> m_companionUITemplate;
    std::vector<engine::Ref<engine::SceneObject>> m_companionSelectedListElements;
};
