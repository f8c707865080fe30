/*
 * Joins the sound system to the engine: it passes on pauses and, at the end of a frame, the
 * listener's place and the time gone by. The system knows objects by number; the module remembers
 * which object a number stands for, so that the system can ask where it is. The static calls of
 * Sound go through the module that registered itself last.
 */
#include "engine/sound/SoundModule.h"

#include "base/Errors.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/OpenAlDevice.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundListener.h"
#include "engine/time/Time.h"

namespace engine
{
namespace
{

SoundModule* g_module = nullptr;

} // namespace

// The system gets a function that reads m_emitters, so that map has to stay declared before
// m_system and be built first.
SoundModule::SoundModule(Engine& engine)
    : m_system([this](uint64_t emitter) { return PlaceOf(emitter); },
               engine.Settings().sound ? OpenAlDevice::Open : SoundSystem::DeviceOpener()),
      m_onPause(engine.OnPause.Add([this](bool paused) { m_system.SetSuspended(paused); }))
{
    g_module = this;
}

SoundModule::~SoundModule()
{
    g_module = nullptr;
}

SoundModule& SoundModule::Instance()
{
    if (!g_module)
        throw base::InvalidOperationError("There is no sound without an engine.");
    return *g_module;
}

uint64_t SoundModule::EmitterOf(const SceneObject* object)
{
    if (!object)
        return 0;
    // The cast to 32 bits keeps a negative id from filling the upper half: -2 becomes 4294967294.
    // Sound::IsActive needs the same cast to ask for the same emitter.
    const auto emitter = static_cast<uint32_t>(object->InstanceId());
    m_emitters[emitter] = object;
    return emitter;
}

std::optional<Vector3> SoundModule::PlaceOf(uint64_t emitter) const
{
    const auto found = m_emitters.find(emitter);
    const SceneObject* const object = found == m_emitters.end() ? nullptr : found->second.get();
    return object ? std::optional(object->Transform().Position()) : std::nullopt;
}

void SoundModule::EndFrame()
{
    // The listener is placed before the update, so that the update works with this frame's
    // position.
    if (const SoundListener* const listener = SoundListener::Active())
    {
        const Transform& place = listener->Transform();
        m_system.SetListener(place.Position(), place.Forward(), place.Up());
    }
    m_system.Update(Time::UnscaledDelta());
    std::erase_if(m_emitters, [](const auto& entry) { return !entry.second; });
}

bool Sound::Post(std::string_view name, SoundAction action, const SceneObject* object, SoundValue value)
{
    SoundModule& module = SoundModule::Instance();
    return module.System().Post(name, action, module.EmitterOf(object), value);
}

bool Sound::IsActive(std::string_view name, const SceneObject* object)
{
    return System().IsActive(name, object ? static_cast<uint32_t>(object->InstanceId()) : 0);
}

SoundSystem& Sound::System()
{
    return SoundModule::Instance().System();
}

} // namespace engine
