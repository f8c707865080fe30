#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

/// What the command line asks for.
struct Options
{
    bool help = false;
    bool headless = false;        // no window; time moves in even steps, so that every run is the same
    bool verbose = false;         // the whole log is printed, not only what went wrong
    std::optional<float> seconds; // the game ends after this time
    std::string picture;          // where the last frame goes, as PNG
    std::string input;            // a script of what hands do, see InputScript
    std::string level;            // to run along at once, such as Level02
    std::string companion;        // that comes along there, such as Mongrel
    std::string scene;            // shown instead of the game
    std::string data;             // where the save lies; empty: the user's data folder
    std::string backend;          // an address, or LocalBackend; empty: as suits
    bool offline = false;
    std::string link; // where in the menus it begins, as if called from outside

    /// The one inside the game.
    static constexpr std::string_view LocalBackend = "local";

    static constexpr const char* Help = R"(Options:
  --headless       no window, no sound card: for tests and pictures
  --seconds N      ends after N seconds; without a window after 1 unless told otherwise
  --picture FILE   writes the last frame as PNG
  --input FILE     plays scripted keys, touches and clicks: "4 click Pause"
  --level NAME     begins with a run along this level, such as Level02
  --companion NAME comes along on it, such as Mongrel
  --scene NAME     shows a scene instead of the game, such as Widgets; MenuDebug is the game with the developers' menu
  --link TEXT      begins where a link of this name leads, such as /weapons
  --data DIR       keeps the save in this folder
  --backend URL    plays with others, on a shared backend; with "local" on the game's own
  --offline        plays without any, as with --headless and --scene unless --backend is given
  --verbose        prints the whole log, not only warnings and errors
  --help           shows this
)";

    /// Throws base::FormatError for what it does not know.
    static Options Read(std::span<const char* const> arguments);
};
