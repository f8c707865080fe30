#include "support/MenuTour.h"

#include "base/Errors.h"
#include "companions/CompanionQueries.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/layout/InverseTitleSafeArea.h"
#include "core/layout/TitleSafeArea.h"
#include "engine/controls/Aim.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "online/requests/UserPoll.h"
#include "player/running/PlayerCollisionHandler.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/Unlocks.h"
#include "screens/events/results/EventEndedPopup.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "screens/story/StageSelectScreen.h"
#include "screens/story/unlocks/PopupEndingUnlocked.h"
#include "support/SteppedGame.h"
#include "telemetry/log/BrenzoLog.h"
#include "text/Localisation.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/OpenPopup.h"
#include "ui/popups/Popups.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <utility>

namespace
{

constexpr StoryStage ToursStage{0, 2};
constexpr int FramesToRest = 150;
constexpr int NoStoryIsNew = 3; // the map has told of all side stories

UIFlowNodes& Graph()
{
    return *AssetBundleManager::Instance()->LoadAsset<UIFlowNodes>("ui", "UIFlowNodes");
}

/// Those that count there, the first of a name first.
std::vector<UIFlowNodeTrigger> TriggersAt(const std::string& name)
{
    const UIPopupDefinition* popup = Graph().FindPopup(name);
    std::vector<UIFlowNodeTrigger> triggers = popup ? popup->m_triggers : Graph().FindNode(name)->m_triggers;
    triggers.insert(triggers.end(), Graph().m_globalTriggers.begin(), Graph().m_globalTriggers.end());
    return triggers;
}

void QueueCrate()
{
    GameContext::Instance()->GachaManager->AddPendingGachaBox("SuperLockbox", IncrementContext::EventMilestone, false);
    SteppedGame::UI().Trigger("LaunchGachaRewards");
}

/// A long one takes keys for ever to walk through.
void ShowShortLog()
{
    GameContext::Instance()->BrenzoLog->ClearMessages();
    SteppedGame::UI().Trigger("LaunchDebugLogging");
}

/// The player came fourth, and may close it by collecting.
engine::Routine ShowEndedEvent()
{
    const auto& event = GameContext::Instance()->SurvivalEventManager->CurrentEventInfo().EventDefinition;
    EventEndedPopup::RankedRewardResult result;
    result.Score = 3660;
    result.Rank = 4;
    result.Reward = event->m_limitedTimeEvent->Rewards->at(1);
    Online::Leaderboards::Scores best;
    for (const auto& [name, points] : {std::pair("Night Porter", 9840), {"Odile", 7215}, {"Two Dogs", 4980}})
    {
        best.emplace_back().Alias = name;
        best.back().Score = points;
    }
    if (co_await Popups::Open<EventEndedPopup>(event, result, 50, best))
        SteppedGame::UI().ClosePopup(false, false);
}

/// Two goals were reached.
void HandOverDailyRun(PlayerProfile& profile)
{
    profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    profile.SetValue(ProfileKeys::RunDailyModeIndex, 0);
    profile.SetValue(ProfileKeys::RunZombiesKilled, 118);
    profile.SetValue(ProfileKeys::DailyModePrevProgress, 0);
    profile.SetValue(ProfileKeys::DailyModeProgress, 2);
}

/// The first stage of the week's event, with what counts threefold, and twice.
void WinEventStage()
{
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    PlayerProfile& profile = SteppedGame::Profile();
    profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    events.SwitchEventTrack(EventTrackType::Easy);
    events.EventProgress().RestartEvent();
    events.EventProgress().StartJourney();
    events.RunStarted();
    using namespace ProfileKeys;
    for (const auto& [key, value] : {std::pair(EventRunWeapon01Kills, 17),
                                     {EventRunPointsWeapon01, 510},
                                     {EventRunWeapon02Kills, 12},
                                     {EventRunPointsWeapon02, 240},
                                     {EventRunOtherKillsCount, 9},
                                     {EventRunPointsOtherKills, 90}})
        profile.SetValue(key, value);
    events.RunCompleted();
}

/// The player came second.
DailyModeManager::Scores PastScores()
{
    DailyModeManager::Scores scores(57);
    for (int64_t rank = 0; DailyModeManager::LeaderboardScore & score : scores)
    {
        score.Rank = ++rank;
        score.Score = 160 - 21 * std::min<int64_t>(rank, 6);
        score.Alias = rank == 1 ? "Night Porter" : rank == 3 ? "Odile" : "Two Dogs";
    }
    if (const auto& player = GameContext::Instance()->OnlineServiceManager->User())
        scores[1].UserID = player->OrbaltID;
    return scores;
}

void Lock(int weapon)
{
    SteppedGame::Profile().SetValue(ProfileKeys::WeaponLevel(weapon), Constants::WeaponLevelLocked);
}

/// What the player's stars, goals and points have not reached yet is still to be won.
void LockWhatLiesAhead()
{
    using Kind = Utils::Unlock::Type;
    for (const auto ladder : {Utils::RewardType::Story, Utils::RewardType::Daily})
        for (const Utils::Unlock& reward : Utils::GetUnlocksOrdered(ladder))
            if (reward.UnlockType == Kind::Boost)
                SteppedGame::Profile().SetValue(ProfileKeys::AmmoUnlockSeen(reward.Index), reward.HasEnough(-1));
            else if (reward.UnlockType == Kind::Weapon && !reward.HasEnough(-1))
                Lock(reward.Index);
    if (const auto* ladder = GameContext::Instance()->SurvivalEventManager->CurrentEvent()->PrizeLadderDef())
        for (const auto& tier : ladder->m_prizeLadderTiers)
            if (tier.CheckForPrizeType(PrizeType::Weapon))
                Lock(tier.m_commonPrize->m_prizeData);
}

/// The first has enough for its next level, the second is on its way.
void NoteKillsOfTheRun(PlayerProfile& profile)
{
    constexpr int Kills[] = {46, 27};
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        profile.SetValue(ProfileKeys::RunZombiesKilledByWeapon(slot), Kills[slot]);
        if (const auto* weapon = Utils::GetWeaponDefinitionFromName(
                profile.GetValue(ProfileKeys::RunWeaponSlotContents(slot)).ToString()))
            profile.SetValue(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex), Kills[slot]);
    }
}

