// One play-through whose game is killed over and over, at any moment or just before it touches the save, and goes on
// from what it finds. Looks whether anything is missing that was flushed, whether stars were paid for twice, and
// whether the player is stuck. The backend dies with the game, as it does for players.
//
//     bench_GameKills [kills [seed]]
#include "LongGame.h"
#include "Stopwatch.h"

#include "base/Format.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/File.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/Assets.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "support/LoyalPlayer.h"
#include "support/OwnBackend.h"
#include "utils/Constants.h"

#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <random>
#include <sstream>
#include <thread>

using Brenzo::Core::Storage::File;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Core::Storage::SingleValue;

namespace
{

// Main draws each life's length below this, so 0 to 7999.
constexpr int LongestLife = 8000; // milliseconds of work
constexpr int MostOperations = 400;
constexpr int LivesOfADay = 50;
constexpr int LivesBetweenReports = 50;
constexpr int StagesBeforeOtherRoads = 8;
constexpr double LongestOnAScreen = 900; // seconds
constexpr int LongestWithoutRun = 40;    // lives
// The tally of gold paid for stars lies in the game's own storage, so a kill treats it as it
// treats the rest of the save.
constexpr std::string_view PaidForStars = "BenchPaidForStars";
// A kill can leave the save in this state, so GoOn passes over complaints that end with these
// words.
constexpr std::string_view KilledBetweenMoves = "the journal is missing; the previous one takes its place";

/// What falls never, however the game goes on.
constexpr std::string_view Growing[] = {"HighestStageCompleted_",
                                        "ChapterStageChallenges_",
                                        "ChapterStageEliteChallenges_",
                                        "MaxWeaponLevel_",
                                        "CompanionLevel_",
                                        "HasSeenEndGameCutscene",
                                        "PremiumCurrencyMax",
                                        "StatTotalRuns",
                                        "StatZombiesKilled",
                                        "DailyModeGoalsEarned",
                                        "NUFStep"};

/// What outlives the game's process.
struct Witness
{
    static constexpr size_t Size = 100'000;

    // NoteFlush writes into the text that latest does not name. A kill in the middle of the copy
    // leaves the other one whole.
    char flushed[2][Size]; // by turns, as texts
    std::atomic<int> latest = 0;
    int faults = 0;
    int runs = 0;
    // Main adds one after each life, and a life sets it to 0 when it enters a run.
    int livesSinceRun = 0;
    double seconds = 0; // of the game's clock
};

// One line for each single value whose key starts with an entry of Growing, as "key number".
// CompareWithFlushed reads the lines back by splitting at white space, so such a key must not
// contain any.
std::string WhatGrows()
{
    std::ostringstream text;
    for (const auto& [key, holder] : KeyValueStorage::GetKeySpace())
        if (const auto single = std::dynamic_pointer_cast<SingleValue>(holder);
            single && std::ranges::any_of(Growing, [&](auto start) { return key.starts_with(start); }))
            text << key << ' ' << single->Get().ToInt32() << '\n';
    return text.str();
}

// What one child process plays. Live constructs it, then calls Begin, which checks the save it
// inherits and starts the game, then GoOn, which plays until the process is killed. What the next
// life or main must know goes into the witness, for everything else in memory is lost.
class Life : public LongGame
{
public:
    Life(Witness& witness, int number, const std::string& save, unsigned seed)
        : LongGame({.frame = 1.0f / 30, .online = true, .tutorial = true}), m_witness(witness), m_number(number),
          m_random(seed)
    {
        // The folder behind m_save goes, and persistent data is read from the folder that main
        // hands to every life. Thus a life starts from what the last one left on disk.
        std::filesystem::remove_all(m_save.Path());
        platform::StorageFolders::SetCurrent({.persistentData = save, .internal = {}, .external = {}});
        // The backend starts afresh in each process, so the days that went by are passed again:
        // life 120 lets 120 / 50 = 2 of them pass.
        for (int day = 0; day < number / LivesOfADay; ++day)
            Backend().LetADayPass();
    }

