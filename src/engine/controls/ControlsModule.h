#pragma once

#include "engine/Engine.h"

namespace engine
{

class Graphic;

/// Lays out and draws all canvases once a frame.
class ControlsModule final : public EngineModule
{
public:
    ~ControlsModule() override;
    void SendInput() override;
    void Layout() override;

    static bool InRebuild();
    /// Changes a graphic's opacity over real time.
    static void Fade(Graphic& graphic, float alpha, float seconds);

private:
    void RunFades();
};

} // namespace engine
