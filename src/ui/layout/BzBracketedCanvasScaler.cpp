/*
 * Chooses a canvas scale from the aspect ratio of the screen. Scale() leaves other scale modes to
 * CanvasScaler, sets whether width or height is matched, and above the ultrawide threshold sets a
 * factor of its own from UltrawideScale(). That factor draws on the device quality settings for
 * large screens and on fixed coefficients otherwise.
 */
#include "ui/layout/BzBracketedCanvasScaler.h"

#include "core/log/Log2.h"
#include "engine/device/Screen.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "ui/UIManager.h"
#include "ui/layout/SafeAreaHelper.h"

using engine::Screen;

namespace
{

// Null while there is no game context or no quality manager; the caller then falls back to the
// coefficient.
const DeviceQuality* Quality()
{
    const auto game = GameContext::Instance();
    return game && game->DeviceQualityManager ? &game->DeviceQualityManager->DeviceQuality() : nullptr;
}

/// How large the picture of this phase is, as a share of the screen.
float PictureScale(const DeviceQuality& quality)
{
    // May use the context unchecked, since a quality from Quality() implies that it exists.
    const auto ui = GameContext::Instance()->UIManager;
    const bool menus = ui && ui->GetIntendedPhase() == UIManager::IntendedPhase::Menus;
    const QualitySetting setting = quality.CurrentQualitySetting();
    return menus ? quality.GetUIScaleFactor(setting) : quality.GetGameScaleFactor(setting);
}

} // namespace

void BzBracketedCanvasScaler::Describe(engine::TypeBuilder<BzBracketedCanvasScaler>& type)
{
    type.Field("m_ultrawideScaleCoeffecient", &BzBracketedCanvasScaler::m_ultrawideScaleCoeffecient)
        .Field("m_ultrawideScaleFactor", &BzBracketedCanvasScaler::m_ultrawideScaleFactor)
        .Field("m_useUltrawideScaling", &BzBracketedCanvasScaler::m_useUltrawideScaling)
        .Field("m_ultraWideReferenceResolutionWidth", &BzBracketedCanvasScaler::m_ultraWideReferenceResolutionWidth);
}

void BzBracketedCanvasScaler::OnEnable()
{
    SafeAreaHelper::Instance();
    m_useSafe = SafeAreaHelper::UseSafe();
    CanvasScaler::OnEnable();
}

void BzBracketedCanvasScaler::Scale()
{
    if (m_mode != engine::ScaleMode::WithScreen)
        return CanvasScaler::Scale();
    const auto screenWidth = static_cast<float>(Screen::Width());
    const float aspect = screenWidth / static_cast<float>(Screen::Height());
    // The two thresholds differ: 2160x1080 is exactly 2.0, so it matches the height but still goes
    // through CanvasScaler, while 2340x1080, about 2.17, gets the ultrawide factor.
    m_matchHeight = m_useUltrawideScaling && aspect >= m_matchHeightAspectThreshold ? 1.0f : 0.0f;
    if (m_useUltrawideScaling && aspect > m_ultrawideAspectThreshold)
        SetScaleFactor(UltrawideScale(screenWidth));
    else
        CanvasScaler::Scale();
}

float BzBracketedCanvasScaler::UltrawideScale(float screenWidth)
{
    const bool isLarge = screenWidth > m_ultraWideReferenceResolutionWidth;
    const float multiplier = isLarge ? screenWidth / m_ultraWideReferenceResolutionWidth : 1.0f;
    const DeviceQuality* quality = isLarge ? Quality() : nullptr;
    // Without quality settings a width of 2340 gives 0.91 * (2340 / 1480) * 1.17, about 1.68. Up
    // to 1480 pixels the multiplier is 1 and the result about 1.06.
    const float scale =
        (quality ? PictureScale(*quality) : m_ultrawideScaleCoeffecient) * multiplier * m_ultrawideScaleFactor;
    // Logs once per enabling, as OnDisable() clears the flag.
    if (!m_debugFlag)
    {
        Log2::Log(LogLevel::Verbose, Log2::Misc, "referenceScaleMultiplier: {0}", multiplier);
        Log2::Log(LogLevel::Verbose, Log2::Misc, "adjustedScaleFactor: {0}", scale);
        m_debugFlag = true;
    }
    return scale;
}
