#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

namespace engine
{
class Renderer;
}

/// Cases that stay in the drum when they are fired, and come out all at once in the reload.
class ShellDisplayRevolverComponent : public WeaponComponent
{
    ENGINE_TYPE(ShellDisplayRevolverComponent, WeaponComponent)

public:
    /// The old cases are out: shows the rounds that go in.
    void ResetDisplay();

    void OnInitialEquip() override;
    void ReloadStart() override;

protected:
    void OnUpdate() override;

private:
    void Show(int count) const;

    std::vector<engine::Ref<engine::Renderer>> m_shellObjects;
    int m_highestBulletTotal = 0; // since the drum was last emptied
};
