/*
 * Sets up the engine from the options, picks and loads the first scene, then steps the game to its
 * end, in a window or unseen with fixed steps. The constructor does all the setting up, so Run()
 * only chooses a loop and afterwards turns a failure noted during the game into an exception.
 * m_options is completed on the way: the constructor fills in the seconds of a headless run and
 * LoadFirstScene the name of the scene, and later steps rely on both.
 */
#include "app/Program.h"

#include "app/Desktop.h"
#include "app/DeveloperMenu.h"
#include "app/EndSignals.h"
#include "app/LevelShortcut.h"
#include "app/ScriptedSession.h"
#include "base/Errors.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Folders.h"
#include "engine/input/InputNames.h"
#include "engine/maths/Random.h"
#include "engine/picture/GraphicsContext.h"
#include "engine/picture/Picture.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "game/TroubleAlerts.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/android/AndroidBridge.h"
#include "platform/corvane/Initialization.h"
#include "ui/UIPopup.h"
#include "ui/UIScreen.h"

#include <algorithm>
#include <fstream>

using engine::AssetBundle;
using engine::ContentFolder;
using engine::EngineSettings;
using engine::Image;
using engine::InputNames;
using engine::Picture;
using engine::Random;
using engine::Resources;
using engine::Scenes;
using engine::Time;

namespace
{

// A headless run is measured in these steps and not by the clock, so one second takes about 30
// steps however slow the machine is.
constexpr float HeadlessFrame = 1.0f / 30.0f;  // seconds
constexpr float PatienceWithTheNetwork = 5.0f; // seconds, for each step without a window
// The rest of the way is in GameBoot.
constexpr const char* FirstScene = "Scenes/Start";
constexpr const char* FirstSceneOfPhones = "Scenes/Phone"; // where the platform tells who plays

std::string ReadText(const std::string& path)
{
    // Reading up to a NUL takes the whole text at once, line ends included. An empty file only
    // sets the fail bit, so it gives an empty text and no error.
    std::ifstream file(path);
    std::string text;
    std::getline(file, text, '\0');
    if (!file.is_open() || file.bad())
        throw base::Error("'" + path + "' cannot be read");
    return text;
}

/// These lead to the boot screen, which loads all else by itself.
bool BeginsTheGame(const std::string& scene)
{
    // Only the last part of the path counts, and it must match exactly: "Scenes/Phone" gives
    // "Phone" and is found, while a name with an extension would not be.
    constexpr std::string_view Beginnings[] = {"Start",      "Phone",        "Players",
                                               "AABPreBoot", "PhonePreBoot", "PhoneExpansion"};
    return std::ranges::count(Beginnings, std::filesystem::path(scene).filename().string()) > 0;
}

/// Screens and popups start the whole game around them.
bool NeedsTheGame(const std::string& scene)
{
    // Looks only at components on the root objects themselves, not at their children.
    for (AssetBundle* bundle : AssetBundle::All())
        for (const engine::SceneObject* root : bundle->LoadScene(scene))
            if (root->GetComponent<UIScreen>() || root->GetComponent<UIPopup>())
                return true;
    return false;
}

/// Once the game has ended, and saved for the last time.
void ThrowIfFailed()
{
    // Trouble in the game is told before trouble with saving; if both happened, only the first is
    // thrown.
    if (const auto& failure = TroubleAlerts::Instance().Failure())
        throw base::Error("the game cannot start: " + *failure);
    if (const auto failure = Brenzo::Core::Storage::KeyValueStorage::WriteFailure())
        throw base::Error("your progress could not be saved: " + *failure);
}

} // namespace

EngineSettings Program::SettingsFor(const Options& options, const std::filesystem::path& dataFolder)
{
    // Runs while the constructor's members are still being initialised, so a missing display is
    // told before there is an engine.
    if (!options.headless && !engine::GraphicsContext::HasDisplay())
        throw base::Error("there is no display to show the game on; --headless runs it without one");
    EngineSettings settings;
    settings.title = "Cold Mile";
    settings.sound = !options.headless;
    settings.realClock = !options.headless;
    settings.dataFolder = dataFolder;
    // A picture asked for in a headless run still needs something to draw on, hence OffScreen;
    // without one nothing is drawn. In a window the picture makes no difference here.
    settings.display = !options.headless          ? EngineSettings::Display::Window
                       : !options.picture.empty() ? EngineSettings::Display::OffScreen
                                                  : EngineSettings::Display::None;
    return settings;
}

