/*
 * Plays the game through from a new save and keeps a log of how long progress takes. Each public
 * chapter hands Play a road and a condition; Play repeats PlayAMoment until the condition holds in
 * the menus, counts the screens that come up, and lets LookAround find what is new. Two limits on
 * the played clock end a run that no longer gets on, through GiveUp. PlayFirstEvening must come
 * before GoOnWithEarlyCopy, as it makes the copy of the save that the latter puts back.
 */
#include "support/WholeGame.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Aim.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "support/OwnBackend.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cstdio>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

constexpr float Frame = 1.0f / 30;          // seconds
constexpr double LongestWithoutMove = 1800; // seconds on one screen, or trying one stage again
// Seconds without a new belonging, over all roads together.
constexpr double LongestWithoutNews = 7200;
// Drawing is on for this many moments before the picture is saved.
constexpr int FramesOfAPicture = 3;

int Number(std::string_view key)
{
    return SteppedGame::Profile().GetValue(key);
}

int StagesWon()
{
    return SteppedGame::Profile().GetNumStoryStagesCompleted();
}

bool IsRunning()
{
    // Initialised comes first, so the world is asked for only once there is a game context.
    return GameContext::Initialised() && SteppedGame::World();
}

std::string Clock(double seconds)
{
    // Parts of a minute are dropped: 3725 seconds make 62 minutes, which reads "1:02".
    const int minutes = static_cast<int>(seconds / 60);
    return base::Format("{0}:{1:00}", minutes / 60, minutes % 60);
}

/// All that a player would call theirs.
std::set<std::string> Belongings()
{
    // Things are told apart by their text alone, so each needs one that stays the same from one
    // look to the next.
    std::set<std::string> all;
    for (int stage = 1; stage <= StagesWon(); ++stage)
        all.insert("stage " + std::to_string(stage));
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true, .availableOnly = true}))
        all.insert(Utils::GetWeaponTitle(weapon->m_weaponIndex));
    for (const auto& companion : Utils::GetCompanionList())
        if (Utils::GetCompanionLevel(companion->m_companionIndex, false) >= 0)
            all.insert(companion->Name());
    for (const auto& ammunition : GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions)
        if (SpecialAmmoHelpers::IsAmmoUnlocked(ammunition.m_ammoType, ammunition.m_weaponClass))
            all.insert(base::EnumToText(ammunition.m_weaponClass) + ' ' + base::EnumToText(ammunition.m_ammoType));
    // Skins are known by their number only: a third one adds "skin 3", whichever it is.
    for (int skin = 1; skin <= GameContext::Instance()->WeaponSkinsManager->GetOwnedSkinsAmount(); ++skin)
        all.insert("skin " + std::to_string(skin));
    return all;
}

} // namespace

void WholeGame::Stretch::Lengthen(double length, const std::string& ending)
{
    // Of two equal stretches the earlier one stays.
    if (length > seconds)
        *this = {length, ending};
}

WholeGame::WholeGame(const Settings& settings)
    : SteppedGame({.display = settings.folder.empty() ? engine::EngineSettings::Display::None
                                                      : engine::EngineSettings::Display::OffScreen,
                   .frame = Frame,
                   .online = true,
                   .tutorial = true}),
      m_playing(settings)
{
    // Even with a folder for pictures, drawing stays off until PlayAMoment finds one due.
    engine::Picture::SetDrawing(false);
    m_player.Learns = settings.learns;
    StartGame();
}

void WholeGame::PlayFirstEvening()
{
    const auto hasVerger = [] {
        return Utils::GetWeaponCurrentLevel(*Utils::GetWeaponDefinitionFromName("Rifle04"), false) >= 0;
    };
    Play("the tutorial", Road::Story, [] { return StagesWon() >= 4; });
    // Taken after four stages, while the save is still far behind what the backend will know.
    // Without an option to overwrite, this copy throws if the files are already there.
    std::filesystem::copy(m_save.Path(), m_copy, std::filesystem::copy_options::recursive);
    Play("a side story", Road::SideStory, hasVerger);
    Play("the story", Road::Story, [] { return StagesWon() >= 5; });
    Play("an event", Road::Event, [this] { return m_visits["PopupEventJourneyComplete"] > 0; });
    Play("the story", Road::Story, [] { return StagesWon() >= 8; });
    Play("a daily road", Road::Daily, [this] { return m_visits["DailyModeResults"] > 0; });
}

void WholeGame::PlayOnToFirstEnding()
{
    SleepUntilTomorrow();
    Play("the story", Road::Story, [] { return StagesWon() >= 12; });
    SleepUntilTomorrow();
    // Visits are never set back, and the first evening has left some here, so only a rise above
    // this number shows a new run.
    const int runs = m_visits["DailyModeResults"];
    Play("the daily road without weapons", Road::Daily, [&] { return m_visits["DailyModeResults"] > runs; });
    Play("the story", Road::Story, [] { return Number(ProfileKeys::HasSeenEndGameCutscene(1)) != 0; });
}

void WholeGame::PlayEliteStage()
{
    Play("all stars of a chapter", Road::Stars,
         [] { return std::ranges::any_of(Profile().ChapterProgress(), &ChapterProgress::EliteModeUnlocked); });
    Play("an elite stage", Road::Stars, [] {
        return std::ranges::any_of(Profile().ChapterProgress(),
                                   [](const auto& chapter) { return chapter.IsChallengeComplete(0, 0, true); });
    });
}

