#pragma once

#include "core/components/SingletonBehaviour.h"
#include "engine/events/Event.h"

namespace Brenzo::Core
{

/// Tells everyone, components or not, when the game leaves the player's sight and when it returns.
class Application : public SingletonBehaviour<Application>
{
    ENGINE_TYPE_PLAIN(Application, engine::Component)

public:
    /// Raised with true when the game goes to the background or is about to end, and with false when it comes back.
    static engine::Event<bool>& ApplicationPaused();

protected:
    void OnAppPause(bool paused) override;

private:
    static inline engine::Event<bool> s_applicationPaused;
};

} // namespace Brenzo::Core
