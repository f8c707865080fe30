#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundMix.h"

#include <string_view>

namespace engine
{

/// The place in the game's world where sounds are kept. It sets the mix, and takes in banks that come and go with a
/// level.
class SoundManager : public Component
{
    ENGINE_TYPE(SoundManager, Component)

public:
    static SoundManager* Instance(); // none before the game has made its sound objects

    /// Takes in a bank's object under the name of the path and its own: "Audio_SoundFX_Footstep_Grass".
    void Load(SceneObject& bank, std::string_view path);
    /// Ends a bank by that name, and what it plays.
    void Unload(std::string_view name);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    Ref<SoundMix> m_mix;
};

} // namespace engine
