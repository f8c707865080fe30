/*
 * Writes a wind quality into the materials and billboards of the trees it finds, and keeps the old
 * values for Restore. Apply runs at the start and after each load of a world manager, when new
 * trees may have come; what is listed already is skipped. Restore runs when a run is completed,
 * when the player dies and when the component is destroyed.
 */
#include "graphics/weather/WindByQuality.h"

#include "base/Errors.h"
#include "engine/objects/Objects.h"
#include "engine/picture/BillboardRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "graphics/weather/Tree.h"
#include "graphics/weather/Wind.h"
#include "player/dying/PlayerDeath.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace
{

constexpr engine::ShaderValueId WindQualityId("_WindQuality");

} // namespace

void WindByQuality::Describe(engine::TypeBuilder<WindByQuality>& type)
{
    type.Field("m_leavesQualityLevel", &WindByQuality::m_leavesQualityLevel)
        .Field("m_frondsQualityLevel", &WindByQuality::m_frondsQualityLevel)
        .Field("m_branchesQualityLevel", &WindByQuality::m_branchesQualityLevel)
        .Field("m_billboardQualityLevel", &WindByQuality::m_billboardQualityLevel);
}

void WindByQuality::OnStart()
{
    WorldManager::WorldManagerLoaded.Add(this, &WindByQuality::OnWorldManagerLoaded);
    Apply();
}

void WindByQuality::OnWorldManagerLoaded()
{
    // The load event can come more than once, but the handlers below must be added only once, or
    // Restore would run several times for one event.
    if (!std::exchange(m_eventsAdded, true))
    {
        const auto game = GameContext::Instance();
        game->GameModeManager->OnRunCompleted.Add(this, &WindByQuality::Restore);
        game->PlayerDeath->OnPlayerDeath.Add(this,
                                             [this](PlayerDeath::PlayerDeathType, ZombieBehaviour*) { Restore(); });
    }
    Apply();
}

void WindByQuality::Apply()
{
    using engine::Inactive;
    // On low quality the bend is set to 0 for everything in the wind, whatever qualities the trees
    // get below.
    WindZone::Show(DeviceQualityManager::CurrentQuality() != QualitySetting::Low);
    for (const Tree* tree : engine::FindComponents<Tree>(Inactive::Include)) // most still wait in their pools
    {
        if (engine::Material* material = tree->Material())
            ApplyTo(*material);
        for (auto* form : tree->GetObject()->GetComponentsInChildren<engine::BillboardRenderer>(Inactive::Include))
            ApplyTo(*form);
    }
}

void WindByQuality::ApplyTo(engine::Material& material)
{
    // Trees can share a material. On a second visit it would already hold the new value, and that
    // would be listed as the original: if 3 was changed to 1, Restore would have both 3 and 1, and
    // end with 1.
    if (std::ranges::any_of(m_processedMaterials, [&](const auto& original) { return original.changed == &material; }))
        return;
    // Comes before the material is listed or changed, so an error over its name leaves it as it
    // was.
    const WindQuality quality = QualityFor(material);
    m_processedMaterials.push_back({&material, material.Values().GetFloat(WindQualityId)});
    material.Values().Set(WindQualityId, static_cast<float>(quality));
}

void WindByQuality::ApplyTo(engine::Renderer& billboard)
{
    if (std::ranges::any_of(m_processedBillboards,
                            [&](const auto& original) { return original.changed == &billboard; }))
        return;
    // This is a copy, unlike a material's values, which are changed in place; without SetValues at
    // the end the billboard would not get the new quality.
    engine::ShaderValues values = billboard.Values();
    m_processedBillboards.push_back({&billboard, values.GetFloat(WindQualityId)});
    values.Set(WindQualityId, static_cast<float>(m_billboardQualityLevel));
    billboard.SetValues(std::move(values));
}

WindByQuality::WindQuality WindByQuality::QualityFor(const engine::Material& material) const
{
    const std::string_view name = material.Name();
    // Case and underscore count: "Leaves_Oak" gets the quality of leaves, but "leaves_Oak" and
    // "LeavesOak" match nothing and end in the error.
    if (name.starts_with("Leaves_"))
        return m_leavesQualityLevel;
    if (name.starts_with("Fronds_"))
        return m_frondsQualityLevel;
    if (name.starts_with("Branches_"))
        return m_branchesQualityLevel;
    throw base::Error("Trees Should Only Have Materials named starting with Leaves, Fronds or Branches: " +
                      material.Path());
}

// Materials and billboards that are gone by now are skipped. Running again, as on destruction
// after a death, writes the same old values once more.
void WindByQuality::Restore()
{
    for (const auto& [material, quality] : m_processedMaterials)
        if (material)
            material->Values().Set(WindQualityId, quality);
    for (const auto& [billboard, quality] : m_processedBillboards)
        if (billboard)
        {
            engine::ShaderValues values = billboard->Values();
            values.Set(WindQualityId, quality);
            billboard->SetValues(std::move(values));
        }
}
