/*
 * Plays the game by what it shows: prompts, pointers, pulsing controls and main buttons. The
 * caller repeats Play, which looks at the screen on every fifth call and then goes on to PlayRun
 * if there is a world, else to PlayMenus; between looks the last findings hold. Two members press
 * through functions made by Controls: m_hands plays a run, m_keys answers prompts, and one is let
 * go before the other takes over. BeginAt brings the game to a given lesson first.
 */
#include "support/NewPlayer.h"

#include "base/Errors.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "tutorial/prompts/ControlPointer.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

using engine::SceneObject;

namespace
{

constexpr int Gatekeeper = 13;
constexpr int LadderTip = 17;
constexpr int FramesBetweenLooks = 5;
constexpr int FramesToLook = 25;    // before a press in the menus
constexpr int FramesToGiveUp = 500; // and to go back, where nothing seems to lead on
constexpr int LongestWayToARun = 6000;
constexpr float SlowMotion = 0.5f;

bool IsSeen(const SceneObject& object)
{
    return object.ActiveInHierarchy() && engine::CanvasGroup::Above(object).alpha > 0.5f;
}

/// The tutorial would like to see it pressed.
bool Pulses(const SceneObject& control)
{
    const auto* animator = control.GetComponent<engine::Animator>();
    return animator && animator->HasParameter("NUFPrompt") && animator->GetBool("NUFPrompt");
}

bool IsMain(const SceneObject* control)
{
    const auto* button = control->GetComponent<engine::Selectable>();
    return button && button->IsMain();
}

/// A zombie holds the player: "Tap fast!" A gamepad's trigger does not count as a tap.
bool IsAskedToTap()
{
    const UIHUD* display = GameContext::Instance()->HUD.get();
    return display && display->LastChanceNode()->GetObject()->FindChild("Prompt")->ActiveInHierarchy();
}

constexpr engine::Key PadButton(int number)
{
    return engine::JoystickButton(0, number);
}

/// Two keys are the two ends of one stick.
struct Stick
{
    // Gives -1, 0 or 1, and 0 while both are down: with A held, D down gives 0, and A up then
    // gives 1. Any key but A counts as the right end, so callers have to sort out the others
    // before.
    int Turn(engine::Key key, bool down)
    {
        (key == engine::Key::A ? left : right) = down;
        return int(right) - int(left);
    }
    bool left = false;
    bool right = false;
};

void PressPad(Stick& stick, engine::Key key, bool down)
{
    using engine::InputQueue;
    if (key == engine::Key::Space)
        InputQueue::Add(engine::GamepadAxisEvent{0, 5, down ? 1.0f : 0.0f});
    else if (key == engine::Key::R || key == engine::Key::E || key == engine::Key::Return)
        InputQueue::Add(engine::KeyEvent{PadButton(key == engine::Key::R ? 3 : key == engine::Key::E ? 2 : 0), down});
    else
        InputQueue::Add(engine::GamepadAxisEvent{0, 0, static_cast<float>(stick.Turn(key, down))});
}

/// The left thumb steers, the right one does all else.
void PressScreen(SteppedGame& game, Stick& stick, engine::Key key, bool down)
{
    using engine::TouchPhase;
    const auto touch = [](int finger, TouchPhase phase, engine::Vector2 point) {
        engine::InputQueue::Add(engine::TouchEvent{finger, phase, point});
    };
    const engine::Vector2 screen(static_cast<float>(engine::Screen::Width()),
                                 static_cast<float>(engine::Screen::Height()));
    if (key == engine::Key::A || key == engine::Key::D)
    {
        const engine::Vector2 middle(0.2f * screen.x, 0.3f * screen.y);
        const bool wasDown = stick.left || stick.right;
        const float turn = static_cast<float>(stick.Turn(key, down));
        if (!wasDown)
        {
            // The finger comes down in the middle and moves aside only when the engine has seen it
            // there. That takes steps, so a press made here can move the game on by itself.
            touch(0, TouchPhase::Began, middle);
            do // a finger that has just left comes down a frame later
                game.Step();
            while (std::ranges::none_of(engine::Input::Touches(), [](const engine::Touch& seen) {
                return seen.finger == 0 && seen.phase == TouchPhase::Began;
            }));
        }
        const bool isDown = stick.left || stick.right;
        // On a width of 1280 the thumb lands at 256 and goes 128 to either side. Both keys
        // together bring it back to the middle; it leaves when neither is down.
        touch(0, isDown ? TouchPhase::Moved : TouchPhase::Ended, middle + engine::Vector2(turn * 0.1f * screen.x, 0));
        return;
    }
    const engine::Vector2 fire(0.78f * screen.x, 0.28f * screen.y);
    const auto control = key == engine::Key::R   ? engine::Aim::At("Stick/Swap").point
                         : key == engine::Key::E ? engine::Aim::At("Stick/FireMode").point
                                                 : std::nullopt;
    // Space and Return go to the fire spot, and so do R and E while their button has no point.
    touch(1, down ? TouchPhase::Began : TouchPhase::Ended, control.value_or(fire));
}

} // namespace

