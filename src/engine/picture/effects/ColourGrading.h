#pragma once

#include "engine/picture/Texture.h"
#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// Exchanges the picture's colours by a lookup texture: a strip of as many squares as each is high, blue from left to
/// right, red across and green up each square.
class ColourGrading final : public ScreenEffect
{
    ENGINE_TYPE(ColourGrading, ScreenEffect)

public:
    const Texture* Lookup() const { return m_lookup.get(); }
    void SetLookup(Texture* lookup) { m_lookup = lookup; }
    /// 0 leaves the picture as it is, 1 shows the exchanged colours only.
    float Contribution() const { return m_contribution; }
    void SetContribution(float contribution) { m_contribution = contribution; }

    /// Whether places in the level may change the contribution. Only kept here, for those who do it.
    bool VolumeBlending() const { return m_volumeBlending; }
    void SetVolumeBlending(bool enabled) { m_volumeBlending = enabled; }

    /// Goes over to other colours within this time, until the override ends.
    void Override(Texture* lookup, float contribution, float seconds);
    /// Goes back within this time; does nothing without an override.
    void EndOverride(float seconds);

    void AddTo(ScreenEffects& effects) const override;

protected:
    void OnUpdate() override;

private:
    Ref<Texture> m_lookup;
    float m_contribution = 0.0f;
    bool m_volumeBlending = true;

    Ref<Texture> m_overrideLookup;
    float m_overrideContribution = 0.0f;
    float m_overrideShare = 0.0f; // 0 none, 1 all of it
    float m_overrideSpeed = 0.0f; // share a second
};

} // namespace engine
