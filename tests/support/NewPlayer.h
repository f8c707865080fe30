#pragma once

#include "support/ScriptedPlayer.h"
#include "tutorial/NUFStep.h"

#include <functional>
#include <set>
#include <string>

class SteppedGame;

/// Somebody who has never seen the game and does only what the screen tells them: presses what the tutorial points at
/// or lets pulse, else the main button, and in a run what the prompts name. By mouse and keys.
class NewPlayer
{
public:
    explicit NewPlayer(SteppedGame& game) : m_game(game) {}

    /// Has the game begin with a save that was made when this step began.
    static void BeginAt(SteppedGame& game, NUFStep step);
    /// For one frame, or as long as a press takes.
    void Play();
    /// Whatever the tutorial says is read once.
    std::function<void(const std::string& words)> OnRead;

private:
    void PlayRun();
    void PlayMenus();
    bool Read();
    engine::SceneObject* WhatToPress() const;

    SteppedGame& m_game;
    ScriptedPlayer m_hands;
    HeldKeys m_keys;
    std::set<std::string> m_read;
    std::string m_words; // of the prompt that is shown
    int m_framesAtRest = 0;
    bool m_hadIdea = false; // what to press
};
