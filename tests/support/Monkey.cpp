/*
 * Drives a stepped game with input drawn from one seeded generator and throws at the first sign of
 * trouble. The constructor starts the game in a state that the seed picks. Play then repeats Act,
 * which records what is in reach, may play, end or disturb the game, and makes one press. Events
 * are queued and take effect in Wait, which steps the game, counts m_frame and runs Check after
 * each step. Check measures the frame numbers in m_lastInReach and m_lastUnshielded against a
 * limit; Fail throws with the deeds that Note has kept.
 */
#include "support/Monkey.h"

#include "base/Errors.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/profiles/MultiProfileEmulator.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"
#include "support/RandomPlayer.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShield.h"
#include "utils/Constants.h"

#include <algorithm>

using engine::InputQueue;
using engine::Key;
using engine::TouchPhase;
using engine::Vector2;

namespace
{

// 30 seconds at 0.05 a frame make 600 frames. What one Act waits for has to stay well below that,
// or Check takes it for a dead end. At worst it is 199 frames in PlayRun, 99 out of focus, 17 for
// a long touch and 11 of rest: 326.
constexpr int LongestHelplessness = static_cast<int>(30.0f / Monkey::Frame); // frames
constexpr int PressesOfAShortRun = 6;
constexpr int PressesOfALongRun = 60;
constexpr int PressesBetweenDisturbances = 50;
constexpr int LongestWayHome = 1500; // presses
constexpr size_t DeedsTold = 25;

constexpr Key OtherKeys[] = {Key::UpArrow,
                             Key::DownArrow,
                             Key::LeftArrow,
                             Key::RightArrow,
                             engine::JoystickButton(0, 11),
                             engine::JoystickButton(0, 12),
                             engine::JoystickButton(0, 13),
                             engine::JoystickButton(0, 14),
                             Key::Space};

bool IsRunning()
{
    const engine::Ref<WorldManager> world =
        GameContext::Initialised() ? SteppedGame::World() : engine::Ref<WorldManager>();
    return world && world->m_loaded && engine::Time::Scale() > 0.0f;
}

bool IsAtHub()
{
    return SteppedGame::TopScreen() == "Hub" && !SteppedGame::UI().IsChangingPhase() &&
           !GameReloadHelper::IsSwitching();
}

} // namespace

Monkey::Monkey(SteppedGame& game, unsigned seed, Ground ground)
    : m_game(game), m_random(seed), m_ground(ground), m_pressesOfARun(PressesOfAShortRun)
{
    // Added before the game starts, so that what it logs while starting counts too. Throwing is
    // left to Check. The lambda holds this, so the destructor has to remove it.
    m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
        if (line.type >= engine::LogType::Warning)
            m_complaints.push_back(line.text);
    });
    engine::Random::Seed(static_cast<int>(seed));
    game.StartMenus();
    MenuTour::Use(MenuTour::Shapes[Below(std::size(MenuTour::Shapes))]);
    MenuTour::Use(ShippedLanguages()[Below(ShippedLanguages().size())]);
    // The remainder of the seed decides: 0 wins no stages here, 1 wins some and owns everything, 2
    // wins some, and 3, as with seed 7, goes on to WinAllButTheMap. The stages run from none to
    // all that have stars, the stars from 1 to the full number.
    if (seed % 4 != 0)
        MenuTour::WinStages(Below(MenuTour::StagesWithStars() + 1), 1 + Below(Constants::ChallengesPerStage));
    if (seed % 4 == 1)
        MenuTour::OwnEverything();
    game.Restart();
    if (seed % 4 == 3)
        WinAllButTheMap();
}

/// All stages and stars, the last of them in a run that the map has not shown yet: it has much to tell.
void Monkey::WinAllButTheMap()
{
    MenuTour::WinStages(MenuTour::StagesWithStars(), Constants::ChallengesPerStage);
    MenuTour::WinStages(MenuTour::StagesWithStars() + 1, 0);
    PlayerProfile& profile = SteppedGame::Profile();
    profile.SetValue(ProfileKeys::RunChapterIndex, Below(2));
    profile.SetValue(ProfileKeys::RunStageChapterIndex, 0);
    profile.SetValue(ProfileKeys::RunChallengeComplete(0), 1.0f);
}

