/*
 * Finds the score of the graphics hardware by its name. GetDeviceScore goes through the tiers in
 * order and asks Matches whether one of a tier's devices fits; a fit needs the make and, in the
 * rest of the name, a model or a pattern, all without regard to case.
 */
#include "graphics/quality/GraphicsDeviceQuality.h"

#include "base/Text.h"
#include "content/GraphicsDeviceTierData.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"

#include <algorithm>
#include <regex>

using GraphicsDevice = GraphicsDeviceTierData::GraphicsDeviceTier::GraphicsDevice;

namespace
{

constexpr size_t UsualNameLength = 128;

// Tries each start from the left. An empty part fits at 0; one longer than the text never enters
// the loop and gives npos.
size_t FindIgnoringCase(std::string_view text, std::string_view part)
{
    for (size_t place = 0; place + part.size() <= text.size(); ++place)
        if (base::EqualsIgnoreCase(text.substr(place, part.size()), part))
            return place;
    return text.npos;
}

/// Models and patterns are looked for in what is left of a name without its make.
bool Matches(const GraphicsDevice& device, const std::string& name)
{
    if (device.m_gpuMake.empty() || (device.m_gpuModel.empty() && device.m_gpuModelRegex.empty()))
        return false;
    const size_t make = FindIgnoringCase(name, device.m_gpuMake);
    if (make == std::string::npos)
        return false;
    // Only the first occurrence of the make is cut out: make "abc" in the name "ABC 12" leaves "
    // 12" to search.
    const std::string model = std::string(name).erase(make, device.m_gpuMake.size());
    // Where a device has both a model and a pattern, the pattern alone decides.
    if (device.m_gpuModelRegex.empty())
        return FindIgnoringCase(model, device.m_gpuModel) != std::string::npos;
    try
    {
        return std::regex_search(model, std::regex(device.m_gpuModelRegex, std::regex::icase));
    }
    catch (const std::regex_error&)
    {
        engine::Log::Warning("[GraphicsDeviceQuality] \"" + device.m_gpuModelRegex +
                             "\" is no pattern, so it matches nothing.");
        return false;
    }
}

} // namespace

int GraphicsDeviceQuality::GetDeviceScore(const GraphicsDeviceTierData& data)
{
    const std::string& name = engine::Device::Get().graphicsName;
    if (name.size() > UsualNameLength)
        engine::Log::Warning("[GraphicsDeviceQuality] Raw GPU string size exceeds buffer, increase buffer size.");
    int score = 0;
    for (const auto& tier : data.m_deviceTiers)
    {
        if (!std::ranges::any_of(tier.m_graphicsDevices, [&](const auto& device) { return Matches(device, name); }))
            continue;
        engine::Log::Plain("[GraphicsDeviceQuality] GraphicsDevice tier found");
        // The loop goes on after a match, so a later tier overwrites an earlier one: matches
        // scoring 30 and then 10 give 10.
        score = tier.m_score;
    }
    return score;
}