// Controls reads m_device, so that has to be declared before m_hands and m_keys: members are set
// up in the order of declaration. Each of the two gets its own Stick, which knows nothing of keys
// that the other holds.
NewPlayer::NewPlayer(SteppedGame& game, Device device)
    : m_game(game), m_device(device), m_hands(std::make_unique<ScriptedPlayer>(Controls())), m_keys(Controls())
{
    m_game.ClickWith(device == Device::Touch ? SteppedGame::Pointer::Finger : SteppedGame::Pointer::Mouse);
    if (device == Device::Gamepad)
        engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox Controller"});
}

HeldKeys::Press NewPlayer::Controls()
{
    if (m_device == Device::Gamepad)
        return [stick = Stick()](engine::Key key, bool down) mutable { PressPad(stick, key, down); };
    if (m_device == Device::Touch)
        return [this, stick = Stick()](engine::Key key, bool down) mutable { PressScreen(m_game, stick, key, down); };
    return [](engine::Key key, bool down) {
        engine::InputQueue::Add(engine::KeyEvent{key == engine::Key::Return ? engine::Key::Space : key, down});
    };
}

void NewPlayer::BeginAt(SteppedGame& game, NUFStep step)
{
    // These two lessons follow on a won run, so the game begins at the stage before, and a player
    // goes into that run and wins it. The inner call takes the way below.
    if (step == NUFStep::BuildFirstWeapon || step == NUFStep::UpgradeWeapon)
    {
        BeginAt(game, step == NUFStep::BuildFirstWeapon ? NUFStep::PlayFirstStage : NUFStep::PlaySecondStage);
        return NewPlayer(game).WinRun();
    }
    game.StartGame();
    game.StepUntil([] { return GameContext::Initialised() && SteppedGame::UI().CurrentScreen(); });
    PlayerProfile& profile = SteppedGame::Profile();
    // Relies on the order of NUFStep: the first limit that fits decides. Steps after the last
    // limit count from their number, so 13 would give 4.
    const int stagesWon = step == NUFStep::PlayFirstStage         ? 0
                          : step <= NUFStep::PlaySecondStage      ? 1
                          : step <= NUFStep::UnlockCompanion      ? 2
                          : step <= NUFStep::PreRunEquipSelectDog ? 3
                                                                  : static_cast<int>(step) - 9;
    MenuTour::WinStages(stagesWon, 3);
    profile.SetValue(ProfileKeys::WeaponLevel(Gatekeeper), step > NUFStep::BuildFirstWeapon ? 0 : -1);
    profile.SetValue(ProfileKeys::NUFStep, static_cast<int>(step));
    const bool hasSeenLadder = step > NUFStep::UnlockCompanion;
    profile.SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(LadderTip), hasSeenLadder);
    profile.Flush();
    game.StartGameAgain();
}

void NewPlayer::Play()
{
    if (!GameContext::Initialised())
        return m_game.Step();
    if (!MayBeLockedIn && GameContext::Instance()->NUFManager->OnlyPoints())
        throw base::Error("a lesson has locked the player in: only the game itself led out");
    m_isLooking = m_frame++ % FramesBetweenLooks == 0;
    // Read has to stand before OnRead in this test: it also refreshes m_words and m_key, and
    // Answer needs the key even when nobody listens.
    if (m_isLooking && Read() && OnRead)
    {
        m_hands->LetGo();
        m_keys.LetGo();
        return OnRead(m_words); // and does nothing else meanwhile
    }
    if (SteppedGame::World())
        PlayRun();
    else
        PlayMenus();
}

