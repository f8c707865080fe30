#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class SteppedGame;

/// Leads to every screen and popup that the flow graph has a way to, and to the panels within them, as a player who has
/// come far. A new screen joins by itself; one that must be told what to show gets a line in `OwnWays`.
///
///     for (const MenuTour::Stop& stop : tour.Stops())
///     {
///         tour.GoTo(stop);
///         ...
class MenuTour
{
public:
    struct Shape
    {
        const char* name;
        int width, height; // pixels
        int notch;         // at both ends; a third of it at the bottom
    };
    static constexpr Shape Shapes[] = {{"16to9", 1280, 720, 0}, {"4to3", 1024, 768, 0}, {"21to9", 1680, 720, 60}};

    struct Stop
    {
        std::string name;
        std::vector<std::string> way; // triggers, from the hub to the place from where it is opened
        std::function<void()> open;   // returns when it is there
        bool isPanel = false;         // no node or popup of the graph: it opens after presses and waits
    };

    /// The game is at the hub, and online.
    explicit MenuTour(SteppedGame& game);

    const std::vector<Stop>& Stops() const { return m_stops; }
    /// From anywhere, until all has come to rest.
    void GoTo(const Stop& stop);
    /// The same, but for the last step.
    void Approach(const Stop& stop);
    void Rest();

    static void Use(const Shape& shape);
    static void Use(std::string_view language);

    // Short cuts through the story
    static int StagesWithStars();
    static void WinStages(int count, int stars);
    static void OwnEverything();
    /// From the screen before a run into it, with whatever weapons it takes.
    static void ArmAndPlay(SteppedGame& game);
    /// Puts the running player at the stage's end.
    static void Arrive();

private:
    void ChooseEvent();
    void FindWays();
    std::vector<Stop> OwnWays();
    std::vector<std::string> WayInto(std::string_view name) const;
    void Follow(const std::string& trigger);
    void GoHome();

    SteppedGame& m_game;
    std::vector<Stop> m_stops;
    std::vector<std::pair<std::string, std::vector<std::string>>> m_ways; // by where they lead, the shortest first
};
