/*
 * Runs the debug overlay: shows and hides it, writes the build and the player's place into its
 * labels, and changes the speed of time. The object stays active while hidden, since only its
 * visibility is switched, and Enabled records which state it is in. Facts about a run are written
 * only while there is a world; without one, just the version and build number are updated.
 */
#include "devtools/menu/DebugTrigger.h"

#include "core/device/Parameters.h"
#include "devtools/menu/DebugTexts.h"
#include "devtools/menu/MenuDebugScreen.h"
#include "engine/input/Input.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "ui/widgets/VisualContent.h"

#include <algorithm>
#include <cmath>

using Brenzo::Core::Parameters;
using engine::Time;

namespace
{

// Factors of normal speed, which is 1.
constexpr float Slow = 0.1f;
constexpr float Fast = 3.0f;

} // namespace

void DebugTrigger::Describe(engine::TypeBuilder<DebugTrigger>& type)
{
    type.Field("m_distanceText", &DebugTrigger::m_distanceText)
        .Field("m_tileText", &DebugTrigger::m_tileText)
        .Field("m_progressionOnTile", &DebugTrigger::m_progressionOnTile)
        .Field("m_versionText", &DebugTrigger::m_versionText)
        .Field("m_buildNumberText", &DebugTrigger::m_buildNumberText)
        .Field("m_killCountText", &DebugTrigger::m_killCountText)
        .Field("m_menuDebug", &DebugTrigger::m_menuDebug)
        .Method("ToggleDebugMenu", &DebugTrigger::ToggleDebugMenu)
        .Method("UpdateInformation", &DebugTrigger::UpdateInformation)
        .Method("SlowTime", &DebugTrigger::SlowTime)
        .Method("SpeedTime", &DebugTrigger::SpeedTime)
        .Method("ResetTime", &DebugTrigger::ResetTime)
        .Method("ToggleControlType", &DebugTrigger::ToggleControlType)
        .Method("RefreshAll", &DebugTrigger::RefreshAll)
        .Method("ToggleControllerOverirde", &DebugTrigger::ToggleControllerOverirde);
}

void DebugTrigger::OnCreate()
{
    GetObject()->SetActive(true);
    if (m_menuDebug)
        m_menuDebug->OnScreenEnter();
}

void DebugTrigger::OnStart()
{
    // Hides the overlay without deactivating its object, and sets Enabled to match.
    // ToggleDebugMenu flips that flag, so the first toggle opens the overlay.
    VisualContentExtensions::SetVisible(*GetObject(), false);
    Enabled = false;
}

void DebugTrigger::ToggleDebugMenu()
{
    Enabled = !Enabled;
    VisualContentExtensions::SetVisible(*GetObject(), Enabled);
    // The menu is entered anew on each opening, but is told nothing on closing.
    if (Enabled && m_menuDebug)
        m_menuDebug->OnScreenEnter();
}

int DebugTrigger::GetNumFingers() const
{
    // The key counts as exactly enough fingers, so the gesture can be made without a touch screen.
    if (engine::Input::Down(engine::Key::BackQuote))
        return Threshold;
    // Touches that have just ended or been cancelled are still in the list but no longer count:
    // three touches, one of them ended, give 2.
    return static_cast<int>(std::ranges::count_if(engine::Input::Touches(), [](const engine::Touch& touch) {
        return touch.phase != engine::TouchPhase::Ended && touch.phase != engine::TouchPhase::Cancelled;
    }));
}

void DebugTrigger::UpdateInformation()
{
    DebugTexts::Show(m_versionText, "v" + Parameters::AppVersion());
    DebugTexts::Show(m_buildNumberText, "Build #" + Parameters::BuildNumber());
    // Exists is asked first, so that Instance is used only when there is a context.
    if (GameContext::Exists() && GameContext::Instance()->WorldManager)
        ShowPlace();
}

void DebugTrigger::ShowPlace() const
{
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    if (const auto player = GameContext::Instance()->PlayerMovement)
    {
        const engine::Vector3 position = player->Transform().Position();
        // At z 125 with a scale of 0.5 the distance is 62.5, shown as 62.
        const float distance = position.z * world.m_distanceScale;
        DebugTexts::Show(m_distanceText,
                         StringUtils::Format("Distance travelled: {0}", static_cast<int>(std::floor(distance))));
        for (const auto& tile : world.m_groundTiles)
        {
            const engine::Vector3 start = tile->Transform().Position();
            // A tile reaches half its length to either side of its position. One at z 100 with
            // length 40 matches distances above 80 and below 120, but neither edge. If no tile
            // matches, both labels keep their last text.
            if (std::abs(distance - start.z) >= tile->Length() * 0.5f)
                continue;
            DebugTexts::Show(m_tileText, "Current Tile: " + tile->Name());
            DebugTexts::Show(m_progressionOnTile, "Progression on Tile: " + DebugTexts::Of(position - start));
        }
    }
    // Looked up apart from the player, so the kills can show even when there is no player.
    if (const auto* stats = engine::FindComponent<PlayerStats>())
        DebugTexts::Show(m_killCountText,
                         StringUtils::Format("Killed: {0}", stats->GetCurrentRunStat(ProfileKeys::StatZombiesKilled)));
}

void DebugTrigger::SlowTime()
{
    // Switches between slow and normal, and any other speed also returns to normal: after
    // SpeedTime the first call gives 1 and the next 0.1. The exact comparison works because normal
    // speed is set as exactly 1.
    Time::SetScale(Time::Scale() == 1.0f ? Slow : 1.0f);
}

void DebugTrigger::SpeedTime()
{
    Time::SetScale(Fast);
}

void DebugTrigger::ResetTime()
{
    Time::SetScale(1.0f);
}

void DebugTrigger::ToggleControlType()
{
    if (const auto input = GameContext::Instance()->PlayerInputManager)
        input->ToggleControlType();
}

void DebugTriggerListener::OnCreate()
{
    // Inactive parents are searched too, so the trigger is found even if it is switched off at
    // this moment. Without one, the listener subscribes to nothing.
    if (auto* trigger = GetObject()->GetComponentInParents<DebugTrigger>(engine::Inactive::Include))
        trigger->OnDebugTriggerToggled.Add(this, &DebugTriggerListener::OnDebugTriggerToggled);
}

void DebugTriggerListener::OnDebugTriggerToggled(bool enabled)
{
    // Refreshes on opening only; closing needs no new contents.
    if (enabled)
        Refresh();
}
