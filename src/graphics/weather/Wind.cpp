/*
 * Turns the strengths of the current wind zone, the waves and the show switch into two global
 * shader values. Every change ends in Blow, which writes both vectors anew. The zone enabled last
 * is the current one. Waves and switch are kept outside the zones, so they outlast a zone and hold
 * for the next.
 */
#include "graphics/weather/Wind.h"

#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"

using engine::Vector4;

namespace
{

constexpr engine::ShaderValueId WindId("_Wind");
constexpr engine::ShaderValueId GustsId("_WindGusts");

WindZone::Waves g_waves;
bool g_isShown = true;

constexpr float BendOfABreeze = 0.09f; // metres, a metre above the root
constexpr float WavesPerMetre = 0.09f;
constexpr float WavesPerSecond = 0.45f;
constexpr float Flutter = 0.16f; // of the bend

} // namespace

void WindZone::Describe(engine::TypeBuilder<WindZone>& type)
{
    type.Field("m_windMain", &WindZone::m_windMain)
        .Field("m_windTurbulence", &WindZone::m_windTurbulence)
        .Field("m_windPulseMagnitude", &WindZone::m_windPulseMagnitude)
        .Field("m_windPulseFrequency", &WindZone::m_windPulseFrequency);
}

void WindZone::OnEnable()
{
    s_current = this;
    Blow();
}

// A zone that another has replaced must not take away the other's wind. s_current still points
// here afterwards, which is why Set and BlowAnew ask Enabled() first.
void WindZone::OnDisable()
{
    if (s_current == this)
        engine::Picture::GlobalValues().Remove(WindId);
}

// The value is kept even while the zone is disabled or not current; OnEnable publishes it later.
void WindZone::Set(float& value, float to)
{
    value = to;
    if (s_current == this && Enabled())
        Blow();
}

void WindZone::SetWaves(const Waves& waves)
{
    g_waves = waves;
    BlowAnew();
}

void WindZone::Show(bool show)
{
    g_isShown = show;
    BlowAnew();
}

void WindZone::BlowAnew()
{
    if (s_current && s_current->Enabled())
        s_current->Blow();
}

void WindZone::Blow() const
{
    engine::ShaderValues& values = engine::Picture::GlobalValues();
    // With a main strength of 2 and bending of 1.5 the bend is 0.09 * 2 * 1.5 = 0.27 metres. Size
    // divides: 2 gives 0.045 waves a metre, so each is twice as long, and it must not be 0.
    values.Set(WindId,
               Vector4(g_isShown ? BendOfABreeze * m_windMain * g_waves.bending : 0.0f, WavesPerMetre / g_waves.size,
                       WavesPerSecond * g_waves.speed, Flutter * m_windTurbulence));
    values.Set(GustsId, Vector4(m_windPulseMagnitude, m_windPulseFrequency, 0, 0));
}

void WindEffector::Describe(engine::TypeBuilder<WindEffector>& type)
{
    type.Field("m_windZone", &WindEffector::m_windZone)
        .Method("SetWindMain", &WindEffector::SetWindMain)
        .Method("SetWindTurbulence", &WindEffector::SetWindTurbulence)
        .Method("SetWindPulseMagnitude", &WindEffector::SetWindPulseMagnitude)
        .Method("SetWindPulseFrequency", &WindEffector::SetWindPulseFrequency);
}

WindZone* WindEffector::WindZone()
{
    // Searches again on each call until a zone is found; without one the setters do nothing.
    if (!m_windZone)
        m_windZone = engine::FindComponent<::WindZone>();
    return m_windZone.get();
}

void WindEffector::SetWindMain(float value)
{
    if (::WindZone* zone = WindZone())
        zone->SetMain(value);
}

void WindEffector::SetWindTurbulence(float value)
{
    if (::WindZone* zone = WindZone())
        zone->SetTurbulence(value);
}

void WindEffector::SetWindPulseMagnitude(float value)
{
    if (::WindZone* zone = WindZone())
        zone->SetPulseMagnitude(value);
}

void WindEffector::SetWindPulseFrequency(float value)
{
    if (::WindZone* zone = WindZone())
        zone->SetPulseFrequency(value);
}
