#pragma once

#include "engine/controls/Aim.h"
#include "engine/device/Device.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/PlayerHubScreen.h"
#include "support/StartedGame.h"
#include "ui/tabbar/FrameScreen.h"

#include <gmock/gmock.h>

/// A new player at the hub, on a device that has the internet but has not heard from the backend.
class AtTheHub : public StartedGameTest
{
protected:
    AtTheHub()
    {
        engine::Device::SetInternet(engine::Reachability::Local);
        StartMenus();
    }
    ~AtTheHub() override
    {
        EXPECT_THAT(m_errors, testing::IsEmpty());
        engine::Device::SetInternet(std::nullopt);
    }

    static PlayerHubScreen& Hub() { return dynamic_cast<PlayerHubScreen&>(*UI().PlayerHub()); }
    static FrameScreen& Frame() { return *UI().Frame(); }
    static bool IsShown(std::string_view path) { return engine::FindAllByPath(path).at(0)->ActiveInHierarchy(); }

    static void CompleteStages(int count)
    {
        for (ChapterProgress& chapter : Profile().ChapterProgress())
        {
            const int here = std::min(count, static_cast<int>(chapter.ChapterDefinition().m_stageNames.size()));
            chapter.SetHighestStageCompleted(here - 1);
            count -= here;
        }
    }
    static void GoOnline()
    {
        TimeService::Current().ServerTimeReliability = TimeService::Reliability::TimeReliable;
        const auto user = std::make_shared<Brenzo::Orbalt::User>();
        user->OrbaltID = 1;
        GameContext::Instance()->OnlineServiceManager->SetUser(user);
        GameContext::Instance()->OnlineServiceManager->SetReady(true);
    }
    static EventDefinition& BeginEvent(EventTrackType track, int seconds)
    {
        const auto event = std::make_shared<EventDefinition>();
        event->Load(R"({"Levels": [{"StageHeaderName": "Level02Header"}]})");
        event->TrackType = track;
        const int64_t now = Utils::UTCTimeToEpochTime(Utils::GetServerTime());
        event->m_limitedTimeEvent = std::make_shared<LimitedTimeEvent>(
            LimitedTimeEvent{.ID = 1, .StartTimeRaw = now, .EndTimeRaw = now + seconds});
        Game::Events().GetEvent(track).EventDefinition = event;
        Game::Events().GetEvent(track).EventProgress.StartEvent(event);
        return *event;
    }
    /// The hub as it is after a run.
    void ComeBack()
    {
        const engine::RoutineHandle reload = UI().StartRoutine(UI().Reload("Hub"));
        StepUntil([&] { return !reload.Running(); });
        Step(20);
    }
};
