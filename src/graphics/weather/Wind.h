#pragma once

#include "engine/objects/Component.h"

/// Blows over the whole level, and bends whatever models mark with "sway".
class WindZone : public engine::Component
{
    ENGINE_TYPE(WindZone, engine::Component)

public:
    /// How grass waves under a light; 1 each is the usual breeze.
    struct Waves
    {
        float speed = 1.0f;
        float size = 1.0f;
        float bending = 1.0f;
    };

    void SetMain(float strength) { Set(m_windMain, strength); }
    void SetTurbulence(float strength) { Set(m_windTurbulence, strength); }
    void SetPulseMagnitude(float share) { Set(m_windPulseMagnitude, share); }
    void SetPulseFrequency(float gustsPerSecond) { Set(m_windPulseFrequency, gustsPerSecond); }

    static void SetWaves(const Waves& waves);
    /// Whether anything moves in it; at first all does.
    static void Show(bool show);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Set(float& value, float to);
    static void BlowAnew();
    void Blow() const;

    float m_windMain = 1.0f;           // 1 is a breeze
    float m_windTurbulence = 1.0f;     // how much single blades flutter
    float m_windPulseMagnitude = 0.5f; // of a gust, a share of the main strength
    float m_windPulseFrequency = 0.1f; // gusts a second

    static inline engine::Ref<WindZone> s_current;
};

/// Changes the wind; for clips and events.
class WindEffector : public engine::Component
{
    ENGINE_TYPE(WindEffector, engine::Component)

public:
    /// That of the scene, unless content names one.
    ::WindZone* WindZone();

    void SetWindMain(float value);
    void SetWindTurbulence(float value);
    void SetWindPulseMagnitude(float value);
    void SetWindPulseFrequency(float value);

private:
    engine::Ref<::WindZone> m_windZone;
};
