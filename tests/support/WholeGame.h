#pragma once

#include "support/LoyalPlayer.h"
#include "support/SteppedGame.h"

#include <map>
#include <set>
#include <string>
#include <vector>

/// One player plays it all, by input alone, from a new save and with a backend: the tutorial, every stage to the first
/// ending with weapons that they pay for, and on the way a side story, an event and both kinds of daily road; then all
/// stars of a chapter, and an elite stage. At last another device, whose data were copied early, catches up.
///
/// What holds them up for too long throws an error that says where.
class WholeGame : public SteppedGame
{
public:
    struct Settings
    {
        bool learns = true;           // else they play as on the first evening
        std::filesystem::path folder; // for pictures, if there are to be any
        double secondsBetweenPictures = 10;
    };

    explicit WholeGame(const Settings& settings);

    void PlayFirstEvening(); // to the first daily road
    void PlayOnToFirstEnding();
    void PlayEliteStage();
    void GoOnWithEarlyCopy();

    /// On the game's own clock, and where they were stuck longest.
    std::string Report() const;
    const std::vector<std::string>& Errors() const { return m_errors; }

private:
    using Road = LoyalPlayer::Road;

    /// A stretch of time, and what ended it.
    struct Stretch
    {
        double seconds = 0;
        std::string end = "nothing";
        void Lengthen(double length, const std::string& ending);
    };

    /// Until that is done, and the player is back from the run.
    void Play(const char* what, Road road, const std::function<bool()>& isDone);
    void PlayAMoment();
    void LookAround();
    void SleepUntilTomorrow();
    [[noreturn]] void GiveUp() const;

    Settings m_playing;
    std::filesystem::path m_copy = ScratchFolder() / "early";
    LoyalPlayer m_player{*this};
    Road m_road = Road::Story;
    std::map<std::string, int> m_visits; // of screens and popups
    std::set<std::string> m_belongings;
    int m_stagesWon = 0;

    double m_seconds = 0;
    double m_secondsInRuns = 0;
    double m_secondsOfStory = 0; // without the other roads
    double m_lastMove = 0;
    double m_lastNews = 0;
    double m_lastStage = 0; // of those of the story
    Stretch m_beforeStage;
    Stretch m_beforeNews;
    double m_nextPicture = 0;
    int m_framesDrawn = 0;
};
