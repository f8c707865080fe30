#pragma once

#include "core/storage/SaveFolder.h"
#include "engine/Engine.h"
#include "engine/input/Key.h"
#include "engine/objects/Component.h"
#include "graphics/quality/QualitySetting.h"
#include "online/orbalt/ConnectionConfig.h"
#include "support/Folders.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class OwnBackend;
class PlayerProfile;
class UIManager;
class WorldManager;

struct SteppedGameSettings
{
    std::filesystem::path content = BuildRoot() / "content";
    engine::EngineSettings::Display display = engine::EngineSettings::Display::None;
    int width = 1280; // pixels
    int height = 720;
    float frame = 0.02f;   // seconds
    bool online = false;   // with a backend of its own
    bool players = false;  // with the developers' menu for other players of the device
    bool tutorial = false; // else it counts as finished, and no hint comes between
};

/// The game as it ships, with a new player's save, stepped by hand and worked as a player works it. Tests and
/// benchmarks share it. What does not come about throws an error that says why, which ends the test.
///
///     StartMenus();
///     Click("Hub/Play");
///     WaitForScreen("StageSelect");
///     EXPECT_EQ(TextOf("Chapter/Title"), "CHAPTER 1");
///
/// Paths are those of engine::FindAllByPath.
class SteppedGame
{
public:
    enum class Pointer
    {
        Mouse,
        Finger,
    };

    explicit SteppedGame(const SteppedGameSettings& settings = {});
    ~SteppedGame();

    static UIManager& UI();
    static PlayerProfile& Profile();
    /// It begins with High. Once the menus are there.
    void SelectQuality(QualitySetting quality);
    static engine::Ref<WorldManager> World(); // none in the menus
    static std::string TopScreen();           // or popup, by its name in the flow graph
    static void ClearTheRoad();               // of the dead; some come anew in each frame

    // Time

    void Step(int frames = 1);
    /// False when it takes too long.
    bool StepUntil(const std::function<bool()>& isOver);
    /// Until this screen or popup of the flow graph is on top.
    void WaitForScreen(std::string_view name);
    /// Until the player has the controls. Nobody speaks before this run, or after it.
    void WaitForLevel();
    /// Until the level shows, and somebody begins to speak.
    void WaitForOpening();

    // Short cuts

    /// At the hub, with all that belongs to the menus. Only a link leads to another screen at once.
    void StartMenus(std::string_view screen = "Hub");
    /// From the first screen on. A new player goes straight into the first run, if there is a tutorial.
    void StartGame();
    /// Quits, and starts again with what was saved, and perhaps changed in between. The first waits for the menus.
    void Restart(const std::function<void()>& inBetween = {}, std::string_view screen = "Hub");
    void StartGameAgain(const std::function<void()>& inBetween = {});
    /// From the next start on.
    void HaveTutorial(bool has) { m_hasTutorial = has; }
    /// Past the menus into any level, also one that the story does not have, until the player has the controls.
    /// `prepare` may change what the menus would have written into the profile.
    void EnterRun(const std::string& level, const std::function<void()>& prepare = {});
    /// Its first half, for what happens while a level loads.
    static void AskForRun(const std::string& level, const std::function<void()>& prepare = {});
    /// Back to the menus, from a run or from its end.
    void LeaveRun();

    // Hands

    void ClickWith(Pointer pointer) { m_pointer = pointer; }
    /// Waits a few seconds for the control to be within reach and at rest, then presses it and lets go. One that stays
    /// hidden, covered, disabled or off the screen is an error.
    void Click(std::string_view path);
    /// One that is within reach now.
    void ClickAt(engine::SceneObject& control);
    /// In the corner where no screen has a control. Nothing is selected after that.
    void ClickBesideEverything();
    static bool CanClick(std::string_view path);
    /// A finger on each, let go in the next frame.
    void TapAtOnce(const std::vector<std::string>& controls);
    /// Keys and buttons of gamepads, one after the other, with time for the menus to answer.
    void Hit(std::initializer_list<engine::Key> keys);
    /// Letters, all at once.
    void Type(std::string_view text);
    /// To whatever is asked, with its main button. A dog gets the name that it is offered.
    void Agree();

    // Eyes

    /// Of all labels on and below an object that is shown, in the order of the tree. Where the path fits several, it
    /// means the one in the screen or popup on top.
    static std::vector<std::string> TextsOf(std::string_view path);
    /// There must be exactly one.
    static std::string TextOf(std::string_view path);
    /// The last frame, as PNG; needs a display.
    static void SavePicture(const std::filesystem::path& file);

protected:
    OwnBackend& Backend() { return *m_ownBackend; }

    Brenzo::Core::Storage::SaveFolder m_save;
    Brenzo::Orbalt::ConnectionConfig m_connection; // to where nobody answers, unless a test has a backend
    std::optional<engine::Engine> m_engine;
    std::vector<std::string> m_errors;
    std::vector<std::string> m_lines; // the log's others

private:
    static void SetDrawsInSoftware(bool drawsInSoftware);
    void StartEngine();
    void WaitForMenus(std::string_view screen);
    void WaitFor(const std::string& what, const std::function<bool()>& isThere);
    engine::Vector2 WaitForControl(std::string_view path);
    void Press(engine::Vector2 point);

    std::unique_ptr<OwnBackend> m_ownBackend;
    engine::EngineSettings m_settings;
    const char* m_firstScene;
    bool m_hasTutorial;
    bool m_drawsInSoftware = false;
    float m_frame; // seconds
    Pointer m_pointer = Pointer::Mouse;
    int m_listener = 0;
};
