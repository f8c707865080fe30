#include "app/Desktop.h"

#include "engine/assets/Assets.h"
#include "engine/controls/Sprite.h"
#include "engine/device/Window.h"
#include "engine/log/Log.h"

#include <cstdio>

void Desktop::PrintOnlyTrouble()
{
    engine::Log::SetEcho(false); // errors are printed all the same
    engine::Log::AddListener(engine::Log::Thread::Any, [](const engine::LogLine& line) {
        if (line.type == engine::LogType::Warning)
            std::fprintf(stderr, "warning: %s\n", line.text.c_str());
    });
}

void Desktop::DressWindow()
{
    engine::Window::SetLeastSize(800, 450); // the smallest letters are 12 pixels high there
    if (const auto* icon = engine::Resources::Load<engine::Sprite>("WindowIcon"))
        engine::Window::SetIcon(icon->Pixels());
}
