#include "tutorial/steps/FirstStageNUFUI.h"

#include "engine/types/TypeBuilder.h"

void FirstStageNUFUI::Describe(engine::TypeBuilder<FirstStageNUFUI>& type)
{
    type.Field("m_nufShoot", &FirstStageNUFUI::m_nufShoot).Field("m_nufMove", &FirstStageNUFUI::m_nufMove);
}

void FirstStageNUFUI::OnStart()
{
    m_nufShoot->SetActive(false);
    m_nufMove->SetActive(false);
}
