#pragma once

#include "engine/input/Key.h"
#include "engine/maths/Vector.h"
#include <deque>
#include <map>
#include <random>
#include <string>
#include <vector>

class SteppedGame;

/// Presses whatever can be pressed, at any moment and two things at once, by mouse, fingers, keys and gamepad. It knows
/// no screen, so each new one meets it. Runs are cut short, unless it has the whole game to itself: then it also plays
/// them, and does to the game what happens to one in a year. The seed also chooses the shape of the screen, the
/// language and how far the player has come; the same seed does the same again.
///
/// An error or warning in the log, a text key on the screen and a dead end throw, with the last presses.
class Monkey
{
public:
    static constexpr float Frame = 0.05f; // seconds, for the game that it is given

    enum class Ground
    {
        Menus,
        WholeGame, // for a game with several players
    };

    /// Starts the game.
    Monkey(SteppedGame& game, unsigned seed, Ground ground = Ground::Menus);
    ~Monkey();

    /// Only presses count that are made while something is within reach. At the end it has to find the hub again.
    void Play(int presses);
    /// How many there were on each screen and popup.
    const std::map<std::string, int>& Presses() const { return m_presses; }
    /// On the game's own clock.
    double Hours() const { return m_frame * double{Frame} / 3600; }

private:
    struct Control
    {
        std::string path;
        engine::Vector2 point;
        bool isMain;
    };

    void WinAllButTheMap();
    /// Whether anything was within reach.
    bool Act();
    void Press();
    void PressTwoAtOnce();
    void Click(engine::Vector2 point);
    void Touch(engine::Vector2 from, engine::Vector2 to, int frames);
    void Hit(engine::Key key);
    void TurnWheel();
    void CutRunShort();
    void PlayRun();
    void Disturb();
    void LetAnotherPlay();
    void Wait(int frames);

    void Check();
    void CheckHub() const;
    [[noreturn]] void Fail(const std::string& fault) const;
    void Note(const std::string& deed);

    int Below(int limit) { return static_cast<int>(m_random() % static_cast<unsigned>(limit)); }
    engine::Vector2 Anywhere();
    engine::Vector2 Target();
    engine::Key BackKey();
    engine::Key SubmitKey();

    SteppedGame& m_game;
    std::mt19937 m_random;
    Ground m_ground;
    int m_listener;
    std::vector<std::string> m_complaints; // of the log
    std::deque<std::string> m_deeds;       // the last ones
    std::map<std::string, int> m_presses;
    std::map<std::string, int> m_uses; // by path
    std::vector<Control> m_targets;    // stay while nothing is within reach

    int m_frame = 0;
    int m_lastUnshielded = 0; // frames
    int m_lastInReach = 0;
    int m_pressesInRun = 0;
    int m_pressesOfARun; // before it is ended
};
