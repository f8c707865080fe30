#pragma once

#include "engine/objects/Component.h"

/// Lets a zombie walk by clips, or by an animator's states.
class ZombieAnimTest : public engine::Component
{
    ENGINE_TYPE(ZombieAnimTest, engine::Component)

public:
    void SetupAnimations(bool legacy);

protected:
    void OnStart() override { SetupAnimations(m_useLegacy); }
    void OnUpdate() override;

private:
    bool m_useLegacy = true; // by clips
    bool m_lastSetting = false;
};