/// What screens expect of those before them.
void NoteChoices()
{
    PlayerProfile& profile = SteppedGame::Profile();
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    events.SwitchEventTrack(EventTrackType::Easy);
    if (EventProgress& journey = events.EventProgress(); journey.DidPlayerDie())
        journey.Revive();
    if (!SteppedGame::World() && SteppedGame::TopScreen() != "DailyMode")
    {
        profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Story));
        HandOverStoryRun(profile, ToursStage);
        NoteKillsOfTheRun(profile);
    }
    profile.SetValue(ProfileKeys::UIArmorySelectedWeapon, Utils::GetWeaponList().front()->m_weaponIndex);
    ArmoryEvents::CompanionUnlockID = Utils::GetCompanionList().front()->Name();
    PopupEndingUnlocked::SetContents(PopupEndingUnlocked::NormalEnding);
}

} // namespace

MenuTour::MenuTour(SteppedGame& game) : m_game(game)
{
    ChooseEvent();
    WinStages(StagesWithStars(), 3);
    OwnEverything();
    LockWhatLiesAhead();
    SteppedGame::Profile().SetValue(ProfileKeys::DailyModeFirstDayActive, false);
    SteppedGame::Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, NoStoryIsNew);
    FindWays();
    for (Stop& own : OwnWays())
        if (const auto found = std::ranges::find(m_stops, own.name, &Stop::name); found != m_stops.end())
            *found = std::move(own);
        else
            m_stops.push_back(std::move(own));

    Follow("FrameStoryOnClick");
    while (StageSelectScreen::Instance->IsAnimating()) // with the rewards of all those stars
        game.Hit({engine::Key::Escape});
}

void MenuTour::ChooseEvent()
{
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    if (!m_game.StepUntil([&] { return events.LoadCurrentEvent(EventTrackType::Easy, false); }))
        throw base::Error("there is no event to show");
    SteppedGame::Profile().SetValue(ProfileKeys::UserNameDefined, true);
}

void MenuTour::FindWays()
{
    m_ways = {{"Hub", {}}};
    for (size_t next = 0; next < m_ways.size(); ++next)
    {
        const auto [from, way] = m_ways[next];
        for (const UIFlowNodeTrigger& trigger : TriggersAt(from))
        {
            const std::string target = trigger.m_targetFlowNode;
            const UIFlowNode* node = Graph().FindNode(target);
            if (from == "SideStorySelect" && trigger.m_trigger == "SelectEvent") // events show more on the way
                continue;
            if (std::ranges::count(m_ways | std::views::keys, target) > 0 || (node && node->m_phase == "Reload"))
                continue;
            m_ways.emplace_back(target, way).second.push_back(trigger.m_trigger);
            if (!node || node->m_phase == "Menu")
                m_stops.push_back({target, way, [this, target, name = trigger.m_trigger] {
                                       NoteChoices();
                                       SteppedGame::UI().Trigger(name);
                                       m_game.WaitForScreen(target);
                                   }});
        }
    }
}