Monkey::~Monkey()
{
    engine::Log::RemoveListener(m_listener);
    engine::Screen::SetDevice({});
}

// Act returns whether something was in reach, added as 1 or 0, so idle presses count in neither
// loop. A dead end in the first loop is left to Check, which throws after 600 frames. The second
// presses on at random until the hub is on top, for about 1500 counted presses.
void Monkey::Play(int presses)
{
    for (int made = 0; made < presses;)
        made += Act();
    for (int made = 0; !IsAtHub(); made += Act())
        if (made > LongestWayHome)
            Fail("there is no way back to the hub");
}

bool Monkey::Act()
{
    const std::vector<engine::SceneObject*> controls = engine::Aim::ControlsInReach();
    const bool inReach = !controls.empty();
    if (inReach)
    {
        // Paths and points are copied, as the objects may be gone after the next step. While
        // nothing is in reach the old list stays, and presses land where controls have been.
        m_targets.clear();
        for (engine::SceneObject* control : controls)
        {
            const auto* selectable = control->GetComponent<engine::Selectable>();
            m_targets.push_back(
                {control->Path(), *engine::Aim::At(*control).point, selectable && selectable->IsMain()});
        }
        m_lastInReach = m_frame;
        ++m_presses[SteppedGame::TopScreen()];
    }
    CutRunShort();
    if (m_ground == Ground::WholeGame)
    {
        PlayRun();
        if (Below(PressesBetweenDisturbances) == 0)
            Disturb();
    }
    Press();
    // Mostly faster than any screen can come or go.
    Wait(Below(4) == 0 || !inReach ? Below(12) : Below(2));

    if (Below(20) == 0)
        for (const std::string& fault : ShownTexts().Keys())
            Fail(fault);
    if (IsAtHub())
        CheckHub();
    return inReach;
}

void Monkey::Press()
{
    // The limits are shares of a thousand: 28% clicks, 28% touches, 14% two at once, 5% back, 11%
    // submit, 8% other keys, 2% each for the wheel and a click anywhere, 1.9% drags. Only 999
    // quits, and Wait then restarts the game.
    const int roll = Below(1000);
    if (roll < 280)
        Click(Target());
    else if (roll < 560)
    {
        const Vector2 point = Target();
        Touch(point, point, Below(10) == 0 ? 15 : 0);
    }
    else if (roll < 700)
        PressTwoAtOnce();
    else if (roll < 750)
        Hit(BackKey());
    else if (roll < 860)
        Hit(SubmitKey());
    else if (roll < 940)
        Hit(OtherKeys[Below(std::size(OtherKeys))]);
    else if (roll < 960)
        TurnWheel();
    else if (roll < 980)
        Click(Anywhere());
    else if (roll < 999)
    {
        const Vector2 from = Target();
        Touch(from, Anywhere(), 1 + Below(4));
    }
    else
    {
        Note("closes the window");
        engine::Engine::Instance().Quit();
    }
}

/// Controls answer when they are let go, and keys when they go down: both fall into one frame.
void Monkey::PressTwoAtOnce()
{
    Note("at once:");
    const Vector2 points[] = {Target(), Target()};
    const int fingers = 1 + Below(2);
    for (int finger = 0; finger < fingers; ++finger)
        InputQueue::Add(engine::TouchEvent{finger, TouchPhase::Began, points[finger]});
    Wait(1);
    for (int finger = 0; finger < fingers; ++finger)
        InputQueue::Add(engine::TouchEvent{finger, TouchPhase::Ended, points[finger]});
    // The finger's Ended event is still in the queue, so the key goes down in the same step. A
    // Wait before Hit would part them.
    if (fingers == 1)
        Hit(Below(2) == 0 ? BackKey() : SubmitKey());
    else
        Wait(1);
}

void Monkey::Click(Vector2 point)
{
    InputQueue::Add(engine::MouseMoveEvent{point});
    for (const bool down : {true, false})
    {
        InputQueue::Add(engine::KeyEvent{Key::Mouse0, down});
        Wait(1);
    }
}