void WholeGame::GoOnWithEarlyCopy()
{
    // Read before the old save comes back, as this is the number that the other device has to
    // reach.
    const int stars = Profile().TotalStoryStageChallengesComplete();
    Step(30); // the backend gets the rest
    // The storage is let go before its files are replaced, and the folder is emptied first because
    // the copy does not overwrite.
    StartGameAgain([this] {
        KeyValueStorage::Dispose();
        m_save.Clear();
        std::filesystem::copy(m_copy, m_save.Path(), std::filesystem::copy_options::recursive);
    });
    Play("another device", Road::Story, [stars] { return Profile().TotalStoryStageChallengesComplete() >= stars; });
}

void WholeGame::Play(const char* what, Road road, const std::function<bool()>& isDone)
{
    std::printf("%s  %s\n", Clock(m_seconds).c_str(), what);
    m_player.Take(road);
    m_road = road;
    // Only the wait on one screen starts anew with each road; the time since the last news runs on
    // from road to road.
    m_lastMove = m_seconds;
    std::string screen;
    // The order matters: the world, the UI and the condition are asked only when the context
    // exists. A condition that comes true during a run or a change of phase has to wait for the
    // menus, and one that already holds there ends this without a frame.
    while (!GameContext::Initialised() || World() || UI().IsChangingPhase() || !isDone())
    {
        PlayAMoment();
        if (const std::string now = TopScreen(); now != screen)
        {
            screen = now;
            ++m_visits[now];
            m_lastMove = m_seconds;
            // Looks only in the menus and when the screen has changed, so what a run brought in is
            // noticed after it.
            if (GameContext::Initialised() && !World())
                LookAround();
        }
        if (m_seconds - m_lastMove > LongestWithoutMove || m_seconds - m_lastNews > LongestWithoutNews)
            GiveUp();
    }
}

void WholeGame::PlayAMoment()
{
    // Stays due over several moments, since m_nextPicture moves on only when the picture has been
    // saved.
    const bool isPictureDue = !m_playing.folder.empty() && m_seconds > m_nextPicture;
    if (isPictureDue)
        engine::Picture::SetDrawing(true);
    const float before = engine::Time::UnscaledGame();
    m_player.Play();
    // If the clock goes from 500 back to 0.03, the difference of −499.97 counts as 0, so the
    // totals never shrink.
    const double passed = std::max(engine::Time::UnscaledGame() - before, 0.0f); // the clock begins anew with the game
    m_seconds += passed;
    m_secondsInRuns += IsRunning() ? passed : 0;
    m_secondsOfStory += m_road == Road::Story ? passed : 0;
    // The count goes up only while a picture is due: the first two moments leave here, the third
    // saves.
    if (!isPictureDue || ++m_framesDrawn < FramesOfAPicture)
        return;
    // Named after the whole second: 73.4 gives 00073.png, and the zeros keep the files in order.
    SavePicture(m_playing.folder / base::Format("{0:00000}.png", static_cast<int>(m_seconds)));
    engine::Picture::SetDrawing(false);
    m_framesDrawn = 0;
    m_nextPicture = m_seconds + m_playing.secondsBetweenPictures;
}

void WholeGame::LookAround()
{
    std::set<std::string> belongings = Belongings();
    std::string news;
    for (const std::string& thing : belongings)
        if (!m_belongings.contains(thing))
            news += (news.empty() ? "" : ", ") + thing;
    // Without news the old set stays, even if something has gone from it.
    if (news.empty())
        return;
    m_belongings = std::move(belongings);
    // Measured before m_lastNews is set, or each stretch would be zero.
    m_beforeNews.Lengthen(m_seconds - m_lastNews, news);
    m_lastNews = m_seconds;
    if (const int won = StagesWon(); won > m_stagesWon)
    {
        // Counted in seconds of the story's road, so that side stories, events and daily roads
        // don't make a stage look slow. Two stages won since the last look share one stretch.
        m_beforeStage.Lengthen(m_secondsOfStory - m_lastStage, news);
        m_lastStage = m_secondsOfStory;
        m_stagesWon = won;
    }
    std::printf("%s      %s (%d stars, %d gold)\n", Clock(m_seconds).c_str(), news.c_str(),
                Profile().TotalStoryStageChallengesComplete(), Number(ProfileKeys::PremiumCurrency));
    // Shows the line at once, also when the output goes to a file or a pipe.
    std::fflush(stdout);
}

void WholeGame::SleepUntilTomorrow()
{
    // The day passes at the backend first, so the game that starts next finds the new date there.
    Backend().LetADayPass();
    StartGameAgain();
}

std::string WholeGame::Report() const
{
    int runs = 0;
    int most = 0;
    int hardest = 0;
    // Stages are counted from 0 here and from 1 in the text. On a tie the first stage stays the
    // hardest; without runs the report says 0 of stage 0.
    for (const auto& [stage, count] : m_player.Runs())
    {
        runs += count;
        if (count > most)
        {
            most = count;
            hardest = stage + 1;
        }
    }
    return base::Format("{0} hours played, {1} of them in runs\n"
                        "{2} runs of the story's stages, {3} of them because a new one was too hard; {4} of stage {5}\n"
                        "longest on the way to a new stage: {6:0} minutes, to {7}\n"
                        "longest without anything new: {8:0} minutes, before {9}\n",
                        Clock(m_seconds), Clock(m_secondsInRuns), runs, m_player.StepsBack(), most, hardest,
                        m_beforeStage.seconds / 60, m_beforeStage.end, m_beforeNews.seconds / 60, m_beforeNews.end);
}

void WholeGame::GiveUp() const
{
    // The report goes into the error too, followed by the path of each control that could be
    // reached at that moment.
    std::string message = "stuck on " + TopScreen() + "\n" + Report() + "within reach:";
    for (const engine::SceneObject* control : engine::Aim::ControlsInReach())
        message += "\n    " + control->Path();
    throw base::Error(message);
}