std::vector<MenuTour::Stop> MenuTour::OwnWays()
{
    using engine::Key;
    const auto text = &Localisation::Translate;
    const auto by = [this](std::string name, std::string_view from, std::function<void()> ask) {
        return Stop{name, WayInto(from), [this, name, ask] {
                        ask();
                        m_game.WaitForScreen(name);
                    }};
    };
    const auto panel = [this](std::string name, std::string_view from, std::function<void()> open) {
        return Stop{name, WayInto(from), open, true};
    };
    return {
        by("Hub", "StageSelect", [] { SteppedGame::UI().Trigger("FramePlayerHubOnClick"); }),
        by("PopupGeneralMessage", "Hub", [] { Utils::LaunchGeneralMessagePopup("AFTER_CREDITS_POPUP_BODY"); }),
        by("PopupMessageWithOptions", "Hub",
           [text] {
               Utils::LaunchPopupMessageWithOptions(text("EXIT_GAME_MESSAGE"),
                                                    {{text("EXIT_GAME_STAY"), {}}, {text("EXIT_GAME_LEAVE"), {}}});
           }),
        by("ConfirmationPopup", "Hub", [] { Popups::Open<ConfirmationPopup>(); }),
        by("DebugLogging", "Hub", &ShowShortLog),
        panel("DebugLoggingFilter", "Hub",
              [this] {
                  ShowShortLog();
                  m_game.WaitForScreen("DebugLogging");
                  m_game.Click("DebugLogging/Content/Choose");
              }),
        by("ChapterUnlocked", "StageSelect",
           [] {
               SteppedGame::Profile().SetValue(ProfileKeys::UIChapterCompleted, 1);
               SteppedGame::UI().Trigger("LaunchChapterUnlock");
           }),
        Stop{"SideStoryUnlock", WayInto("StageSelect"),
             [this] {
                 SteppedGame::Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 1); // read as it opens
                 SteppedGame::UI().Trigger("SideStoryUnlock");
                 m_game.WaitForScreen("SideStoryUnlock");
                 SteppedGame::Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, NoStoryIsNew);
             }},
        by("WeaponBuildPopup", "StageSelect", [] { SteppedGame::UI().Trigger("WeaponBuild"); }),
        by("StoryRewardsLadder", "StageSelect", [] { SteppedGame::UI().Trigger("LaunchRewardsLadder"); }),
        panel("DailyRewardsLadder", "DailyMode", [this] { m_game.Click("Reward/Ladder"); }),
        by("EventEndedPopup", "Hub", [] { SteppedGame::UI().StartRoutine(ShowEndedEvent()); }),
        panel("DeveloperPage", "MenuDebug", [this] { m_game.Click("Tools/Picture"); }),
        Stop{"EventStageResults", WayInto("Game"),
             [this] {
                 WinEventStage();
                 SteppedGame::UI().Trigger("ExitGameEventWin");
                 m_game.WaitForScreen("EventStageResults");
                 GameContext::Instance()->SurvivalEventManager->EventProgress().RestartEvent();
             }},
        panel("EventDied", "EventSelect",
              [this] {
                  EventProgress& journey = GameContext::Instance()->SurvivalEventManager->EventProgress();
                  if (!journey.JourneyInProgress())
                      journey.StartJourney();
                  journey.StartRun();
                  journey.PlayerDied();
                  m_game.Click("Enter");
                  m_game.WaitForScreen("EventStageSelect");
              }),
        panel("EventEquip", "EventSelect",
              [this] {
                  NoteChoices();
                  if (EventProgress& journey = GameContext::Instance()->SurvivalEventManager->EventProgress();
                      !journey.JourneyInProgress())
                      journey.StartJourney();
                  m_game.Click("Enter");
                  m_game.WaitForScreen("EventStageSelect");
                  m_game.Click("Next/Play");
                  m_game.WaitForScreen("PreRunEquip");
              }),
        panel("EventNewBest", "EventStageSelect",
              [] {
                  auto* reveal = engine::FindComponent<LeaderboardNewBestReveal>(engine::Inactive::Include);
                  reveal->Populate(3660, 4, 1);
                  reveal->GetObject()->SetActive(true);
              }),
        panel("EventPrizes", "EventLeaderboardPopup", [this] { m_game.Click("Tabs/PrizesTab"); }),
        panel("EventOverview", "EventLeaderboardPopup", [this] { m_game.Click("Tabs/OverviewTab"); }),
        panel("Settings", "HamburgerMenu", [this] { m_game.Click("Tabs/Settings"); }),
        panel("Controls", "HamburgerMenu", [this] { m_game.Click("Tabs/Controls"); }),
        panel("Inbox", "HamburgerMenu", [this] { m_game.Click("Tabs/Inbox"); }),
        by("GenericRewardPopup", "StageSelect",
           [] {
               GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, 50, IncrementContext::NotRelevant);
           }),
        Stop{"InboxThanksForVotingPopup", WayInto("HamburgerMenu"),
             [this] {
                 m_game.Click("Tabs/Inbox");
                 m_game.StepUntil([] { return UserPoll::CurrentPollAndVote() != nullptr; });
                 std::vector<int32_t>& votes = UserPoll::CurrentPollAndVote()->userResponse.front().Results;
                 const std::vector<int32_t> none = std::exchange(votes, {0, 1, 0});
                 SteppedGame::UI().Trigger("LaunchInboxThanksForVotingPopup");
                 m_game.WaitForScreen("InboxThanksForVotingPopup");
                 votes = none;
             }},
        by("GachaRewards", "StageSelect", QueueCrate),
        panel("OpenCrate", "StageSelect",
              [this] {
                  QueueCrate();
                  m_game.Click("GachaRewards/Open");
                  m_game.StepUntil([] { return SteppedGame::CanClick("GachaRewards/Collect"); });
              }),
        panel("OpenBag", "LootBags", [this] { m_game.Click("Signs/Second"); }),
        panel("ArmoryDogs", "ArmoryWeaponSelect", [this] { m_game.Click("Frame/Companions"); }),
        panel("ArmoryBoosts", "ArmoryWeaponSelect", [this] { m_game.Click("Frame/Boosts"); }),
        panel("Skins", "ArmoryWeaponDetails", [this] { m_game.Click("Panel/SkinsTab"); }),
        panel("ExitGamePopup", "Hub", [this] { m_game.Hit({Key::Escape}); }),
        panel("PauseMenu", "Game", [this] { m_game.Hit({Key::Escape}); }),
        panel("Retry", "Game",
              [this] {
                  GameContext::Instance()->GameModeManager->PlayerRanOutOfTime();
                  m_game.StepUntil([] { return SteppedGame::CanClick("Retry/First"); });
              }),
        by("DailyModeResults", "Game",
           [this] {
               HandOverDailyRun(SteppedGame::Profile());
               SteppedGame::UI().Trigger("ExitGameDailyWin");
               m_game.WaitForScreen("DailyModeResults");
               m_game.StepUntil([] { return SteppedGame::CanClick("DailyModeResults/Next"); });
           }),
        by("DailyEndedPopup", "DailyMode",
           [] {
               DailyModeManager::RankedRewardResult result;
               result.Score = 118;
               result.Rank = 2;
               result.ScoreMetaData = R"({"CARN": "ClearingHeader"})";
               DailyModeManager::Instance()->SetPastResult(result, PastScores());
               SteppedGame::UI().Trigger("LaunchDailyEndedPopup");
           }),
        panel("Experience", "StageChallengeResults",
              [this] {
                  m_game.StepUntil([] { return SteppedGame::CanClick("Next"); });
                  m_game.Click("Next");
              }),
        panel("Companions", "PreRunEquip", [this] { m_game.Click("Loadout/Companion"); }),
        panel("Ammunition", "PreRunEquip",
              [this] {
                  for (int card = 1; !SteppedGame::CanClick("Loadout/First/Ammo"); ++card) // one that has some
                  {
                      if (SteppedGame::CanClick("Loadout/First/Tap") && card > 1)
                          m_game.Click("Loadout/First/Tap");
                      m_game.Click("Weapons/Card[" + std::to_string(card) + ']');
                      m_game.Step(10);
                  }
                  m_game.Click("Loadout/First/Ammo");
              }),
    };
}

