#pragma once

#include <memory>

namespace Corvane::Games
{

class PlatformSdk;

/// Starts the platform's library, before the first scene.
class Initialization
{
public:
    static void Initialize();
    /// On a phone the real one.
    static std::unique_ptr<PlatformSdk> CreateSdk();
};

} // namespace Corvane::Games
