#include "app/Desktop.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Folders.h"
#include "engine/controls/Sprite.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/log/Log.h"
#include "text/Localisation.h"

#include <algorithm>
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

void Desktop::TellThatTheGameRuns()
{
    const std::vector<std::string>& languages = engine::Device::Get().languages; // "de-AT"
    const std::string wanted = languages.empty() ? std::string() : languages.front();
    const size_t dash = std::min(wanted.find('-'), wanted.size());
    // Only from the content: the player's own choice lies in the save, which the other game has.
    engine::AssetBundle::LoadFromFile(engine::ContentFolder() / engine::AssetBundle::BuiltIn);
    auto texts = Localisation::ReadStringTable(
        Localisation::LanguageOfDevice(wanted.substr(0, dash), wanted.substr(std::min(dash + 1, wanted.size()))));
    if (!texts)
        texts = Localisation::ReadStringTable("english");
    if (texts)
        engine::Window::ShowMessage("Cold Mile", texts->at("GAME_RUNS_ALREADY").Value);
}