void MenuTour::ArmAndPlay(SteppedGame& game)
{
    game.WaitForScreen("PreRunEquip");
    game.Step(60);
    if (SteppedGame::CanClick("InputShield/FullScreenButton"))
        game.Click("InputShield/FullScreenButton");
    for (int card = 9; card > 0 && !SteppedGame::CanClick("PreRunEquip/Play"); --card)
        if (const std::string path = "Weapons/Card[" + std::to_string(card) + ']'; SteppedGame::CanClick(path))
        {
            game.Click(path);
            game.Step(15);
        }
    game.Click("PreRunEquip/Play");
}

std::vector<std::string> MenuTour::WayInto(std::string_view name) const
{
    for (const auto& [target, way] : m_ways)
        if (target == name)
            return way;
    throw base::Error("no way leads to " + std::string(name));
}

void MenuTour::GoTo(const Stop& stop)
{
    Approach(stop);
    stop.open();
    Rest();
}

void MenuTour::Approach(const Stop& stop)
{
    GoHome();
    for (const std::string& trigger : stop.way)
        Follow(trigger);
}

void MenuTour::Rest()
{
    m_game.Step(FramesToRest);
}

void MenuTour::Follow(const std::string& trigger)
{
    const std::vector<UIFlowNodeTrigger> triggers = TriggersAt(SteppedGame::TopScreen());
    const std::string target = std::ranges::find(triggers, trigger, &UIFlowNodeTrigger::m_trigger)->m_targetFlowNode;
    NoteChoices();
    SteppedGame::UI().Trigger(trigger);
    m_game.WaitForScreen(target);
    if (target == "Game")
        m_game.WaitForLevel();
    m_game.Step(FramesToRest / 3);
}

