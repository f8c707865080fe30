#pragma once

#include "engine/events/Event.h"

namespace Brenzo::Core
{

class Application
{
public:
    /// Raised with true when the game goes to the background or is about to end, and with false when it comes back.
    static engine::Event<bool>& ApplicationPaused();
};

} // namespace Brenzo::Core
