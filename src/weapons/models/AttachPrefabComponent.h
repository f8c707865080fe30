#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

/// Something that comes with the weapon, on it or on the player. It is gone when they die.
class AttachPrefabComponent : public WeaponComponent
{
    ENGINE_TYPE(AttachPrefabComponent, WeaponComponent)

public:
    enum class AttachTarget : int32_t
    {
        WeaponModel,
        PlayerPhysics,
    };
    ENUM_NAMES_IN_CLASS(AttachTarget, WeaponModel, PlayerPhysics)

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    void OnDestroy() override;

private:
    engine::Ref<engine::SceneObject> m_prefab;
    AttachTarget m_attachTo = AttachTarget::WeaponModel;
    engine::Ref<engine::SceneObject> m_instance;
};