void NewPlayer::WinRun()
{
    for (int frame = 0; frame < LongestWayToARun && SteppedGame::TopScreen() != "Game"; ++frame)
        Play();
    m_game.WaitForLevel();
    MenuTour::Arrive();
}

/// Tells whether there is something that was not read before.
bool NewPlayer::Read()
{
    // Emptied at each look, so that a prompt that has gone no longer decides what Answer does. If
    // several texts are seen, the last one found wins. m_read also holds the paths of controls,
    // from PlayMenus.
    m_words.clear();
    m_key.clear();
    for (const char* path : {"Prompt/Text", "Shoot/Plate/Text", "Move/Plate/Text"})
        for (SceneObject* text : engine::FindAllByPath(path))
            if (const auto* label = text->GetComponent<SmartText>(); label && IsSeen(*text))
            {
                m_words = label->GetText();
                m_key = text->GetComponent<LocaliseText>()->Key();
            }
    return !m_words.empty() && m_read.insert(m_words).second;
}

void NewPlayer::PlayRun()
{
    if (engine::Time::Scale() == 0.0f)
        return PlayMenus(); // somebody asks for an answer
    if (IsAskedToTap())
    {
        m_hands->LetGo();
        m_keys.Drum(engine::Key::Return, true);
        return m_game.Step();
    }
    // A scale of 0.3 means that a prompt waits for its answer; at 0.5 or 1 the run is simply
    // played.
    const bool isExplaining = engine::Time::Scale() > 0.0f && engine::Time::Scale() < SlowMotion;
    if (!isExplaining)
    {
        m_keys.LetGo();
        if (m_isLooking)
        {
            const std::vector<SceneObject*> controls = engine::Aim::ControlsInReach();
            const auto skip = std::ranges::find(controls, "IntroSkip", &SceneObject::Name);
            // Kept until the next look. In between, m_skip only tells that there is something to
            // skip; it is clicked just in the frame that found it, as the object may be gone
            // later.
            m_skip = skip == controls.end() ? nullptr : *skip;
            m_isAsked = !m_skip && std::ranges::any_of(controls, &IsMain); // "They got you"
        }
        if (m_isAsked)
            return PlayMenus();
        if (!m_skip)
            m_hands->Play();
        else if (WatchesCutscenes || !m_isLooking)
            m_hands->LetGo();
        else if (m_device == Device::Gamepad)
            m_game.Hit({PadButton(0)});
        else
            m_game.ClickAt(*m_skip);
        m_game.Step();
        return;
    }
    m_hands->LetGo();
    Answer();
    m_game.Step();
}

/// With what the prompt names.
void NewPlayer::Answer()
{
    const bool shoots = m_key.starts_with("PROMPT_SHOOT_TEXT");
    const bool steers = m_key.starts_with("PROMPT_STEER_TEXT");
    const bool swaps = m_key.starts_with("TIP_SWAP_TEXT");
    const bool switches = m_key.starts_with("TIP_FIRE_MODE_TEXT");
    // All five keys are told in each call, so that one wanted by the last prompt is not kept for
    // the next. If the key is none of the four, or empty, Return is drummed.
    m_keys.Drum(engine::Key::Space, shoots);
    m_keys.Hold(engine::Key::A, steers);
    m_keys.Drum(engine::Key::R, swaps);
    m_keys.Drum(engine::Key::E, switches);
    m_keys.Drum(engine::Key::Return, !shoots && !steers && !swaps && !switches);
}