// Takes frames + 2 steps: one to come down, one for each move, one to leave. With 0 it is a tap,
// and nothing is divided; with 4 the finger passes 0.25, 0.5, 0.75 and 1 of the way.
void Monkey::Touch(Vector2 from, Vector2 to, int frames)
{
    InputQueue::Add(engine::TouchEvent{0, TouchPhase::Began, from});
    Wait(1);
    for (int frame = 1; frame <= frames; ++frame)
    {
        const float share = static_cast<float>(frame) / static_cast<float>(frames);
        InputQueue::Add(engine::TouchEvent{0, TouchPhase::Moved, from + (to - from) * share});
        Wait(1);
    }
    InputQueue::Add(engine::TouchEvent{0, TouchPhase::Ended, to});
    Wait(1);
}

void Monkey::Hit(Key key)
{
    InputQueue::Add(engine::KeyEvent{key, true});
    Wait(1);
    InputQueue::Add(engine::KeyEvent{key, false});
    Wait(1);
}

void Monkey::TurnWheel()
{
    Note("turns the wheel over");
    InputQueue::Add(engine::MouseMoveEvent{Target()});
    InputQueue::Add(engine::MouseScrollEvent{static_cast<float>(Below(11) - 5)});
    Wait(1);
}

void Monkey::CutRunShort()
{
    const engine::Ref<WorldManager> world = SteppedGame::World();
    if (!world || !world->m_loaded)
    {
        m_pressesInRun = 0;
        return;
    }
    // A count of 0 marks a new run, which draws its length from 1 to 60. On Ground::Menus it stays
    // at the 6 from the constructor.
    if (m_pressesInRun == 0 && m_ground == Ground::WholeGame)
        m_pressesOfARun = 1 + Below(PressesOfALongRun);
    // In a run that goes on, having no control to press is no dead end, so the frame that Check
    // measures from is renewed. Stopped time, or a run that has had its presses, leaves it alone.
    m_lastInReach = engine::Time::Scale() > 0.0f && m_pressesInRun < m_pressesOfARun ? m_frame : m_lastInReach;
    // Slow or stopped time returns before the increment, so presses made then do not count. The
    // test is for equality: once the count has passed the limit, the same run is not ended a
    // second time.
    if (engine::Time::Scale() < 1.0f || ++m_pressesInRun != m_pressesOfARun)
        return;
    GameModeManager& run = *GameContext::Instance()->GameModeManager;
    if (Below(3) == 0)
    {
        Note("loses the run");
        run.PlayerRanOutOfTime();
        return;
    }
    Note("wins the run");
    MenuTour::Arrive();
}

void Monkey::PlayRun()
{
    if (!IsRunning())
        return;
    AnyPlayer player;
    // Up to 199 frames, almost 10 seconds. A step can end or pause the run, so that is asked
    // before each one.
    for (int frames = Below(200); frames > 0 && IsRunning(); --frames)
    {
        player.Play();
        Wait(1);
    }
}

void Monkey::Disturb()
{
    using engine::Device;
    engine::Engine& engine = engine::Engine::Instance();
    const int roll = Below(7);
    if (roll == 0)
    {
        Note("looks at another window");
        engine.SetFocus(false);
        Wait(Below(100));
        // Wait may have restarted the game meanwhile, so the engine is looked up again and not
        // taken from the reference.
        engine::Engine::Instance().SetFocus(true);
    }
    else if (roll == 1)
    {
        Note("sends the game to the background");
        engine.SetPaused(true);
        engine.SetPaused(false);
    }
    else if (roll == 2)
    {
        Note("resizes the window");
        MenuTour::Use(MenuTour::Shapes[Below(std::size(MenuTour::Shapes))]);
    }
    else if (roll == 3)
    {
        const bool isOnline = Device::Internet() != engine::Reachability::None;
        Note(isOnline ? "pulls the cable" : "plugs the cable in");
        Device::SetInternet(isOnline ? engine::Reachability::None : engine::Reachability::Local);
    }
    else if (roll == 4)
        LetAnotherPlay();
    else if (GameContext::Initialised() && !SteppedGame::World())
    {
        Note(roll == 5 ? "chooses a language" : "chooses a quality");
        if (roll == 5)
            MenuTour::Use(ShippedLanguages()[Below(ShippedLanguages().size())]);
        else
            m_game.SelectQuality(static_cast<QualitySetting>(Below(4)));
    }
}

