#pragma once

#include "support/ScriptedPlayer.h"
#include "tutorial/NUFStep.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

class SteppedGame;

/// Somebody who has never seen the game and does only what the screen tells them: presses what the tutorial points at
/// or lets pulse, else the main button, and in a run what the prompts name. Has only one device in their hands.
class NewPlayer
{
public:
    enum class Device
    {
        Keys, // and mouse
        Gamepad,
        Touch,
    };

    explicit NewPlayer(SteppedGame& game, Device device = Device::Keys);
    virtual ~NewPlayer() = default;

    /// Has the game begin with a save that was made when this step began; or before the end of the run that leads to
    /// it, where every start of the game would pass it over.
    static void BeginAt(SteppedGame& game, NUFStep step);
    /// For one frame, or as long as a press takes.
    virtual void Play();
    /// Plays on to the next run, and is at its end at once.
    void WinRun();
    bool WatchesCutscenes = false; // else they are skipped
    bool MayBeLockedIn = false;    // by a lesson, until the game lets them out; else that ends the test
    /// Whatever the tutorial says is read once. Of a control that only pulses it is the path.
    std::function<void(const std::string& words)> OnRead;

protected:
    /// In the menus. None: nothing here leads on.
    virtual engine::SceneObject* WhatToPress();
    /// The same, where the tutorial leaves it to the player.
    virtual engine::SceneObject* Choose(const std::vector<engine::SceneObject*>& controls);
    virtual void Press(engine::SceneObject& control); // in the menus
    void GoBack();
    /// Whether the tutorial asks for it, and not only the screen.
    bool IsTaught(const engine::SceneObject& control) const;
    bool IsTold() const { return !m_words.empty(); }
    void PlayRunsWith(std::unique_ptr<ScriptedPlayer> hands) { m_hands = std::move(hands); }

    SteppedGame& m_game;

private:
    /// What the device has for the keys of a run. Return is what closes a prompt.
    HeldKeys::Press Controls();
    void PlayRun();
    void Answer();
    void PlayMenus();
    bool Read();

    Device m_device;
    std::unique_ptr<ScriptedPlayer> m_hands; // in runs
    HeldKeys m_keys;
    std::set<std::string> m_read;
    std::string m_words; // of the prompt that is shown
    std::string m_key;   // of these words
    int m_frame = 0;
    bool m_isLooking = false;                // not in every frame
    engine::Ref<engine::SceneObject> m_skip; // of a cutscene
    bool m_isAsked = false;                  // something in a run
    int m_framesAtRest = 0;
    bool m_hadIdea = false; // what to press
};
