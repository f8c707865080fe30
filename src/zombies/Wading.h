#pragma once

#include "engine/objects/Component.h"

class ZombieBehaviour;

/// Whoever slips off a jetty is led back up by a slope that nobody sees, and so are the dead. They are shown down on
/// the bed, like all who wade. Their places stay, and with them who reaches the player, and when. Belongs on the zombie
/// manager's object.
class Wading final : public engine::Component
{
    ENGINE_TYPE_PLAIN(Wading, engine::Component)

protected:
    void OnUpdate() override;

private:
    static void LetDown(ZombieBehaviour& zombie);
};
