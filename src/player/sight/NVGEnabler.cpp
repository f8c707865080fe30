/*
 * Shows its object in one of the two night vision states and hides it in the other. OnStart
 * collects the particle groups above it, then listens to the effect's switch; Apply does the work,
 * once at the start and again when the effect reports a switch.
 */
#include "player/sight/NVGEnabler.h"

#include "engine/picture/effects/NightVision.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/particles/ParticleGroup.h"
#include "player/sight/NightVisionControl.h"
#include "player/sight/PlayerCamera.h"

void NVGEnabler::Describe(engine::TypeBuilder<NVGEnabler>& type)
{
    type.Field("m_activeAtNVGState", &NVGEnabler::m_activeAtNVGState);
}

void NVGEnabler::OnStart()
{
    for (ParticleGroup* group : GetObject()->GetComponentsInParents<ParticleGroup>())
        m_particleGroups.emplace_back(group);
    const auto game = GameContext::Instance();
    if (const auto* control = game && game->PlayerCamera ? game->PlayerCamera->NightVisionControl() : nullptr)
        control->NightVisionEffect()->OnSwitched.Add(this, &NVGEnabler::Apply);
    Apply(false);
}

void NVGEnabler::Apply(bool nightVisionOn)
{
    // On with true, or off with false, makes it active; a mixed pair hides it.
    GetObject()->SetActive(nightVisionOn == m_activeAtNVGState);
    if (GetObject()->ActiveSelf())
        return;
    for (const auto& group : m_particleGroups)
        if (group)
            group->RemoveSystemsOn(*GetObject());
}
