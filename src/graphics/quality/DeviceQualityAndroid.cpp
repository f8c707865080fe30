/*
 * Rates a phone's processor, memory and graphics to pick its default quality, and scales down the
 * resolution it draws at. The screen's size and density are read once at construction, and each
 * later size is a share of them. SetupGameScaleFactor and SetupUIScaleFactor store a factor each,
 * but only the one whose phase is being entered goes on to SetResolution.
 */
#include "graphics/quality/DeviceQualityAndroid.h"

#include "content/GraphicsDeviceTierData.h"
#include "core/log/Log2.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "graphics/quality/GraphicsDeviceQuality.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/UIManager.h"

using engine::Device;
using engine::Screen;
using Phase = UIManager::IntendedPhase;

namespace
{

constexpr int LowHeight = 720;
constexpr int FullHeight = 1080;

bool IsEntering(Phase phase)
{
    const auto game = GameContext::Instance();
    return game && game->UIManager && game->UIManager->GetIntendedPhase() == phase;
}

} // namespace

// The screen has to be measured before SetResolution changes it; otherwise each share would be
// taken of an already reduced size.
DeviceQualityAndroid::DeviceQualityAndroid()
    : m_baseHeight(Screen::Height()), m_baseWidth(Screen::Width()), m_baseDPI(Screen::DotsPerInch())
{
    Log2::Log(LogLevel::Info, Log2::Platform, "Initialise DeviceQualityAndroid");
    GameDPI = m_baseDPI;
}

// The hardware

QualitySetting DeviceQualityAndroid::DefaultQualitySetting() const
{
    // A tuned setting wins over the score. Otherwise 4 and above gives Low, 2 and 3 give Medium,
    // and anything less gives High; the score alone never leads to Max.
    if (AutoTunedQualitySetting != QualitySetting::None)
        return AutoTunedQualitySetting;
    const int score = GetDeviceScore();
    return score > 3 ? QualitySetting::Low : score < 2 ? QualitySetting::High : QualitySetting::Medium;
}

void DeviceQualityAndroid::ApplyDefaultQualitySetting()
{
    DeviceQuality::ApplyDefaultQualitySetting();
    const Device::Facts& device = Device::Get();
    Log2::Log(LogLevel::Info, Log2::Platform, "Android processor is {0} cores running at {1}", device.cores,
              device.megahertz);
    Log2::Log(LogLevel::Info, Log2::Platform, "Memory size: {0}", device.memoryMegabytes);
    Log2::Log(LogLevel::Info, Log2::Platform, "Multi-threaded rendering: {0}", "False");
}

int DeviceQualityAndroid::GetDeviceScore() const
{
    const Device::Facts& device = Device::Get();
    // The parts are penalties that add up: 8 cores, 1800 MHz and 2048 MB give 1 + 1 + 1 = 3, which
    // is Medium if the graphics add nothing.
    const int cores = device.cores >= 4 ? 1 : device.cores == 2 ? 2 : 4;
    const int speed = device.megahertz >= 2000 ? 0 : device.megahertz >= 1600 ? 1 : 4;
    const int memory = device.memoryMegabytes >= 2560 ? 0 : device.memoryMegabytes >= 1536 ? 1 : 3;
    return cores + speed + memory + GetGraphicsDeviceScore();
}

int DeviceQualityAndroid::GetGraphicsDeviceScore() const
{
    const auto* tiers = engine::Resources::Load<GraphicsDeviceTierData>(DEVICE_TIER_DATA_PATH);
    // Without the data the graphics add no penalty, and the phone is judged by the rest alone.
    if (!tiers)
    {
        engine::Log::Warning("[DeviceQuality] Graphics device tier data not found, skipping GPU performance score.");
        return 0;
    }
    return GraphicsDeviceQuality::GetDeviceScore(*tiers);
}

// The picture's size and pace

DeviceQuality::TargetFrameRate DeviceQualityAndroid::WantedFrameRate() const
{
    const auto game = GameContext::Instance();
    const int preferred =
        game && game->PlayerProfile ? game->PlayerProfile->GetValue(ProfileKeys::PreferedFramerate).ToInt32() : -1;
    // Numbers without a name in the enum can be cast too, because its underlying type is fixed. No
    // profile, or a negative value, means DeviceDefault.
    return preferred > -1 ? static_cast<TargetFrameRate>(preferred) : TargetFrameRate::DeviceDefault;
}

float DeviceQualityAndroid::GetGameScaleFactor(QualitySetting quality) const
{
    using enum QualitySetting;
    // On a screen 1440 high, Low gives 720 / 1440 = 0.5 and High 1080 / 1440 = 0.75. Max falls
    // through to full size, without a cap.
    return quality == Low      ? GetCappedScaleByHeight(0.6f, LowHeight)
           : quality == Medium ? GetCappedScaleByHeight(0.7f, LowHeight)
           : quality == High   ? GetCappedScaleByHeight(1.0f, FullHeight)
                               : 1.0f;
}

float DeviceQualityAndroid::GetUIScaleFactor(QualitySetting quality) const
{
    using enum QualitySetting;
    // The same caps with larger shares: on a screen 1080 high, Low gives 720 / 1080, about 0.67,
    // where the game gets 0.6.
    return quality == Low      ? GetCappedScaleByHeight(0.7f, LowHeight)
           : quality == Medium ? GetCappedScaleByHeight(1.0f, LowHeight)
           : quality == High   ? GetCappedScaleByHeight(1.0f, FullHeight)
                               : 1.0f;
}

void DeviceQualityAndroid::SetupGameScaleFactor(float factor)
{
    // Stored even when another phase is being entered, so that a later call with −1 can apply it.
    if (factor > 0.0f)
        GameScaleFactor = factor;
    if (IsEntering(Phase::Game))
        SetResolution(GameScaleFactor, "game");
}

void DeviceQualityAndroid::SetupUIScaleFactor(float factor)
{
    if (factor > 0.0f)
        UIScaleFactor = factor;
    if (IsEntering(Phase::Menus))
        SetResolution(UIScaleFactor, "menus");
}

void DeviceQualityAndroid::SetResolution(float factor, std::string_view what)
{
    // A factor that was never set is 0 and means full size, with GameDPI left alone. At 0.5 a
    // screen of 3200 by 1440 becomes 1600 by 720, and GameDPI half of m_baseDPI.
    const float scale = factor > 0.0f ? factor : 1.0f;
    const auto scaled = [scale](int pixels) { return static_cast<int>(scale * static_cast<float>(pixels)); };
    const int width = scaled(m_baseWidth);
    const int height = scaled(m_baseHeight);
    if (factor > 0.0f)
        GameDPI = factor * m_baseDPI;
    // Compared with the present size, so that the screen is not set again to what it already has.
    if (width != Screen::Width() || height != Screen::Height())
        Screen::SetResolution(width, height);
    Log2::Log(LogLevel::Info, Log2::Platform, "Initialised {0} at {1} x {2}for QualityLevel {3}", what, width, height,
              base::EnumToText(CurrentQualitySetting()));
}

// The phone's constructor runs first, so the base size is measured here as well. This kind starts
// at Max whatever AutoTunedQualitySetting says, and its fixed score needs no tier data.
DeviceQualityAndroidPC::DeviceQualityAndroidPC()
{
    engine::Log::Plain("Initialise DeviceQualityAndroidPC");
}
