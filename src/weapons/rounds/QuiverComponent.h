#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

/// Shows the reserve as arrows, as far as there is room.
class QuiverComponent : public WeaponComponent
{
    ENGINE_TYPE(QuiverComponent, WeaponComponent)

public:
    void OnEquip() override;
    void ReloadFinished() override { SetCount(m_currentQuiverCount - 1); }

private:
    void SetCount(int count);

    int m_quiverTotal = 4;
    std::vector<engine::Ref<engine::SceneObject>> m_arrowObjects;
    int m_currentQuiverCount = 0;
};