void NewPlayer::PlayMenus()
{
    m_hands->LetGo();
    m_keys.LetGo();
    m_game.Step();
    if (!m_isLooking)
        return;
    SceneObject* control = WhatToPress();
    const bool canPress = control && engine::Aim::At(*control).point;
    // Rest grows by 5 with each look and starts anew when something to press turns into nothing or
    // the reverse, but not when one control replaces another. It has to exceed the limit: 30 leads
    // to a press, 505 to going back.
    m_framesAtRest = canPress == m_hadIdea ? m_framesAtRest + FramesBetweenLooks : 0;
    m_hadIdea = canPress;
    if (m_framesAtRest <= (canPress ? FramesToLook : FramesToGiveUp))
        return;
    m_framesAtRest = 0;
    // With a listener, a pulsing control is first reported, once, and pressed after the next rest.
    // Without one it is pressed right away.
    if (canPress && Pulses(*control) && m_read.insert(control->Path()).second && OnRead)
        OnRead(control->Path());
    else if (canPress)
        Press(*control);
    else
        GoBack();
}

void NewPlayer::GoBack()
{
    m_game.Hit({m_device == Device::Gamepad ? PadButton(1) : engine::Key::Escape});
}

/// A gamepad leads the focus there first, each time in the direction that is farthest off.
void NewPlayer::Press(SceneObject& control)
{
    if (m_device != Device::Gamepad)
        return m_game.ClickAt(control);
    // The control may go while the focus moves, so it is tested again before each try. If 20 tries
    // do not reach it, nothing is pressed, and PlayMenus chooses anew after another rest.
    const engine::Ref<SceneObject> target = &control;
    const auto focused = [] { return engine::EventSystem::Current()->Selected(); };
    std::map<const SceneObject*, size_t> visits;
    for (int tries = 0; tries < 20 && target && focused() != target.get(); ++tries)
    {
        const engine::Vector2 from = focused() ? engine::ScreenBox(*focused()).Middle() : engine::Vector2();
        const engine::Vector2 way = engine::ScreenBox(*target).Middle() - from;
        const bool isAside = std::abs(way.x) > std::abs(way.y);
        const size_t aside = way.x > 0.0f ? 1 : 3;
        const size_t up = way.y > 0.0f ? 0 : 2;
        constexpr std::array<int, 4> Directions = {11, 14, 12, 13}; // up, right, down, left
        // First along the longer axis, then the shorter, then the opposite of the shorter and last
        // that of the longer; 2 - up and 4 - aside turn a direction round. A way of (300, 50)
        // gives right, up, down, left. visits counts the tries from each focused control, so a
        // second try from the same one takes the next direction and does not repeat a move that
        // led nowhere.
        const std::array<size_t, 4> order = {isAside ? aside : up, isAside ? up : aside, isAside ? 2 - up : 4 - aside,
                                             isAside ? 4 - aside : 2 - up};
        m_game.Hit({PadButton(Directions[order[visits[focused()]++ % 4]])});
    }
    if (target && focused() == target.get())
        m_game.Hit({PadButton(0)});
}

bool NewPlayer::IsTaught(const SceneObject& control) const
{
    return IsTold() || Pulses(control);
}

// The clearest hint goes first: a visible pointer whose control is in reach, then a pulse, then
// what Choose finds. Null is an answer too: PlayMenus then waits longer and goes back.
SceneObject* NewPlayer::WhatToPress()
{
    const std::vector<SceneObject*> controls = engine::Aim::ControlsInReach();
    if (SteppedGame::TopScreen() == "StoryRewardsLadder" && !SteppedGame::CanClick("InputShield/TapToContinue"))
        return nullptr; // seen it
    for (const ControlPointer* pointer : engine::FindComponents<ControlPointer>())
        if (IsSeen(*pointer->GetObject()) && std::ranges::find(controls, pointer->Control()) != controls.end())
            return pointer->Control();
    for (SceneObject* control : controls)
        if (Pulses(*control))
            return control;
    return Choose(controls);
}

SceneObject* NewPlayer::Choose(const std::vector<SceneObject*>& controls)
{
    if (const auto main = std::ranges::find_if(controls, &IsMain); main != controls.end())
        return *main;
    // Items whose First child is active are passed over, so repeated calls go on to the next
    // weapon.
    for (SceneObject* control : controls) // "Choose your weapons"
        if (control->GetComponent<EquipWeaponItemUI>() && !control->FindChild("First")->ActiveSelf())
            return control;
    if (SteppedGame::TopScreen() != "StageSelect")
        return nullptr;
    const auto previous = std::ranges::find(controls, "Previous", &SceneObject::Name); // chapter: they leafed too far
    return previous == controls.end() ? nullptr : *previous;
}
