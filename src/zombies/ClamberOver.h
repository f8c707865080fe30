#pragma once

#include "zombies/ZombieTrigger.h"

/// On a long wall, fence or jetty, which runs along its Z: the dead that cross it are seen on top of it, not inside.
/// Their places stay, and with them who reaches the player, and when. Whoever dies there falls beside it, unless it
/// lies across the road.
class ClamberOver : public ZombieTrigger
{
    ENGINE_TYPE(ClamberOver, ZombieTrigger)

protected:
    void OnUpdate() override;
    void OnLeft(ZombieBehaviour& zombie) override;

private:
    float HeightFor(const ZombieBehaviour& zombie) const;

    float m_height = 1.0f;    // metres, above where they walk
    float m_halfWidth = 0.3f; // metres, of its top
    bool m_isLevel = false;   // the height is its top's above its own place, however the ground rises beside it
};
