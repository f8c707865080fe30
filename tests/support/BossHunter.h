#pragma once

#include "support/ScriptedPlayer.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossStateManager.h"

/// The beginner, who also shoots at a boss while that can be hurt.
class BossHunter final : public ScriptedPlayer
{
protected:
    void Shoot(const engine::Vector3& me, float ahead, float aside) override
    {
        const auto boss = Boss::Instance();
        if (boss && !boss->StateManager()->CurrentState().IsImmune)
            m_keys.Drum(engine::Key::Space, m_frame++ % FramesBetweenShots < 2);
        else
            ScriptedPlayer::Shoot(me, ahead, aside);
    }

private:
    static constexpr int FramesBetweenShots = 12;
    int m_frame = 0;
};