// Members are initialised in the order of the header: the lock needs the backend's folder, and
// must be held before the engine starts. They read m_options, since the parameter has been moved
// from by then. They end in reverse, so the lock outlives the engine.
Program::Program(Options options)
    : m_options(std::move(options)), m_backend(m_options),
      m_lock(m_backend.DataFolder().empty() ? engine::DataFolder() : m_backend.DataFolder()),
      m_engine(SettingsFor(m_options, m_backend.DataFolder()))
{
    if (m_options.headless)
    {
        // Runs without a window can be compared: they begin alike and end by themselves.
        Random::Seed(1);
        // RunUnseen reads the seconds without asking whether there are any, so a headless run must
        // have a value from here on.
        m_options.seconds = m_options.seconds.value_or(1.0f);
        engine::Web::WaitForAnswers(PatienceWithTheNetwork);
    }
    const std::string script = m_options.input.empty() ? std::string() : ReadText(m_options.input);
    // The module is added even for an empty script, because in a window it also ends the game on
    // time. A headless run passes no seconds: RunUnseen counts them itself, and has to take its
    // picture before anything quits.
    m_engine.AddModule(
        std::make_unique<ScriptedSession>(script, m_options.headless ? std::nullopt : m_options.seconds));
    if (!m_options.level.empty())
        m_engine.AddModule(std::make_unique<LevelShortcut>(m_options.level, m_options.companion));
    // The menu is a module and not a scene that could be loaded. With its name cleared,
    // LoadFirstScene falls back to its default.
    if (m_options.scene == DeveloperMenu::Scene)
    {
        m_engine.AddModule(std::make_unique<DeveloperMenu>(!m_options.level.empty()));
        m_options.scene.clear(); // the game itself
    }
    m_engine.AddModule(std::make_unique<EndSignals>());
    LoadFirstScene();
}

void Program::LoadFirstScene()
{
    const AssetBundle* resources = AssetBundle::Find(AssetBundle::BuiltIn);
    if (!resources)
        throw base::Error("there is no content in " + ContentFolder().string());
    if (const InputNames* controls = Resources::Load<InputNames>("Controls"))
        controls->Use();
    Desktop::DressWindow();
    m_backend.Open();
    if (m_options.scene.empty())
        m_options.scene = Android::Bridge::Current() ? FirstSceneOfPhones : FirstScene;
    if (BeginsTheGame(m_options.scene))
    {
        // The link is handed over before the scene is loaded, and only on this way; a scene shown
        // by itself ignores it.
        Corvane::Games::Initialization::Initialize();
        DeepLinkNotificationsManager::ActivationLink = m_options.link;
        Scenes::Load(m_options.scene);
        return;
    }
    // No boot screen loads these for a scene shown by itself, so they must be there before the
    // checks below look for it.
    for (const std::string& bundle : resources->Dependencies())
        AssetBundle::LoadFromFile(ContentFolder() / "AssetBundles" / bundle);
    if (!Scenes::CanLoad(m_options.scene))
        throw base::Error("there is no scene '" + m_options.scene + "'");
    // Comes after CanLoad, so that a misspelt name is reported as missing.
    if (NeedsTheGame(m_options.scene))
        throw base::Error("the scene '" + m_options.scene + "' belongs to the game and cannot be shown by itself");
    Scenes::Load(m_options.scene);
}

void Program::Run()
{
    if (m_options.headless)
        RunUnseen();
    else
        RunInWindow();
    ThrowIfFailed();
}

void Program::RunInWindow()
{
    m_engine.Run();
    if (!m_options.picture.empty())
        SavePicture();
}

void Program::RunUnseen()
{
    // Only the last frame is looked at.
    Picture::SetDrawing(false);
    // The game may also quit by itself before its seconds are over.
    while (!m_engine.HasEnded() && Time::UnscaledGame() < *m_options.seconds)
        m_engine.Step(HeadlessFrame);
    if (!m_options.picture.empty())
    {
        Picture::SetDrawing(true);
        // What was not seen until now takes its pose in the frame after the first.
        m_engine.Step(0.0f);
        // Both steps last 0 seconds, so the picture shows the moment at which the loop above
        // stopped.
        m_engine.Step(0.0f);
        SavePicture();
    }
    m_engine.Quit(); // which pauses the game: too late for the picture
    // Quit only asks for the end; the game needs further steps until it has really ended.
    while (!m_engine.HasEnded())
        m_engine.Step(HeadlessFrame);
}

void Program::SavePicture() const
{
    const std::vector<uint8_t> png = Picture::Capture().ToPng(Image::Channels::Colour);
    std::ofstream file(m_options.picture, std::ios::binary);
    file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    // Flushing first brings out errors of bytes still in the buffer. A file that could not be
    // opened fails here too, so one check is enough.
    if (!file.flush())
        throw base::Error("'" + m_options.picture + "' cannot be written");
}
