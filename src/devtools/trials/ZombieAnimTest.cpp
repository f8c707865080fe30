/*
 * Switches a zombie between clip playback and an animator whenever m_useLegacy changes. OnUpdate
 * compares it with the setting applied last, so the walk is not restarted on each frame.
 */
#include "devtools/trials/ZombieAnimTest.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"

using engine::Animator;
using engine::ClipPlayer;
using engine::Inactive;

void ZombieAnimTest::Describe(engine::TypeBuilder<ZombieAnimTest>& type)
{
    type.Field("m_useLegacy", &ZombieAnimTest::m_useLegacy).Method("SetupAnimations", &ZombieAnimTest::SetupAnimations);
}

void ZombieAnimTest::OnUpdate()
{
    if (m_useLegacy == m_lastSetting)
        return;
    SetupAnimations(m_useLegacy);
    m_lastSetting = m_useLegacy;
}

void ZombieAnimTest::SetupAnimations(bool legacy)
{
    const engine::SceneObject& zombie = *GetObject();
    if (legacy)
    {
        if (auto* player = zombie.GetComponentInChildren<ClipPlayer>(Inactive::Include))
        {
            player->SetEnabled(true);
            player->Play("walk02");
        }
        return;
    }
    // All clip players are switched off before the animator starts, since both would otherwise
    // drive the same figure. The search includes inactive objects.
    for (ClipPlayer* player : zombie.GetComponentsInChildren<ClipPlayer>(Inactive::Include))
        player->SetEnabled(false);
    if (auto* animator = zombie.GetComponentInChildren<Animator>(Inactive::Include))
    {
        animator->SetEnabled(true);
        animator->Play("Walk");
    }
}
