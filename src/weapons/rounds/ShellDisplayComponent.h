#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

/// Shells on the model that go one by one, from the first on.
class ShellDisplayComponent : public WeaponComponent
{
    ENGINE_TYPE(ShellDisplayComponent, WeaponComponent)

public:
    /// As many as the clip holds now.
    void RefreshShellState();
    /// As many as the next clip will hold.
    void ReloadShells();

    void OnInitialEquip() override;
    void OnEquip() override;
    void ReloadStart() override { SetReleased(0); }
    void ReloadFinished() override { ReloadShells(); }
    void OnAmmoCollected() override;

private:
    void InitialSetup();
    void Show(int count) const;
    static void SetReleased(int count);

    std::vector<engine::Ref<engine::SceneObject>> m_shellObjects;
    bool m_resetOnDraw = false;
    int m_startingCount = 0; // of this clip
    bool m_setup = false;
};