void MenuTour::GoHome()
{
    if (SteppedGame::World())
        m_game.LeaveRun();
    if (SteppedGame::CanClick("ExitGamePopup/First"))
        m_game.Click("ExitGamePopup/First");
    SteppedGame::Profile().SetValue(ProfileKeys::UIChapterCompleted, -1);
    SteppedGame::UI().CloseAllPopups(false);
    m_game.Step();
    Follow("FramePlayerHubOnClick");
}

void MenuTour::Use(const Shape& shape)
{
    const auto width = static_cast<float>(shape.width), height = static_cast<float>(shape.height);
    const auto aside = static_cast<float>(shape.notch), below = aside / 3.0f;
    engine::Screen::SetDevice({shape.width, shape.height, {aside, below, width - 2.0f * aside, height - below}});
    // A phone has one shape for good, and screens ask for it when they open.
    for (auto* area : engine::FindComponents<Brenzo::Core::TitleSafeArea>())
        area->ForceRefresh();
    for (auto* glass : engine::FindComponents<Brenzo::Core::InverseTitleSafeArea>())
    {
        glass->SetEnabled(false);
        glass->SetEnabled(true);
    }
}

void MenuTour::Use(std::string_view language)
{
    if (!Localisation::Instance()->SwitchLanguage(language, true))
        throw base::Error("there are no texts in " + std::string(language));
}

int MenuTour::StagesWithStars()
{
    return StoryStage::Final().IndexInStory();
}

void MenuTour::WinStages(int count, int stars)
{
    for (ChapterProgress& chapter : SteppedGame::Profile().ChapterProgress())
        for (int stage = 0; stage < chapter.ChapterDefinition().NumStages() && count > 0; ++stage, --count)
        {
            for (int star = 0; star < stars; ++star)
                chapter.SetChallengeComplete(stage, star, false);
            chapter.SetHighestStageCompleted(stage);
            chapter.SaveToProfile(SteppedGame::Profile());
        }
}

void MenuTour::OwnEverything()
{
    for (const auto& weapon : Utils::GetWeaponList())
        SteppedGame::Profile().SetValue(ProfileKeys::WeaponLevel(weapon->m_weaponIndex), 0);
    for (const auto& companion : Utils::GetCompanionList())
        SteppedGame::Profile().SetValue(ProfileKeys::CompanionLevel(companion->m_companionIndex), 0);
}

void MenuTour::Arrive()
{
    const GameModeManager& run = *GameContext::Instance()->GameModeManager;
    run.m_playerCollisionHandler->SetDebugInvincible(true);
    run.m_playerPhysics->Transform().SetPosition({0, 1, static_cast<float>(run.TargetDistance())});
}
