#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "platform/Platform.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace platform
{

TEST(DesktopTest, TellsOfThePlayersLanguageAndKeepsItsId)
{
    const std::string folder = testing::TempDir() + "cold-mile-desktop-" + std::to_string(getpid());
    engine::EngineSettings settings;
    settings.dataFolder = folder;
    const engine::Engine engine(settings);
    const engine::Device::Facts machine = engine::Device::Get();

    std::string id;
    for (const auto& [languages, language, region] :
         {std::tuple(std::vector<std::string>{"de", "en-US", "de-AT"}, "de", "AT"),
          {{"en-US", "de-AT"}, "en", "US"},
          {{"sv", "en-GB"}, "sv", ""},
          {{}, "", ""}})
    {
        engine::Device::Facts other = machine;
        other.languages = languages;
        engine::Device::Set(other);
        const DeviceFacts facts = Platform::Current().ReadDeviceFacts();
        EXPECT_EQ(facts.defaultLanguage, language);
        EXPECT_EQ(facts.locale, region);
        EXPECT_FALSE(facts.device.empty());
        EXPECT_EQ(facts.deviceId.size(), 16u);
        EXPECT_TRUE(id.empty() || id == facts.deviceId);
        id = facts.deviceId;
    }
    engine::Device::Set(machine);
    std::filesystem::remove_all(folder);
}

} // namespace platform
