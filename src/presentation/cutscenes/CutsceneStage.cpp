#include "presentation/cutscenes/CutsceneStage.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"

void CutsceneStage::Describe(engine::TypeBuilder<CutsceneStage>& type)
{
    type.Field("m_stageResource", &CutsceneStage::m_stageResource);
}

/// It lies below the model at first, so that it is warmed up along with that.
void CutsceneStage::OnCreate()
{
    if (const engine::SceneObject* stage = m_stageResource.Load(false))
        m_stage = engine::Instantiate(*stage, GetObject());
}

void CutsceneStage::OnLateUpdate()
{
    engine::SceneObject* player = GameContext::Instance()->PlayerMovement->GetObject();
    if (!m_stage || m_stage->ActiveSelf())
        return;
    m_stage->SetParent(player, engine::Keep::Local);
    m_stage->SetActive(true);
}

void CutsceneStage::OnDisable()
{
    if (m_stage)
        m_stage->SetActive(false);
}
