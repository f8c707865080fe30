/*
 * Fades out the opening after a while, keeps the distance up to date and switches between game and
 * menu on the pause button. OpenMenu and CloseMenu mirror each other in what is shown, in the time
 * scale and in the mixer, so a change to one needs its counterpart in the other. The setters write
 * straight into the mixer and the shared picture quality.
 */
#include "app/road/RoadInterface.h"

#include "base/Format.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/picture/Picture.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

using namespace engine;

namespace road
{

namespace
{

constexpr float FadeTime = 1.2f;        // seconds
constexpr float QuietestLevel = -40.0f; // decibels at the lower end of the volume's bar

} // namespace

void RoadInterface::Describe(TypeBuilder<RoadInterface>& type)
{
    type.Field("m_player", &RoadInterface::m_player)
        .Field("m_run", &RoadInterface::m_run)
        .Field("m_opening", &RoadInterface::m_opening)
        .Field("m_menu", &RoadInterface::m_menu)
        .Field("m_distance", &RoadInterface::m_distance)
        .Method("OpenMenu", &RoadInterface::OpenMenu)
        .Method("CloseMenu", &RoadInterface::CloseMenu)
        .Method("Quit", &RoadInterface::Quit)
        .Method("SetVolume", &RoadInterface::SetVolume)
        .Method("SetShadows", &RoadInterface::SetShadows)
        .Method("SetSoftShadows", &RoadInterface::SetSoftShadows)
        .Method("SetGlow", &RoadInterface::SetGlow)
        .Method("SetSmoothEdges", &RoadInterface::SetSmoothEdges);
}

void RoadInterface::OnStart()
{
    Sound::Post("SFX/Environment/NightAtmos", SoundAction::Play);
    StartRoutine(ShowOpening());
}

void RoadInterface::OnDestroy()
{
    // Started without an object to belong to, so it is stopped here by name.
    Sound::Post("SFX/Environment/NightAtmos", SoundAction::Stop);
}

Routine RoadInterface::ShowOpening()
{
    co_await Seconds(m_openingTime);
    for (Graphic* graphic : m_opening->GetComponentsInChildren<Graphic>())
        graphic->FadeAlpha(0.0f, FadeTime);
    // The fades run side by side, so one wait covers them all; the opening goes after 7 + 1.2 =
    // 8.2 seconds with the preset.
    co_await Seconds(FadeTime);
    m_opening->SetActive(false);
}

void RoadInterface::OnUpdate()
{
    if (Input::ButtonDown("Pause"))
        m_menu->ActiveSelf() ? CloseMenu() : OpenMenu();
    // The text is made anew only when the whole metre changes: 12.1 and 12.9 both show 12.
    if (const int metres = static_cast<int>(m_player->Transform().Position().z); metres != m_metres)
    {
        m_metres = metres;
        m_distance->SetText(base::Format("{0}m", metres));
    }
}

void RoadInterface::OpenMenu()
{
    m_run->SetActive(false);
    m_menu->SetActive(true);
    // OnUpdate must still be called at scale 0, or the pause button could not close the menu.
    Time::SetScale(0.0f);
    Sound::Mixer().MoveTo("Effects", "Paused", 0.2f);
    Sound::Post("SFX/Button/Press", SoundAction::Play);
}

void RoadInterface::CloseMenu()
{
    m_menu->SetActive(false);
    m_run->SetActive(true);
    Time::SetScale(1.0f);
    Sound::Mixer().MoveTo("Effects", "Normal", 0.2f);
    Sound::Post("SFX/Button/PressBack", SoundAction::Play);
}

void RoadInterface::Quit()
{
    Engine::Instance().Quit();
}

void RoadInterface::SetVolume(float share)
{
    // Even in decibels along the bar: 1 gives 0, 0.5 gives -20, and just above the end nearly -40.
    // At 0 it drops to -80 instead, to be as good as silent.
    Sound::Mixer().SetValue("sfxVol", share > 0.0f ? QuietestLevel * (1.0f - share) : -80.0f);
}

void RoadInterface::SetShadows(bool shadows)
{
    // Switching on takes the size from a fresh PictureQuality, not the one in use before.
    Picture::Quality().shadowSize = shadows ? PictureQuality().shadowSize : 0;
}

void RoadInterface::SetSoftShadows(bool soft)
{
    Picture::Quality().softShadows = soft;
}

void RoadInterface::SetGlow(bool glow)
{
    Picture::Quality().bloom = glow;
}

void RoadInterface::SetSmoothEdges(bool smooth)
{
    // One sample per pixel means no smoothing; on brings back the default number.
    Picture::Quality().samples = smooth ? PictureQuality().samples : 1;
}

} // namespace road
