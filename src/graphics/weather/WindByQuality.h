#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"
#include "engine/picture/Renderer.h"

#include <cstdint>
#include <vector>

/// How finely trees move in the wind during a run. Each quality has one of its own.
class WindByQuality : public engine::Component
{
    ENGINE_TYPE(WindByQuality, engine::Component)

public:
    /// Of the shader's value "_WindQuality".
    enum class WindQuality : int32_t
    {
        None,
        Fastest, // all lean at once
        Fast,    // in waves
        Better,  // and gusts
        Best,    // and flutter
        Palm     // bends towards the top
    };
    ENUM_NAMES_IN_CLASS(WindQuality, None, Fastest, Fast, Better, Best, Palm)

    enum class BillboardWindQuality : int32_t
    {
        None,
        Fastest
    };
    ENUM_NAMES_IN_CLASS(BillboardWindQuality, None, Fastest)

protected:
    void OnStart() override;
    void OnDestroy() override { Restore(); }

private:
    void OnWorldManagerLoaded();
    void Apply();
    void ApplyTo(engine::Material& material);
    void ApplyTo(engine::Renderer& billboard);
    void Restore();
    WindQuality QualityFor(const engine::Material& material) const;

    WindQuality m_leavesQualityLevel = WindQuality::None;
    WindQuality m_frondsQualityLevel = WindQuality::None;
    WindQuality m_branchesQualityLevel = WindQuality::None;
    BillboardWindQuality m_billboardQualityLevel = BillboardWindQuality::None;

    /// What was changed, and the value it had.
    template <typename Changed>
    struct Original
    {
        engine::Ref<Changed> changed;
        float quality;
    };
    std::vector<Original<engine::Material>> m_processedMaterials;
    std::vector<Original<engine::Renderer>> m_processedBillboards;
    bool m_eventsAdded = false;
};
