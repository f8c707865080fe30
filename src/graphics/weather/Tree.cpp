/*
 * When created, gives one shared material to all renderers under the tree, inactive ones included,
 * so a later change to it reaches every form.
 */
#include "graphics/weather/Tree.h"

#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"

void Tree::Describe(engine::TypeBuilder<Tree>& type)
{
    type.Field("m_material", &Tree::m_material);
}

void Tree::OnCreate()
{
    for (engine::Renderer* form : GetObject()->GetComponentsInChildren<engine::Renderer>(engine::Inactive::Include))
    {
        form->SetSharedMaterial(m_material.get());
        form->SetGivesWay(true);
    }
}
