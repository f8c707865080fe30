/*
 * Gives birth to particles, moves and ages them, and hands them to the render world as sprites,
 * mesh items or ribbons. AdvanceAll runs Step on the enabled systems; Step moves the living,
 * removes the dead, emits new ones and then extends the trails. Positions and velocities are kept
 * in the space that SpaceObject picks, and ShapeOf turns them into world position, size and colour
 * for both bounds and drawing. Stopping only ends emission, so particles already born fly on until
 * their lifetime is over.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/maths/Numbers.h"
#include "engine/particles/ParticleBirth.h"
#include "engine/particles/Shelter.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr float EarthGravity = 9.81f; // metres a second, each second

// Made on first use, so it exists before the first system joins. It holds bare pointers: each
// OnEnable needs its OnDisable before the system goes away.
std::vector<ParticleSystem*>& EnabledSystems()
{
    static std::vector<ParticleSystem*> systems;
    return systems;
}

} // namespace

// Registers what content may set. The running state, such as m_time, m_due and the live particles,
// is left out on purpose of being rebuilt by OnEnable and Play.
void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type)
{
    type.Field("m_duration", &ParticleSystem::m_duration)
        .Field("m_delay", &ParticleSystem::m_delay)
        .Field("m_loops", &ParticleSystem::m_loops)
        .Field("m_playsWhenEnabled", &ParticleSystem::m_playsWhenEnabled)
        .Field("m_rate", &ParticleSystem::m_rate)
        .Field("m_burst", &ParticleSystem::m_burst)
        .Field("m_most", &ParticleSystem::m_most)
        .Field("m_lifetime", &ParticleSystem::m_lifetime)
        .Field("m_speed", &ParticleSystem::m_speed)
        .Field("m_size", &ParticleSystem::m_size)
        .Field("m_turn", &ParticleSystem::m_turn)
        .Field("m_spin", &ParticleSystem::m_spin)
        .Field("m_colour", &ParticleSystem::m_colour)
        .Field("m_otherColour", &ParticleSystem::m_otherColour)
        .Field("m_endColour", &ParticleSystem::m_endColour)
        .Field("m_tint", &ParticleSystem::m_tint)
        .Field("m_sizeOverLife", &ParticleSystem::m_sizeOverLife)
        .Field("m_opacityOverLife", &ParticleSystem::m_opacityOverLife)
        .Field("m_gravity", &ParticleSystem::m_gravity)
        .Field("m_drag", &ParticleSystem::m_drag)
        .Field("m_wind", &ParticleSystem::m_wind)
        .Field("m_space", &ParticleSystem::m_space)
        .Field("m_spaceObject", &ParticleSystem::m_spaceObject)
        .Field("m_shape", &ParticleSystem::m_shape)
        .Field("m_shapeSize", &ParticleSystem::m_shapeSize)
        .Field("m_coneAngle", &ParticleSystem::m_coneAngle)
        .Field("m_surface", &ParticleSystem::m_surface)
        .Field("m_mesh", &ParticleSystem::m_mesh)
        .Field("m_trailLifetime", &ParticleSystem::m_trailLifetime)
        .Field("m_trailWidth", &ParticleSystem::m_trailWidth)
        .Field("m_trailMaterial", &ParticleSystem::m_trailMaterial)
        .Field("m_stretch", &ParticleSystem::m_stretch)
        .Field("m_strength", &ParticleSystem::m_strength)
        .Field("m_glows", &ParticleSystem::m_glows)
        .Field("m_ragged", &ParticleSystem::m_ragged)
        .Field("m_fadePower", &ParticleSystem::m_fadePower)
        .Field("m_fogged", &ParticleSystem::m_fogged)
        .Field("m_thinWithin", &ParticleSystem::m_thinWithin)
        .Field("m_isWeather", &ParticleSystem::m_isWeather);
}

// Runs the action on this system alone or on those found through its object. Inactive ones are
// included, so an action that must not touch them has to check for itself, as Play does.
template <typename Action>
void ParticleSystem::ForAll(Reach reach, Action&& action) const
{
    // ForAll is const so that IsAlive can share it; the cast lets the other callers change the
    // system.
    if (reach == Reach::Own)
        action(*const_cast<ParticleSystem*>(this));
    else
        for (ParticleSystem* system : GetObject()->GetComponentsInChildren<ParticleSystem>(Inactive::Include))
            action(*system);
}

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    EnabledSystems().push_back(this);
    m_particles.clear();
    m_state = State::Stopped;
    // Own only: the other systems decide by their own m_playsWhenEnabled when they are enabled.
    if (m_playsWhenEnabled)
        Play(Reach::Own);
}

void ParticleSystem::OnDisable()
{
    std::erase(EnabledSystems(), this);
    m_particles.clear();
    m_state = State::Stopped;
    Renderer::OnDisable();
}

void ParticleSystem::Play(Reach reach)
{
    ForAll(reach, [](ParticleSystem& system) {
        if (!system.ActiveAndEnabled())
            return;
        // Only a stopped system starts over; a call while it plays changes nothing. The delay is
        // counted as negative time: with a delay of 2, m_time starts at -2 and Emit holds back
        // until it reaches 0.
        if (system.m_state == State::Stopped)
        {
            system.m_time = -system.m_delay;
            system.m_due = 0.0f;
            system.m_burstDone = false;
        }
        system.m_state = State::Playing;
    });
}

void ParticleSystem::Stop(Reach reach)
{
    ForAll(reach, [](ParticleSystem& system) { system.m_state = State::Stopped; });
}

void ParticleSystem::Clear(Reach reach)
{
    ForAll(reach, [](ParticleSystem& system) { system.m_particles.clear(); });
}

bool ParticleSystem::IsAlive(Reach reach) const
{
    bool alive = false;
    ForAll(reach, [&](const ParticleSystem& system) {
        // A playing system counts even without particles, as during its delay, and a stopped one
        // counts until its last particle is gone.
        alive |= system.m_state != State::Stopped || !system.m_particles.empty();
    });
    return alive;
}

void ParticleSystem::SetSpace(ParticleSpace space, SceneObject* object)
{
    // Live particles are not converted: their numbers are read in the new space from now on, so
    // they can jump. Clear first where that would show.
    m_space = space;
    m_spaceObject = object;
}

void ParticleSystem::SetSurface(Renderer* renderer)
{
    m_surface = renderer;
    // Passing null leaves the shape as it is. If that is Surface, AddParticle falls back to
    // BirthIn, which treats it as a cone.
    m_shape = renderer ? ParticleShape::Surface : m_shape;
}

void ParticleSystem::SetSharedMesh(Mesh* mesh)
{
    m_mesh = mesh;
}

void ParticleSystem::AdvanceAll(float seconds)
{
    // Nothing that Step calls may enable or disable a system, since that changes the list while
    // this loop walks it.
    for (ParticleSystem* system : EnabledSystems())
        system->Step(seconds);
}

void ParticleSystem::Advance(float seconds, Reach reach, bool anew)
{
    ForAll(reach, [&](ParticleSystem& system) {
        if (anew)
        {
            // Play starts from the beginning only when the state is Stopped, so it is set first. A
            // system that is switched off stays stopped and empty here.
            system.m_particles.clear();
            system.m_state = State::Stopped;
            system.Play(Reach::Own);
        }
        system.Step(seconds);
    });
}

void ParticleSystem::Step(float seconds)
{
    // Long frames in short steps, or fountains would come in bursts.
    const float longest = std::max(Time::LongestParticleStep(), 0.001f);
    const SceneObject* space = SpaceObject();
    const auto toSpace = [&](const Vector3& direction) {
        return space ? space->Transform().InverseTransformDirection(direction) : direction;
    };
    // Gravity and wind are given in world directions but particles move in their own space, so
    // both are turned into it once, before the steps.
    const Vector3 down = toSpace(Vector3(0, -m_gravity * EarthGravity, 0));
    const Vector3 wind = toSpace(m_wind);
    for (float left = seconds; left > 0.0f; left -= longest)
    {
        const float step = std::min(left, longest);
        // The share of velocity left after drag: with m_drag 0.5 and a step of 0.1 it is 0.95.
        // Without the lower limit, strong drag over a long step would turn particles round.
        const float kept = std::max(1.0f - m_drag * step, 0.0f);
        for (Particle& particle : m_particles)
        {
            particle.velocity = particle.velocity * kept + down * step;
            // Wind is added to the movement and not to the velocity, so drag does not wear it down
            // and it does not build up.
            particle.position += (particle.velocity + wind) * step;
            particle.turn += particle.spin * step;
            particle.age += step;
        }
        // The dead go before Emit, so their places under m_most are free in this same step, and
        // before any drawing, so age over lifetime stays below 1.
        std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
        if (m_state == State::Playing)
            Emit(step);
        // Comes after Emit, so particles born inside a shelter are removed before they are drawn.
        if (m_isWeather)
            LeaveShelters();
        // Runs on after emission has stopped, or the trails of the remaining particles would no
        // longer shorten.
        m_clock += step;
        if (m_trailLifetime > 0.0f)
            LeaveTrails();
    }
}

void ParticleSystem::LeaveShelters()
{
    // A shelter is the unit cube in its object's local space, so scaling the object sizes it.
    constexpr Bounds cube{{}, {0.5f, 0.5f, 0.5f}};
    for (const Shelter* shelter : Shelter::All())
    {
        // Read from right to left: from particle space to the world, then into the shelter's local
        // space. It is built once per shelter rather than for each particle.
        const Matrix4 toCube = shelter->Transform().WorldToLocal() * SpaceToWorld();
        std::erase_if(m_particles, [&](const Particle& particle) {
            return cube.Contains(toCube.TransformPoint(particle.position));
        });
    }
}

void ParticleSystem::LeaveTrails()
{
    const Matrix4 toWorld = SpaceToWorld();
    // Places are stored in the world, so a trail stays where it was drawn when the particle space
    // itself moves.
    for (Particle& particle : m_particles)
        particle.trail.Advance(toWorld.TransformPoint(particle.position), m_clock, m_trailLifetime);
}

void ParticleSystem::Emit(float seconds)
{
    m_time += seconds;
    if (m_time < 0.0f)
        return;
    // A system that does not loop ends here. If its burst is still owed, because the first step
    // after the delay already passed the duration, it goes on to emit that burst once.
    if (m_time >= m_duration && !m_loops)
    {
        m_state = State::Stopped;
        if (m_burstDone)
            return;
    }
    // Takes off one round and keeps the remainder, so rounds do not drift. A looping system owes
    // its burst again. With a duration of 0 no round ever ends, so the burst comes only once.
    if (m_time >= m_duration && m_duration > 0.0f)
    {
        m_time -= m_duration;
        m_burstDone = m_burstDone && m_state == State::Stopped;
    }
    // Fractions are carried over: at a rate of 10 and steps of 0.05 seconds, 0.5 is added each
    // time and one particle comes every second step. A burst of 20 adds 20 at once.
    m_due += m_rate * seconds + (m_burstDone ? 0.0f : static_cast<float>(m_burst));
    m_burstDone = true;
    if (m_due < 1.0f)
        return;
    // From the system's local space through the world into particle space. The inverse is taken
    // only when something is to be born.
    const Matrix4 toSpace = SpaceToWorld().Inverse() * Transform().LocalToWorld();
    // Births beyond m_most are dropped and not put off: m_due shrinks all the same, so a full
    // system does not burst once places come free.
    for (; m_due >= 1.0f; m_due -= 1.0f)
        if (static_cast<int>(m_particles.size()) < m_most)
            AddParticle(toSpace);
}

// The order of the draws is part of the result for a seed: adding, moving or skipping one changes
// all that follow. A mesh or m_ragged adds draws of its own.
void ParticleSystem::AddParticle(const Matrix4& toSpace)
{
    ParticleBirth birth;
    if (m_shape == ParticleShape::Surface && m_surface)
    {
        birth = BirthOnSurface(*m_surface, m_dice);
        // Surface births are already in the world, so only the way from there into particle space
        // is needed, not toSpace.
        const Matrix4 toLocal = SpaceToWorld().Inverse();
        birth = {toLocal.TransformPoint(birth.position), toLocal.TransformDirection(birth.direction)};
    }
    else
    {
        birth = BirthIn(m_shape, m_shapeSize, m_coneAngle, m_dice);
        birth = {toSpace.TransformPoint(birth.position), toSpace.TransformDirection(birth.direction)};
    }
    Particle particle;
    particle.position = birth.position;
    // Normalised again, as the conversion may have changed the length and m_speed alone should set
    // it.
    particle.velocity = birth.direction.Normalised() * m_dice.In(m_speed);
    // The lower limit keeps ShapeOf from dividing by zero.
    particle.lifetime = std::max(m_dice.In(m_lifetime), 0.01f);
    particle.size = m_dice.In(m_size);
    particle.turn = m_dice.In(m_turn) * DegreesToRadians;
    particle.spin = m_dice.In(m_spin) * DegreesToRadians;
    particle.axis = m_mesh ? m_dice.Direction() : Vector3::Up();
    particle.shade = m_dice.Value();
    // 0 marks a smooth sprite; ragged ones get a value from 1 to 9, so they differ from each
    // other.
    particle.noise = m_ragged ? 1.0f + 8.0f * m_dice.Value() : 0.0f;
    m_particles.push_back(particle);
}

const SceneObject* ParticleSystem::SpaceObject() const
{
    // Null means the world. Object space without an object therefore behaves like world space,
    // with an identity matrix.
    return m_space == ParticleSpace::Local    ? GetObject()
           : m_space == ParticleSpace::Object ? m_spaceObject.get()
                                              : nullptr;
}

Matrix4 ParticleSystem::SpaceToWorld() const
{
    const SceneObject* object = SpaceObject();
    return object ? object->Transform().LocalToWorld() : Matrix4();
}

ParticleSystem::Shape ParticleSystem::ShapeOf(const Particle& particle, const Matrix4& toWorld) const
{
    const Vector3 scale = Transform().WorldScale();
    const float life = particle.age / particle.lifetime;
    // A clear second colour means there is none; both ends are then the same and the particle's
    // shade has no effect.
    const Colour other = m_otherColour.a > 0.0f ? m_otherColour : m_colour;
    // The largest axis of the system's scale sizes the particle evenly, in world space too. The
    // start colour is multiplied by a blend from white to m_endColour: with an end alpha of 0,
    // half the alpha is left at half the lifetime.
    Shape shape{toWorld.TransformPoint(particle.position), particle.size * std::max({scale.x, scale.y, scale.z}),
                Lerp(m_colour, other, particle.shade) * Lerp(Colour::White(), m_endColour, life)};
    if (m_tint && m_tint->Values().Has("_TintColor"))
        shape.colour = shape.colour * m_tint->Values().GetColour("_TintColor");
    if (m_opacityOverLife.HasKeys())
        shape.colour.a *= m_opacityOverLife.Evaluate(life);
    if (m_sizeOverLife.HasKeys())
        shape.size *= m_sizeOverLife.Evaluate(life);
    return shape;
}

Bounds ParticleSystem::WorldBounds()
{
    if (m_particles.empty())
        return {Transform().Position(), {}};
    const std::shared_ptr<const MeshData> mesh = m_mesh ? m_mesh->Data() : nullptr;
    // Furthest that any point of the mesh can lie from the particle's position at size 1, however
    // it is turned.
    const float reach = mesh ? mesh->bounds.centre.Length() + mesh->bounds.extents.Length() : 1.0f;
    const Matrix4 toWorld = SpaceToWorld();
    const auto boundsOf = [&](const Particle& particle) {
        const Shape shape = ShapeOf(particle, toWorld);
        return Bounds{shape.position, Vector3::One() * (shape.size * reach)};
    };
    // Starts from a real particle; empty bounds would pull in the world's origin.
    Bounds bounds = boundsOf(m_particles[0]);
    for (const Particle& particle : m_particles)
        bounds.Encapsulate(boundsOf(particle));
    return bounds;
}

bool ParticleSystem::IsVisible() const
{
    // Mesh particles are drawn as items of their own, so each of those is asked as well.
    return Renderer::IsVisible() || std::ranges::any_of(m_items, [](const RenderItem& item) {
               return item.seenInFrame == Picture::FrameNumber();
           });
}

void ParticleSystem::AddTo(RenderWorld& world)
{
    // Sized before AddMeshes hands out pointers to the items. Resizing later, while the world
    // still holds them, could leave those pointers dangling.
    m_items.resize(m_mesh ? m_particles.size() : 0);
    if (!m_mesh)
        Renderer::AddTo(world);
    else if (InPicture())
        AddMeshes(world);
    if (m_trailLifetime > 0.0f && InPicture())
        AddTrails(world);
}

void ParticleSystem::AddMeshes(RenderWorld& world)
{
    const Matrix4 toWorld = SpaceToWorld();
    const Bounds& local = m_mesh->Data()->bounds;
    for (size_t i = 0; i < m_particles.size(); ++i)
    {
        const Particle& particle = m_particles[i];
        const Shape shape = ShapeOf(particle, toWorld);
        RenderItem& item = m_items[i];
        item.mesh = m_mesh.get();
        // Items are reused from frame to frame, so the old list must go first.
        item.materials.clear();
        for (const Ref<Material>& material : SharedMaterials())
            item.materials.push_back(material.get());
        item.values = Values().Empty() ? nullptr : &Values();
        // The top byte is forced to full, so fading does not reach meshes through it.
        item.tint = shape.colour.Packed() | 0xff000000;
        // Particles keep their turn in radians, while AngleAxis is given degrees.
        item.localToWorld =
            Matrix4::TRS(shape.position, Quaternion::AngleAxis(particle.turn * RadiansToDegrees, particle.axis),
                         Vector3::One() * shape.size);
        item.bounds = BoundsOf(item.localToWorld, local);
        item.layer = static_cast<uint8_t>(GetObject()->Layer());
        item.castsShadow = CastsShadow();
        item.moves = true;
        item.givesWay = true;
        item.thinWithin = m_thinWithin;
        world.items.push_back(&item);
    }
}

void ParticleSystem::AddTrails(RenderWorld& world)
{
    m_trails.ribbons.clear();
    m_trails.material = m_trailMaterial.get();
    m_trails.layer = static_cast<uint8_t>(GetObject()->Layer());
    m_trails.glows = m_glows;
    m_trails.fadePower = 0.0f;
    m_trails.fogged = m_fogged;
    const Matrix4 toWorld = SpaceToWorld();
    for (const Particle& particle : m_particles)
    {
        const Shape shape = ShapeOf(particle, toWorld);
        // The same colour with no alpha, so the ribbon fades out towards its oldest place without
        // changing hue.
        const Colour end(shape.colour.r, shape.colour.g, shape.colour.b, 0.0f);
        Ribbon{shape.size * m_trailWidth, 0.0f, shape.colour, end, m_strength}.AddTo(m_trails, particle.trail.Places());
    }
    m_trails.Enclose();
    // The world gets a pointer to m_trails, which is a member so that it outlives this call.
    if (!m_trails.Empty())
        world.sprites.push_back(&m_trails);
}

void ParticleSystem::UpdateSprites(RenderSprites& sprites)
{
    sprites.sprites.clear();
    sprites.glows = m_glows;
    sprites.fadePower = m_fadePower;
    sprites.fogged = m_fogged;
    sprites.thinWithin = m_thinWithin;
    const Matrix4 toWorld = SpaceToWorld();
    for (const Particle& particle : m_particles)
    {
        const Shape shape = ShapeOf(particle, toWorld);
        Billboard sprite;
        sprite.position = shape.position;
        sprite.width = sprite.height = shape.size;
        sprite.turn = particle.turn;
        // Velocity times seconds gives a length: at 10 metres a second and 0.05 seconds the sprite
        // reaches over 0.5 metres.
        if (m_stretch > 0.0f)
            sprite.along = toWorld.TransformDirection(particle.velocity) * m_stretch;
        sprite.colour = shape.colour.Packed();
        sprite.strength = m_strength;
        sprite.noise = particle.noise;
        sprites.sprites.push_back(sprite);
    }
    sprites.Enclose();
}

} // namespace engine