    void Begin()
    {
        // One life in three also gets a countdown of file operations. A draw of 0 kills at the
        // first operation, 399 at the 400th. The limit that main sets still holds, so such a life
        // may end sooner.
        if (m_random() % 3 == 0)
            File::s_onOperation = [left = m_random() % MostOperations](auto, const std::string&) mutable {
                // SIGKILL cannot be caught, so no destructor and no buffered write softens the
                // end.
                if (left-- == 0)
                    raise(SIGKILL);
            };
        // Before the game starts and can change a value, so that the comparison sees the save as
        // the last life left it.
        CompareWithFlushed();
        // Only remembered here, since the flush is still to come and the kill may hit it.
        // NoteFlush makes it a promise later.
        m_flushes = KeyValueStorage::OnBeforeFlushed.Add([this] { m_flushing = WhatGrows(); });
        StartGame();
        StepUntil([] { return GameContext::Initialised() && GameContext::Instance()->CurrencyHandler; });
        // Has to precede the subscription below and any further play: tally and stars are compared
        // as they were found.
        CompareWithStars();
        m_payments = GameContext::Instance()->CurrencyHandler->OnCurrencyIncremented.Add(
            [](CurrencyType, int gold, IncrementContext context, const auto&) {
                if (context == IncrementContext::StoryRun)
                    KeyValueStorage::SetValue(PaidForStars,
                                              KeyValueStorage::GetValue(PaidForStars, 0).ToInt32() + gold);
            });
    }

    // Plays one road for the whole life and watches the clock, the runs and the screens after each
    // turn of the player. It returns only when the game is stuck; otherwise the kill ends it.
    void GoOn()
    {
        LoyalPlayer player(*this);
        player.Take(ChooseRoad());
        std::string screen;
        double sinceScreen = 0;
        bool wasRunning = false;
        for (;;)
        {
            const float before = engine::Time::UnscaledGame();
            player.Play();
            // Where the game's clock falls back during a turn, the turn counts as 0 seconds.
            const double passed = std::max(engine::Time::UnscaledGame() - before, 0.0f);
            m_witness.seconds += passed;
            // Play has returned, so a flush that began within it is no longer in progress and may
            // be held against the next life.
            NoteFlush();
            for (const std::string& complaint : TakeComplaints())
                if (!complaint.ends_with(KilledBetweenMoves))
                    Complain(complaint);

            const bool isRunning = World() != nullptr;
            // Only the change from no world to a world counts, so a run that lasts many turns is
            // counted once.
            if (isRunning && !wasRunning)
            {
                ++m_witness.runs;
                m_witness.livesSinceRun = 0;
            }
            wasRunning = isRunning;
            // Time adds up only while the top screen has the same name after a turn as after the
            // one before. Any change starts again from 0.
            sinceScreen = TopScreen() == screen ? sinceScreen + passed : 0;
            screen = TopScreen();
            if (sinceScreen > LongestOnAScreen)
            {
                Complain("stuck on " + screen);
                return;
            }
        }
    }

    void Report()
    {
        std::printf("life %d: %d stages, %d stars, %d gold, %d runs in %.1f hours\n", m_number,
                    Profile().GetNumStoryStagesCompleted(), Profile().TotalStoryStageChallengesComplete(),
                    Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), m_witness.runs,
                    m_witness.seconds / 3600);
        std::fflush(stdout);
    }

private:
    void Complain(const std::string& fault)
    {
        ++m_witness.faults;
        std::printf("life %d: %s\n", m_number, fault.c_str());
        // Without this the line would be lost in the buffer when the process is killed.
        std::fflush(stdout);
    }

    void NoteFlush()
    {
        if (m_flushing.empty())
            return;
        // Turns 0 into 1 and 1 into 0.
        const int next = 1 - m_witness.latest;
        // strncpy fills the rest with zeros, so nothing of a longer, older text remains. The last
        // byte is never written and stays the zero that the fresh mapping gave it.
        std::strncpy(m_witness.flushed[next], m_flushing.c_str(), Witness::Size - 1);
        // Last, once the text is complete: from here on the next life is measured by it.
        m_witness.latest = next;
        m_flushing.clear();
    }

    void CompareWithFlushed()
    {
        std::istringstream flushed(m_witness.flushed[m_witness.latest]);
        std::string key;
        // A missing key reads as -100, so it is noticed even where 0 was flushed. Higher values
        // are fine, as the game may have saved more before it died. Before the first flush the
        // text is empty and nothing is compared.
        for (int value = 0; flushed >> key >> value;)
            if (const int found = KeyValueStorage::GetValue(key, -100).ToInt32(); found < value)
                Complain(base::Format("{0} was {1} and is {2}", key, value, found));
    }

