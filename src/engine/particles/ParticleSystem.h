#pragma once

#include "engine/maths/Curve.h"
#include "engine/particles/Particle.h"
#include "engine/picture/Renderer.h"

namespace engine
{

/// Smoke, sparks, blood, dust: many small sprites or meshes that are born here, fly, and fade. It begins when its
/// object is switched on, and anew whenever that happens.
///
/// It has its own random numbers: effects must not use up those of the game.
class ParticleSystem final : public Renderer
{
    ENGINE_TYPE(ParticleSystem, Renderer)

public:
    /// Whether a call also means the systems on objects below.
    enum class Reach
    {
        Own,
        Below,
    };

    /// Begins to emit, from the start when it had ended. Live particles stay. One that is switched off stays silent.
    void Play(Reach reach = Reach::Below);
    /// Nothing more is emitted; live particles finish.
    void Stop(Reach reach = Reach::Below);
    void Clear(Reach reach = Reach::Below);
    /// Moves on by this time at once, stopped or not. `anew` clears it and begins from the start.
    void Advance(float seconds, Reach reach = Reach::Below, bool anew = false);
    /// The same particles for the same seed, whatever other systems there were before.
    void Seed(uint32_t seed) { m_dice = ParticleDice(seed); }

    bool IsPlaying() const { return m_state == State::Playing; }
    /// Whether it emits or has live particles, on request also below.
    bool IsAlive(Reach reach = Reach::Below) const;
    int ParticleCount() const { return static_cast<int>(m_particles.size()); }
    float Time() const { return m_time; } // seconds since it began, within its duration

    // What new particles are like.
    void SetEmissionRate(float particlesPerSecond) { m_rate = particlesPerSecond; }
    const ParticleRange& StartSize() const { return m_size; }
    void SetStartSize(const ParticleRange& metres) { m_size = metres; }
    void SetStartLifetime(const ParticleRange& seconds) { m_lifetime = seconds; }
    void SetStartSpeed(const ParticleRange& metresPerSecond) { m_speed = metresPerSecond; }
    const Colour& StartColour() const { return m_colour; }
    void SetStartColour(const Colour& colour) { m_colour = colour; }
    float Duration() const { return m_duration; }
    bool Loops() const { return m_loops; }
    void SetLoops(bool loops) { m_loops = loops; }

    void SetSpace(ParticleSpace space, SceneObject* object = nullptr);
    /// Particles are born on the surface of what this renderer shows.
    void SetSurface(Renderer* renderer);

    /// What each particle shows in place of a sprite; its size then multiplies that of the mesh.
    Mesh* SharedMesh() const override { return m_mesh.get(); }
    void SetSharedMesh(Mesh* mesh);
    Material* TrailMaterial() const { return m_trailMaterial.get(); }

    Bounds WorldBounds() override;
    bool IsVisible() const override;
    void AddTo(RenderWorld& world) override;

    /// Once per frame, after everything has moved.
    static void AdvanceAll(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void UpdateSprites(RenderSprites& sprites) override;

private:
    enum class State
    {
        Stopped,
        Playing,
    };
    template <typename Action>
    void ForAll(Reach reach, Action&& action) const;

    /// What a particle is like at its present age.
    struct Shape
    {
        Vector3 position; // in the world
        float size;
        Colour colour;
    };
    Shape ShapeOf(const Particle& particle, const Matrix4& toWorld) const;
    void AddMeshes(RenderWorld& world);
    void AddTrails(RenderWorld& world);

    void Step(float seconds);
    void LeaveTrails();
    void Emit(float seconds);
    void AddParticle(const Matrix4& toSpace);
    void LeaveShelters();
    const SceneObject* SpaceObject() const;
    Matrix4 SpaceToWorld() const;

    // Content writes these; units stand in Particle.h and beside them.
    float m_duration = 1.0f; // seconds of emission, or of one round
    float m_delay = 0.0f;    // seconds before the first
    bool m_loops = true;
    bool m_playsWhenEnabled = true;
    float m_rate = 10.0f; // particles a second
    int m_burst = 0;      // at the start of each round
    int m_most = 200;
    ParticleRange m_lifetime{1, 1};
    ParticleRange m_speed{1, 1};
    ParticleRange m_size{0.1f, 0.1f};
    ParticleRange m_turn{0, 0}; // degrees
    ParticleRange m_spin{0, 0}; // degrees a second
    Colour m_colour = Colour::White();
    Colour m_otherColour = Colour::Clear(); // unless it is clear, each particle's own lies between the two
    Colour m_endColour = Colour::White();   // multiplies it as it ages
    Ref<Material> m_tint;                   // its "_TintColor", once it has one, multiplies all of them
    Curve m_sizeOverLife;                   // factor, over 0 to 1; none: unchanged
    Curve m_opacityOverLife;                // the same
    float m_gravity = 0.0f;                 // share of the earth's
    float m_drag = 0.0f;                    // share of the speed lost each second
    Vector3 m_wind;                         // metres a second
    ParticleSpace m_space = ParticleSpace::World;
    Ref<SceneObject> m_spaceObject;
    ParticleShape m_shape = ParticleShape::Cone;
    Vector3 m_shapeSize{0.1f, 0.1f, 0.1f}; // metres: the box, or the radius in x
    float m_coneAngle = 25.0f;             // degrees from the middle
    Ref<Renderer> m_surface;
    Ref<Mesh> m_mesh;
    float m_trailLifetime = 0.0f; // seconds of its path that each particle leaves behind; 0: none
    float m_trailWidth = 1.0f;    // share of the particle's size
    Ref<Material> m_trailMaterial;
    float m_stretch = 0.0f;  // seconds of flight that a particle is long; 0: as wide as high
    float m_strength = 1.0f; // above 1 they shine
    bool m_glows = false;
    bool m_ragged = false; // like smoke
    float m_fadePower = 2.0f;
    float m_fogged = 1.0f;
    float m_thinWithin = 0.0f; // metres from the eye; sprites fade there, meshes shrink
    bool m_isWeather = false;  // ends where it would come into a Shelter

    State m_state = State::Stopped;
    float m_time = 0.0f;
    float m_clock = 0.0f; // seconds of all its steps
    float m_due = 0.0f;   // particles that the rate owes
    bool m_burstDone = false;
    std::vector<Particle> m_particles;
    ParticleDice m_dice;
    std::vector<RenderItem> m_items; // one for each particle that shows a mesh
    RenderSprites m_trails;
};

} // namespace engine
