/*
 * Changes picture quality settings in the running game and shows their values on labels. The
 * toggles write straight into the engine's shared quality settings and keep no copy here.
 * RefreshText reads the settings back, so the labels follow what is set there.
 */
#include "devtools/metrics/PerformanceTestOptions.h"

#include "base/Format.h"
#include "engine/controls/TextLabel.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"

#include <array>

void PerformanceTestOptions::Describe(engine::TypeBuilder<PerformanceTestOptions>& type)
{
    type.Field("m_canvas", &PerformanceTestOptions::m_canvas)
        .Field("m_textureQuality", &PerformanceTestOptions::m_textureQuality)
        .Field("m_lighting", &PerformanceTestOptions::m_lighting)
        .Field("m_background", &PerformanceTestOptions::m_background)
        .Method("ToggleOn", &PerformanceTestOptions::ToggleOn)
        .Method("ToggleTextureQuality", &PerformanceTestOptions::ToggleTextureQuality)
        .Method("ToggleLighting", &PerformanceTestOptions::ToggleLighting)
        .Method("ToggleBackground", &PerformanceTestOptions::ToggleBackground);
}

void PerformanceTestOptions::ToggleOn()
{
    m_canvas->SetActive(true);
    RefreshText();
    engine::Time::SetTargetFrameRate(300);
}

void PerformanceTestOptions::ToggleTextureQuality()
{
    int& limit = engine::Picture::Quality().textureLimit;
    // Steps through 0, 1, 2 and back to 0, matching the three texts in RefreshText.
    limit = (limit + 1) % 3;
    RefreshText();
}

void PerformanceTestOptions::ToggleLighting()
{
    int& lamps = engine::Picture::Quality().lamps;
    // Any value other than 2 goes to 2, so the setting settles into switching between 2 and 4
    // whatever it started from.
    lamps = lamps == 2 ? 4 : 2;
    RefreshText();
}

void PerformanceTestOptions::RefreshText()
{
    constexpr std::array Sizes = {"texture: 1/1", "texture: 1/2", "texture: 1/4"};
    const engine::PictureQuality& quality = engine::Picture::Quality();
    // A negative limit turns into a huge unsigned number and fails the same test as one that is
    // too large. The label then keeps its old text.
    if (const auto limit = static_cast<size_t>(quality.textureLimit); limit < Sizes.size())
        m_textureQuality->SetText(Sizes[limit]);
    m_lighting->SetText(base::Format("light: {0}", quality.lamps));
}
