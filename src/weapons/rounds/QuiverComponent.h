#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

/// Shows the reserve as arrows, as far as there is room, and none on the string once the last has been shot.
class QuiverComponent : public WeaponComponent
{
    ENGINE_TYPE(QuiverComponent, WeaponComponent)

public:
    void OnEquip() override;
    void ReloadFinished() override { SetCount(m_currentQuiverCount - 1); }

protected:
    void OnLateUpdate() override;

private:
    void SetCount(int count);

    int m_quiverTotal = 4;
    std::vector<engine::Ref<engine::SceneObject>> m_arrowObjects;
    engine::Ref<engine::SceneObject> m_arrowOnString; // of the weapon's model
    int m_currentQuiverCount = 0;
    bool m_isEmpty = false;
};
