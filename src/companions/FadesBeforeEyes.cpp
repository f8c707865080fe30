/*
 * Fades a companion's models out as it nears the player, and back in as it moves away. The
 * renderers are collected once at the start; each late update then works out the share to be seen
 * and writes it to their materials only if it changed.
 */
#include "companions/FadesBeforeEyes.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Renderer.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"

#include <utility>

namespace
{

constexpr engine::ShaderValueId ShareSeenId("_DitherValue");

} // namespace

void FadesBeforeEyes::OnStart()
{
    // Inactive ones are included, because a model switched on later would otherwise never fade.
    for (engine::Renderer* model : GetObject()->GetComponentsInChildren<engine::Renderer>(engine::Inactive::Include))
        m_models.emplace_back(model);
}

void FadesBeforeEyes::OnLateUpdate()
{
    const float seen = ShareSeen();
    if (std::exchange(m_seen, seen) == seen)
        return;
    for (const auto& model : m_models)
    {
        if (!model->SharedMesh())
            continue; // the shade below the feet, smoke and blood are no models
        // The renderer's own material, so that others with the same shared one do not fade along.
        engine::Material& material = model->OwnMaterial();
        material.SetKeyword("FADES", seen < 1.0f);
        material.Values().Set(ShareSeenId, seen);
    }
}

float FadesBeforeEyes::ShareSeen() const
{
    constexpr float Gone = 0.8f; // metres from the player
    constexpr float Full = 1.6f;
    const auto game = GameContext::Instance();
    const auto* companion = GetComponent<CompanionBehaviour>();
    const bool isShown =
        companion->State() == CompanionState::LastChanceAttacking || game->CutsceneManager->IsPlayingCutscene();
    if (isShown || !game->PlayerMovement)
        return 1.0f;
    const engine::Vector3 offset = Transform().Position() - game->PlayerMovement->Transform().Position();
    // Height does not count. At 0.8 metres the share is 0, at 1.2 it is 0.5 and at 1.6 it is 1.
    return engine::InverseLerp(Gone, Full, offset.XZ().Length());
}
