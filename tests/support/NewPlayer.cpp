#include "support/NewPlayer.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Selectable.h"
#include "engine/time/Time.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"
#include "text/SmartText.h"
#include "tutorial/ControlPointer.h"
#include "ui/UIManager.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

constexpr int Gatekeeper = 13;
constexpr int FramesToLook = 25;    // before a press in the menus
constexpr int FramesToGiveUp = 500; // and to go back, where nothing seems to lead on
constexpr float SlowMotion = 0.5f;

bool IsSeen(const SceneObject& object)
{
    return object.ActiveInHierarchy() && engine::CanvasGroup::Above(object).alpha > 0.5f;
}

} // namespace

void NewPlayer::BeginAt(SteppedGame& game, NUFStep step)
{
    game.StartGame();
    game.StepUntil([] { return GameContext::Initialised() && SteppedGame::UI().CurrentScreen(); });
    PlayerProfile& profile = SteppedGame::Profile();
    const int stagesWon = step == NUFStep::PlayFirstStage         ? 0
                          : step <= NUFStep::PlaySecondStage      ? 1
                          : step <= NUFStep::UnlockCompanion      ? 2
                          : step <= NUFStep::PreRunEquipSelectDog ? 3
                                                                  : static_cast<int>(step) - 9;
    MenuTour::WinStages(stagesWon, 3);
    profile.SetValue(ProfileKeys::WeaponLevel(Gatekeeper), step > NUFStep::BuildFirstWeapon ? 0 : -1);
    profile.SetValue(ProfileKeys::NUFStep, static_cast<int>(step));
    profile.Flush();
    game.StartGameAgain();
}

void NewPlayer::Play()
{
    if (!GameContext::Initialised())
        return m_game.Step();
    if (Read() && OnRead)
    {
        m_hands.LetGo();
        m_keys.LetGo();
        OnRead(m_words);
    }
    if (SteppedGame::World())
        PlayRun();
    else
        PlayMenus();
}

/// Tells whether there is something that was not read before.
bool NewPlayer::Read()
{
    m_words.clear();
    for (const char* path : {"Prompt/Text", "Shoot/Plate/Text", "Move/Plate/Text"})
        for (SceneObject* text : engine::FindAllByPath(path))
            if (const auto* label = text->GetComponent<SmartText>(); label && IsSeen(*text))
                m_words = label->GetText();
    return !m_words.empty() && m_read.insert(m_words).second;
}

void NewPlayer::PlayRun()
{
    if (engine::Time::Scale() == 0.0f)
        return PlayMenus(); // somebody asks for an answer
    const bool isExplaining = engine::Time::Scale() > 0.0f && engine::Time::Scale() < SlowMotion;
    if (!isExplaining)
    {
        m_keys.LetGo();
        const std::vector<SceneObject*> controls = engine::Aim::ControlsInReach();
        const auto skip = std::ranges::find(controls, "IntroSkip", &SceneObject::Name);
        if (skip != controls.end())
            m_game.ClickAt(**skip);
        else
            m_hands.Play();
        m_game.Step();
        return;
    }
    m_hands.LetGo();
    const auto asksFor = [this](const char* words) { return m_words.find(words) != std::string::npos; };
    m_keys.Drum(engine::Key::R, asksFor("Press R"));
    m_keys.Hold(engine::Key::A, asksFor("Press A"));
    m_keys.Drum(engine::Key::Space, !asksFor("Press R") && !asksFor("Press A"));
    m_game.Step();
}

void NewPlayer::PlayMenus()
{
    m_hands.LetGo();
    m_keys.LetGo();
    m_game.Step();
    SceneObject* control = WhatToPress();
    const bool canPress = control && engine::Aim::At(*control).point;
    m_framesAtRest = canPress == m_hadIdea ? m_framesAtRest + 1 : 0;
    m_hadIdea = canPress;
    if (m_framesAtRest <= (canPress ? FramesToLook : FramesToGiveUp))
        return;
    m_framesAtRest = 0;
    if (canPress)
        m_game.ClickAt(*control);
    else
        m_game.Hit({engine::Key::Escape});
}

SceneObject* NewPlayer::WhatToPress() const
{
    const std::vector<SceneObject*> controls = engine::Aim::ControlsInReach();
    if (SteppedGame::TopScreen() == "StoryRewardsLadder" && !SteppedGame::CanClick("InputShield/TapToContinue"))
        return nullptr; // seen it
    for (const ControlPointer* pointer : engine::FindComponents<ControlPointer>())
        if (IsSeen(*pointer->GetObject()) && std::ranges::find(controls, pointer->Control()) != controls.end())
            return pointer->Control();
    for (SceneObject* control : controls)
        if (const auto* animator = control->GetComponent<engine::Animator>();
            animator && animator->HasParameter("NUFPrompt") && animator->GetBool("NUFPrompt"))
            return control;
    for (SceneObject* control : controls)
        if (const auto* button = control->GetComponent<engine::Selectable>(); button && button->IsMain())
            return control;
    for (SceneObject* control : controls) // "Choose your weapons"
        if (control->GetComponent<EquipWeaponItemUI>() && !control->FindChild("First")->ActiveSelf())
            return control;
    return nullptr;
}
