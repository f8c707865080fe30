/*
 * Plays through shipped events stage by stage, one test for each name that ShippedEvents() gives.
 * An event is read from its JSON file, made the current one and started as a journey; then every
 * stage is chosen in the profile, run for 200 steps and completed. No stage may log an error, and
 * the points at the end must match the number of stages.
 */
#include "core/json/JSON.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ProfileKeys.h"
#include "support/Shipped.h"
#include "support/StartedRun.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sstream>

using Brenzo::Core::JsonMap;

namespace
{

/// The roads of the events that the backend serves.
class LongEventRoadTest : public StartedRunTest, public testing::WithParamInterface<std::string>
{
protected:
    static std::shared_ptr<EventDefinition> LoadShipped(const std::string& name)
    {
        std::ifstream file(SourceRoot() / "live/events" / (name + ".json"));
        std::stringstream text;
        text << file.rdbuf();
        // The record wraps the event, and just the object under "data" is loaded.
        const Brenzo::Core::JsonValue record = Brenzo::Core::JSON::Deserialise(text.str());
        auto event = std::make_shared<EventDefinition>();
        event->LoadFromDictionary(*record.As<JsonMap>()->At("data").As<JsonMap>());
        return event;
    }

    /// As its stages' screen does.
    static void ChooseStage(const SurvivalEventManager& events)
    {
        const EventStageDefinition& stage = *events.GetNextEventStage();
        using namespace ProfileKeys;
        // The first pair spells out its type, and the braces after it take that type over.
        for (const auto& [key, value] : {std::pair(RunLevelSelected, stage.m_stageName),
                                         {RunLevelHeaderSelected, stage.m_stageHeaderName},
                                         {RunLevelZombieSpawnDefOverride, stage.m_zombieSpawnDefinition},
                                         {RunLevelLightingOverride, stage.m_lightingDef},
                                         {RunLevelWeaponSpawnDefOverride, stage.m_weaponSpawnDefinition},
                                         {RunLevelZombieProxyOverride, events.GetNextProxyZombieResource(stage)}})
            Profile().SetValue(key, value);
        Profile().SetValue(CurrentMode, static_cast<int>(GameMode::Event));
    }
};

TEST_P(LongEventRoadTest, AreAllThereOnEveryTier)
{
    StartMenus();
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const std::shared_ptr<EventDefinition> event = LoadShipped(GetParam());
    events.SwitchEventTrack(event->TrackType);
    events.SetCurrentEvent(event);
    events.EventProgress().StartEvent(event);
    events.EventProgress().StartJourney();
    // Nothing here counts stages: the loop ends once the calls after each run have moved the
    // journey to its end. Their order follows a real run, from start through completion to the
    // results screen.
    while (!events.EventProgress().JourneyComplete())
    {
        const EventStageDefinition& stage = *events.GetNextEventStage();
        SCOPED_TRACE(stage.m_stageHeaderName);
        events.EnterEventOnDifficulty(events.EventProgress().CurrentStage());
        EnterRun(stage.m_stageName, [&] { ChooseStage(events); });
        events.RunStarted();
        Step(200);
        ASSERT_TRUE(World());
        events.RunCompleted();
        events.OnResultsScreenEnter();
        LeaveRun();
        EXPECT_THAT(m_errors, testing::IsEmpty());
        // Cleared so that the next stage answers for its own errors only.
        m_errors.clear();
    }
    // At least 500 points a stage, so 1500 for an event of three.
    EXPECT_GE(events.EventProgress().JourneyPoints(), 500 * event->GetNumStages());
}

INSTANTIATE_TEST_SUITE_P(Long, LongEventRoadTest, testing::ValuesIn(ShippedEvents()));

} // namespace
