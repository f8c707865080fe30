#include "content/colours/MasterColourItem.h"

#include "engine/controls/Graphic.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"

void MasterColourItem::Describe(engine::TypeBuilder<MasterColourItem>& type)
{
    type.Field("m_masterColour", &MasterColourItem::m_masterColour)
        .Field("m_materialParameter", &MasterColourItem::m_materialParameter);
}

void MasterColourItem::OnStart()
{
    const auto game = GameContext::Instance();
    if (game && game->MasterColourList)
        ApplyColour(game->MasterColourList->GetColour(m_masterColour));
}

void MasterColourItem::ApplyColour(const MasterColourList::MasterColour& colour)
{
    if (auto* graphic = GetObject()->GetComponent<engine::Graphic>())
        graphic->SetColour(GetNewColour(graphic->GetColour(), colour));
    else if (auto* particles = GetObject()->GetComponent<engine::ParticleSystem>())
        particles->SetStartColour(GetNewColour(particles->StartColour(), colour));
    else if (const auto* renderer = GetObject()->GetComponent<engine::Renderer>())
        if (engine::Material* material = renderer->SharedMaterial())
        {
            const engine::ShaderValueId parameter(m_materialParameter);
            material->Values().Set(parameter, GetNewColour(material->Values().GetColour(parameter), colour));
        }
}

engine::Colour MasterColourItem::GetNewColour(const engine::Colour& existing,
                                              const MasterColourList::MasterColour& colour)
{
    const engine::Colour& own = colour.m_colour;
    return {own.r, own.g, own.b, colour.m_overrideAlpha ? own.a : existing.a};
}
