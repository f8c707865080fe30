#pragma once

#include "engine/Engine.h"
#include "engine/objects/Ref.h"
#include "engine/sound/SoundSystem.h"

#include <unordered_map>

namespace engine
{

class SceneObject;

/// Gives the sound system its frames, and the places of listener and objects.
class SoundModule final : public EngineModule
{
public:
    explicit SoundModule(Engine& engine);
    ~SoundModule() override;

    static SoundModule& Instance();
    SoundSystem& System() { return m_system; }
    /// The number under which the system knows this object; 0 for none.
    uint64_t EmitterOf(const SceneObject* object);

    void EndFrame() override;

private:
    std::optional<Vector3> PlaceOf(uint64_t emitter) const;

    std::unordered_map<uint64_t, Ref<const SceneObject>> m_emitters;
    SoundSystem m_system;
    Subscription m_onPause;
};

} // namespace engine
