#include "platform/desktop/DesktopPlatform.h"

#include "base/Format.h"
#include "core/storage/RandomBytes.h"
#include "engine/assets/Preferences.h"
#include "engine/device/Device.h"

#include <fstream>
#include <string_view>

namespace platform
{

namespace
{

/// What the maker wrote into the machine's board, such as "product_name".
std::string ReadBoardText(const std::string& name)
{
    std::ifstream file("/sys/class/dmi/id/" + name);
    std::string text;
    std::getline(file, text);
    return text;
}

/// "de" of "de-AT".
std::string LanguageOf(const std::string& entry)
{
    return entry.substr(0, entry.find('-'));
}

/// The region of the first entry in the player's language that has one.
std::string FindRegion(const std::vector<std::string>& languages)
{
    for (const std::string& entry : languages)
        if (const size_t dash = entry.find('-');
            dash != std::string::npos && LanguageOf(entry) == LanguageOf(languages.front()))
            return entry.substr(dash + 1);
    return {};
}

/// Made up at the first start: the machine's own id is nobody's business.
std::string ReadOrMakeDeviceId()
{
    constexpr std::string_view name = "DeviceId";
    if (!engine::Preferences::Has(name))
        engine::Preferences::SetText(name, base::Format("{0:x16}", Brenzo::Core::Storage::DrawRandomBytes()));
    return engine::Preferences::GetText(name);
}

} // namespace

DeviceFacts DesktopPlatform::ReadDeviceFacts()
{
    const engine::Device::Facts& machine = engine::Device::Get();
    const std::string product = ReadBoardText("product_name");
    return {
        .packageName = GAME_PACKAGE_NAME,
        .bundleVersion = GAME_VERSION,
        .bundleVersionInternal = GAME_VERSION_CODE,
        .carrier = {},
        .device = product.empty() ? machine.model : product,
        .deviceShort = machine.model,
        .manufacturer = ReadBoardText("sys_vendor"),
        .isTablet = false,
        .defaultLanguage = machine.languages.empty() ? "" : LanguageOf(machine.languages.front()),
        .locale = FindRegion(machine.languages),
        .systemVersion = machine.operatingSystem,
        .deviceId = ReadOrMakeDeviceId(),
    };
}

} // namespace platform