    /// Each is paid for once.
    void CompareWithStars()
    {
        const auto& rewards =
            *engine::Assets::Load<ChallengeRewardDefinition>("definitions", "Challenges/ChallengeRewards");
        int worth = 0;
        int stageInStory = 0;
        // The stage number runs on from chapter to chapter: after a first chapter of 10 stages,
        // the second begins at 10. Rewards are looked up by this number, while stars are looked up
        // by the stage within the chapter.
        for (const ChapterProgress& chapter : Profile().ChapterProgress())
            for (int stage = 0; stage < chapter.ChapterDefinition().NumStages(); ++stage, ++stageInStory)
                for (int star = 0; star < Constants::ChallengesPerStage; ++star)
                    for (const bool elite : {false, true})
                        if (chapter.IsChallengeComplete(stage, star, elite))
                            worth += rewards.GetStoryChallengeReward(stageInStory, elite);
        // Only too much is a fault: 40 paid for stars worth 30 is reported, 30 paid for 40 is not.
        if (const int paid = KeyValueStorage::GetValue(PaidForStars, 0); paid > worth)
            Complain(base::Format("{0} gold was paid for stars that are worth {1}", paid, worth));
    }

    LoyalPlayer::Road ChooseRoad()
    {
        using enum LoyalPlayer::Road;
        constexpr LoyalPlayer::Road Others[] = {SideStory, Event, Daily, Stars};
        const bool isFree = Profile().GetNumStoryStagesCompleted() >= StagesBeforeOtherRoads;
        // Below 8 completed stages it is always the story. After that half the lives stay with it,
        // and each other road gets one in eight.
        return isFree && m_random() % 2 == 0 ? Others[m_random() % std::size(Others)] : Story;
    }

    Witness& m_witness;
    int m_number;
    std::mt19937 m_random;
    std::string m_flushing;
    engine::Subscription m_flushes;
    engine::Subscription m_payments;
};

/// Until it is killed.
[[noreturn]] void Live(Witness& witness, int number, const std::string& save, unsigned seed)
{
    // If main itself is stopped, the child dies too instead of playing on without anyone to kill
    // it.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    try
    {
        Life life(witness, number, save, seed);
        life.Begin();
        if (number % LivesBetweenReports == 0)
            life.Report();
        life.GoOn();
    }
    catch (const std::exception& fault)
    {
        ++witness.faults;
        std::printf("life %d: %s\n", number, fault.what());
        std::fflush(stdout);
    }
    // Reached when GoOn gave up or something was thrown. _exit runs none of the exit handlers that
    // the child inherited through fork.
    _exit(EXIT_FAILURE);
}

/// Milliseconds that it has computed: a busy machine makes no life shorter.
void KillAfter(pid_t process, double milliseconds)
{
    clockid_t clock{};
    clock_getcpuclockid(process, &clock);
    // Yields 0 while the child lives. A child that ended by itself is collected here, and the loop
    // ends without a kill.
    while (waitpid(process, nullptr, WNOHANG) == 0)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        if (MillisecondsOf(clock) < milliseconds)
            continue;
        kill(process, SIGKILL);
        // Waits until the process is really gone, so that the next life does not share the save
        // with it.
        waitpid(process, nullptr, 0);
        return;
    }
}

} // namespace

int main(int count, char** arguments)
{
    const int kills = count > 1 ? std::atoi(arguments[1]) : 1000;
    std::mt19937 random(count > 2 ? static_cast<unsigned>(std::atoi(arguments[2])) : 1);
    const std::string save = ScratchFolder() / "save";
    std::filesystem::create_directories(save);
    // Shared and anonymous: what a child writes is seen by main and by later children, and
    // outlasts the child's death. The pages start as zeros, which makes both texts empty.
    void* shared = mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Witness& witness = *new (shared) Witness;
    for (int life = 0; life <= kills; ++life)
    {
        // Drawn in main, like the length below, so the same seed on the command line gives the
        // same sequence of seeds and lengths.
        const unsigned seed = random();
        const pid_t child = fork();
        if (child == 0)
            Live(witness, life, save, seed);
        KillAfter(child, random() % LongestLife);
        // Complains at 40 lives and again at 80, not at each one in between.
        if (++witness.livesSinceRun % LongestWithoutRun == 0)
        {
            ++witness.faults;
            std::printf("no run was entered for %d lives\n", witness.livesSinceRun);
        }
    }
    std::printf("%d kills, %d runs and %.1f hours between them, %d faults\n", kills, witness.runs,
                witness.seconds / 3600, witness.faults);
    return witness.faults == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