void Monkey::LetAnotherPlay()
{
    constexpr const char* Names[] = {"", "Ann", "Bea"};
    auto* players = engine::FindComponent<MultiProfileEmulator>();
    if (!players || !GameContext::Initialised())
        return;
    Note("lets another play");
    players->OnFakeButtonCliked();
    engine::FindAllByPath("FakeMenu/Panel/Space/Name")
        .at(0)
        ->GetComponent<engine::TextField>()
        ->SetText(Names[Below(std::size(Names))]);
    Wait(Below(30));
    // Looked up after the wait, as the menu may have moved or gone by then; without a point
    // nothing is clicked.
    if (const auto point = engine::Aim::At("FakeMenu/Panel/Buttons/First").point)
        Click(*point);
}

void Monkey::Wait(int frames)
{
    for (; frames > 0; --frames, ++m_frame)
    {
        // A quit can come from Press or from the game itself, so it is looked for before each
        // step. The restart does not set m_frame back.
        if (engine::Engine::Instance().QuitRequested())
        {
            Note("starts the game again");
            m_game.Restart();
        }
        m_game.Step();
        Check();
    }
}

void Monkey::Check()
{
    if (!m_complaints.empty())
        Fail("the log says: " + m_complaints.front());
    if (engine::Engine::Instance().QuitRequested())
        return;
    if (!SteppedGame::UI().InputShield() || !Utils::IsInputShieldEnabled())
        m_lastUnshielded = m_frame;
    // Only a shield that is both there and enabled counts as up; a single frame without one starts
    // the 600 anew.
    if (m_frame - m_lastUnshielded > LongestHelplessness)
        Fail("the input shield stays up");
    if (m_frame - m_lastInReach > LongestHelplessness)
        Fail("nothing can be pressed any more");
}

/// What a run or its start takes away is given back.
void Monkey::CheckHub() const
{
    if (engine::Time::Scale() != 1.0f)
        Fail("time does not run as it should");
    if (SteppedGame::Profile().ProfileWritesPaused())
        Fail("nothing is saved any more");
}

void Monkey::Fail(const std::string& fault) const
{
    std::string message =
        fault + "\non " + SteppedGame::TopScreen() + ", in frame " + std::to_string(m_frame) + ", after";
    for (const std::string& deed : m_deeds)
        message += "\n    " + deed;
    throw base::Error(message);
}

void Monkey::Note(const std::string& deed)
{
    m_deeds.push_back(std::to_string(m_frame) + " " + SteppedGame::TopScreen() + ": " + deed);
    if (m_deeds.size() > DeedsTold)
        m_deeds.pop_front();
}

Vector2 Monkey::Anywhere()
{
    Note("anywhere");
    const int x = Below(engine::Screen::Width());
    return {static_cast<float>(x), static_cast<float>(Below(engine::Screen::Height()))};
}

/// By chance alone it would seldom get deep: it has a liking for the main control, and for what it has pressed least.
Vector2 Monkey::Target()
{
    if (m_targets.empty())
        return Anywhere();
    const auto any = [this] { return m_targets.begin() + Below(static_cast<int>(m_targets.size())); };
    // One time in three the first main control is taken. Otherwise, or if there is none, three are
    // drawn, perhaps the same one twice, and the least used wins: with uses of 4, 0 and 2 it is
    // the second. A path that is new to m_uses enters with 0.
    auto target = Below(3) == 0 ? std::ranges::find(m_targets, true, &Control::isMain) : m_targets.end();
    if (target == m_targets.end())
        target = std::ranges::min({any(), any(), any()}, {}, [this](auto control) { return m_uses[control->path]; });
    ++m_uses[target->path];
    Note(target->path);
    return target->point;
}

Key Monkey::BackKey()
{
    Note("back");
    return Below(2) == 0 ? Key::Escape : engine::JoystickButton(0, 1);
}

Key Monkey::SubmitKey()
{
    Note("submit");
    return Below(2) == 0 ? Key::Return : engine::JoystickButton(0, 0);
}
