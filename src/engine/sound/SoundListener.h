#pragma once

#include "engine/objects/Component.h"

namespace engine
{

/// The ears of the player, mostly on a camera. Of several, the one enabled last hears.
class SoundListener : public Component
{
    ENGINE_TYPE_PLAIN(SoundListener, Component)

public:
    static SoundListener* Active(); // none when all are switched off

protected:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
