/*
 * Runs the whole game in one process, moving it on only when a step is asked for, and works it
 * through queued input. Input takes effect in a later step, so the methods that press or type also
 * step the engine. Waiting means stepping until a condition holds, and throws with the reason if
 * it does not in time. Settings, connection and save belong to this object and outlive the engine,
 * which a restart replaces; what each new engine needs is therefore done in StartEngine.
 */
#include "support/SteppedGame.h"

#include "app/GameTypes.h"
#include "base/Errors.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Folders.h"
#include "engine/controls/Aim.h"
#include "engine/controls/TextLabel.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"
#include "engine/input/InputNames.h"
#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/picture/Picture.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/Fields.h"
#include "support/OwnBackend.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFStepBase.h"
#include "ui/UIManager.h"
#include "zombies/ZombieManager.h"

using engine::Aim;
using engine::InputQueue;
using engine::SceneObject;
using engine::Vector2;

namespace
{

constexpr int LongestWait = 2000;       // frames
constexpr float WaitForAControl = 5.0f; // seconds
constexpr float MoveAtRest = 1.0f;      // pixels a frame
constexpr int FramesOfAKey = 15;        // down, and as many up
constexpr int FramesOfLoadingOutro = 20;

// Throws for a path that fits nothing, only hidden objects, or several shown ones. The screen or
// popup on top decides only between several, so a single shown object is found wherever it is.
const SceneObject& FindShown(std::string_view path)
{
    std::vector<SceneObject*> found = engine::FindAllByPath(path);
    if (found.empty())
        throw base::Error("nothing is called " + std::string(path));
    std::erase_if(found, [](const SceneObject* object) { return !object->ActiveInHierarchy(); });
    if (found.empty())
        throw base::Error(std::string(path) + " is hidden");
    if (found.size() > 1)
        std::erase_if(found, [](const SceneObject* object) {
            return !object->IsBelow(SteppedGame::UI().CurrentScreenOrPopup());
        });
    if (found.size() != 1)
        throw base::Error("several objects are called " + std::string(path));
    return *found.front();
}

/// The game makes its tutorial from this template.
void RemoveTutorial()
{
    // This changes the loaded template itself, so it has to come after the engine is made and
    // before a scene loads. StartEngine repeats it for each new engine.
    auto* tutorial = engine::Resources::Load<NUFManager>("Prefabs/NUFManager");
    SetField(*tutorial, "m_nufSteps", std::vector<engine::Ref<NUFStepBase>>());
    for (SceneObject* part : tutorial->GetObject()->Children())
        part->SetActive(false);
}

} // namespace

// The types and the listener come before the engine, so that the listener hears what the engine
// logs as it starts. StartEngine comes last because it uses the settings and the connection filled
// in here.
SteppedGame::SteppedGame(const SteppedGameSettings& settings)
    : m_firstScene(settings.players ? "Scenes/Players" : "Scenes/Start"), m_hasTutorial(settings.tutorial),
      m_frame(settings.frame)
{
    RegisterGameTypes();
    engine::Log::SetEcho(false);
    // Errors and worse are kept apart from the other lines: the last of them goes into the message
    // of a wait that failed.
    m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
        (line.type >= engine::LogType::Error ? m_errors : m_lines).push_back(line.text);
    });
    engine::Random::Seed(1); // every run is the same
    m_settings.contentFolder = settings.content.string();
    m_settings.display = settings.display;
    m_settings.width = settings.width;
    m_settings.height = settings.height;
    m_connection.ServerURL = "http://127.0.0.1:1";
    // The backend writes its own address into the connection, which must happen before StartEngine
    // hands that to the ConfigManager.
    if (settings.online)
    {
        m_ownBackend = std::make_unique<OwnBackend>();
        m_ownBackend->ConnectTo(m_connection);
    }
    StartEngine();
}

void SteppedGame::SetDrawsInSoftware(bool drawsInSoftware)
{
    engine::Device::Facts device = engine::Device::Get();
    device.drawsInSoftware = drawsInSoftware;
    engine::Device::Set(std::move(device));
}

void SteppedGame::StartEngine()
{
    m_engine.emplace(m_settings);
    // Read before the next line overwrites it, since SelectQuality puts this value back.
    m_drawsInSoftware = engine::Device::Get().drawsInSoftware;
    SetDrawsInSoftware(false); // or pictures would begin on the lowest quality
    Brenzo::Core::ConfigManager::Instance().SetConfig(m_connection);
    if (!m_hasTutorial)
        RemoveTutorial();
}

void SteppedGame::SelectQuality(QualitySetting quality)
{
    SetDrawsInSoftware(m_drawsInSoftware); // from here on as it is: who compiles shaders depends on it
    GameContext::Instance()->DeviceQualityManager->DeviceQuality().ApplyQualitySetting(quality);
}

SteppedGame::~SteppedGame()
{
    // The engine ends while the listener is still there, so its last lines are heard too. The
    // listener writes into members of this object and must be gone before they are.
    m_engine.reset();
    engine::Log::RemoveListener(m_listener);
}

UIManager& SteppedGame::UI()
{
    return *GameContext::Instance()->UIManager;
}

PlayerProfile& SteppedGame::Profile()
{
    return *GameContext::Instance()->PlayerProfile;
}

engine::Ref<WorldManager> SteppedGame::World()
{
    return GameContext::Instance()->WorldManager;
}

void SteppedGame::ClearTheRoad()
{
    ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
    for (const GameObjectPoolReference& zombie : ZombieManager::Handles(zombies.Zombies()))
        zombies.DestroyZombie(*zombie.Instance());
}

// Empty until the game context exists, so that waits and their messages may ask from the first
// frame on, when UI() has nothing to return.
std::string SteppedGame::TopScreen()
{
    if (!GameContext::Initialised())
        return {};
    const UIManager& ui = UI();
    return ui.IsCurrentStatePopup() ? ui.GetTopmostPopupName() : ui.CurrentFlowID();
}

void SteppedGame::Step(int frames)
{
    for (int frame = 0; frame < frames; ++frame)
        m_engine->Step(m_frame);
}

// Asks before each step, so a condition that already holds costs no frame. It is asked again for
// the result, and must bear being called more than once after it holds. With the usual frame of
// 0.02 seconds, 2000 frames are 40 seconds of the game's time.
bool SteppedGame::StepUntil(const std::function<bool()>& isOver)
{
    for (int frame = 0; frame < LongestWait && !isOver(); ++frame)
        Step();
    return isOver();
}

void SteppedGame::WaitFor(const std::string& what, const std::function<bool()>& isThere)
{
    if (StepUntil(isThere))
        return;
    std::string message = "waited in vain for " + what + "; on top is '" + TopScreen() + "'";
    if (!m_errors.empty())
        message += "; the last error: " + m_errors.back();
    throw base::Error(message);
}

void SteppedGame::WaitForScreen(std::string_view name)
{
    // The name is compared first: TopScreen is empty without a game context, so UI() is reached
    // only once there is one.
    WaitFor(std::string(name), [name] { return TopScreen() == name && !UI().IsChangingPhase(); });
}

void SteppedGame::WaitForOpening()
{
    WaitFor("the level", [] { return World() && World()->m_loaded; });
}

// The condition also does work in each frame. Until there is a world it switches the intro off in
// the profile; once the level's definition is there, it empties the cutscenes at both ends before
// the level counts as loaded. WaitForOpening leaves all this alone, so the two are not
// interchangeable.
void SteppedGame::WaitForLevel()
{
    WaitFor("the level", [] {
        if (!World())
            Profile().SetValue(ProfileKeys::RunShowIntroCutscene, false);
        else if (World()->m_levelDefinition)
        {
            World()->m_levelDefinition->m_startCutsceneContainer = {};
            World()->m_levelDefinition->m_endCutsceneContainer = {};
        }
        return World() && World()->m_loaded;
    });
}

void SteppedGame::StartGame()
{
    // The names of the controls are put to use before the first scene loads, so that its objects
    // find them from their first frame on.
    engine::Resources::Load<engine::InputNames>("Controls")->Use();
    engine::Scenes::Load(m_firstScene);
}

void SteppedGame::StartMenus(std::string_view screen)
{
    StartGame();
    WaitForMenus(screen);
}

void SteppedGame::WaitForMenus(std::string_view screen)
{
    // Popups may greet the player there.
    WaitFor(std::string(screen), [screen] {
        return GameContext::Initialised() && UI().CurrentFlowID() == screen && !UI().IsChangingPhase();
    });
    // The flow already names the screen while the loading picture is still leaving, so a few more
    // frames let that finish.
    Step(FramesOfLoadingOutro);
}

void SteppedGame::Restart(const std::function<void()>& inBetween, std::string_view screen)
{
    StartGameAgain(inBetween);
    WaitForMenus(screen);
}

void SteppedGame::StartGameAgain(const std::function<void()>& inBetween)
{
    m_engine->Quit();
    // Quit only asks for the end. The engine needs further steps to get there, and is destroyed
    // only after that.
    while (!m_engine->HasEnded())
        Step();
    m_engine.reset();
    // No engine exists at this point, so `inBetween` may change what was saved, but cannot use the
    // UI or the profile.
    if (inBetween)
        inBetween();
    const base::DateTime now = engine::Time::UtcNow();
    StartEngine();
    engine::Time::SetUtcNow(now); // a new engine asks the device, and the steps may have run ahead of it
    StartGame();
}

void SteppedGame::AskForRun(const std::string& level, const std::function<void()>& prepare)
{
    // A level that the story does not have gets a default stage. The two values that follow then
    // name the real level, so they must come after this. `prepare` comes last before the trigger,
    // so that its changes win.
    HandOverStoryRun(Profile(), StoryStage::OfLevel(level).value_or(StoryStage()));
    Profile().SetValue(ProfileKeys::RunLevelSelected, level);
    Profile().SetValue(ProfileKeys::RunLevelHeaderSelected, level + "Header");
    if (prepare)
        prepare();
    UI().Trigger("ForceIntoGame");
}

void SteppedGame::EnterRun(const std::string& level, const std::function<void()>& prepare)
{
    AskForRun(level, prepare);
    WaitForLevel();
}

// A run that is loading is first allowed to finish, with its cutscenes removed by WaitForLevel.
// When the world is already gone, there is nothing to trigger and only the wait for the menus
// remains.
void SteppedGame::LeaveRun()
{
    if (UI().CurrentFlowID() == "ReloadScreen" || (World() && !World()->m_loaded)) // it begins again
        WaitForLevel();
    if (World())
        UI().Trigger("ExitGameLose");
    WaitFor("the menus", [] { return !World() && !UI().IsChangingPhase(); });
    Step(FramesOfLoadingOutro);
}

// Aims anew after each step, and accepts a point once two aims in a row succeed less than a pixel
// apart. A control that slides in is thus not pressed where it was a frame ago. With frames of
// 0.02 seconds this takes about 250 of them at most.
Vector2 SteppedGame::WaitForControl(std::string_view path)
{
    Aim aim = Aim::At(path);
    for (float waited = 0.0f; waited < WaitForAControl; waited += m_frame)
    {
        Step();
        const Aim before = std::exchange(aim, Aim::At(path));
        if (aim.point && before.point && Distance(*aim.point, *before.point) < MoveAtRest)
            return *aim.point;
    }
    if (aim.point) // it is meant to move
        return *aim.point;
    // The control was out of reach in the last frame too, so the error names the obstacle and
    // lists what could be pressed instead.
    std::string message = aim.obstacle + "\nwithin reach:";
    for (const SceneObject* control : Aim::ControlsInReach())
        message += "\n    " + control->Path();
    throw base::Error(message);
}

void SteppedGame::Click(std::string_view path)
{
    Press(WaitForControl(path));
}

void SteppedGame::Agree()
{
    Hit({engine::Key::Return});
}

// Does not wait: a control out of reach now makes value() throw.
void SteppedGame::ClickAt(SceneObject& control)
{
    Press(Aim::At(control).point.value());
}

void SteppedGame::ClickBesideEverything()
{
    Press({static_cast<float>(engine::Screen::Width() - 1), static_cast<float>(engine::Screen::Height() - 1)});
}

// Down and up get a step each, so that the game sees a press that lasts a frame. The mouse has to
// be moved first because its key event has no position, while a touch brings its own.
void SteppedGame::Press(Vector2 point)
{
    if (m_pointer == Pointer::Mouse)
        InputQueue::Add(engine::MouseMoveEvent{point});
    for (const bool down : {true, false})
    {
        if (m_pointer == Pointer::Mouse)
            InputQueue::Add(engine::KeyEvent{engine::Key::Mouse0, down});
        else
            InputQueue::Add(engine::TouchEvent{0, down ? engine::TouchPhase::Began : engine::TouchPhase::Ended, point});
        Step();
    }
    Step(); // only one trigger counts in a frame: the test's next is not to meet the control's
}

bool SteppedGame::CanClick(std::string_view path)
{
    return Aim::At(path).point.has_value();
}

// The place in the list is the finger's number. Points are found anew for the release, so each
// control must be within reach in both frames. The release is only queued here, and the caller's
// next step delivers it.
void SteppedGame::TapAtOnce(const std::vector<std::string>& controls)
{
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
    {
        for (size_t finger = 0; finger < controls.size(); ++finger)
            engine::InputQueue::Add(
                engine::TouchEvent{static_cast<int>(finger), phase, *engine::Aim::At(controls[finger]).point});
        if (phase == engine::TouchPhase::Began)
            Step();
    }
}

// Each key is held for 15 frames and then left for 15, which is 0.6 seconds a key at 0.02 seconds
// a frame. Keys never overlap.
void SteppedGame::Hit(std::initializer_list<engine::Key> keys)
{
    for (const engine::Key key : keys)
        for (const bool down : {true, false})
        {
            InputQueue::Add(engine::KeyEvent{key, down});
            Step(FramesOfAKey);
        }
}

void SteppedGame::Type(std::string_view text)
{
    InputQueue::Add(engine::TextEvent{std::string(text)});
    Step(FramesOfAKey);
}

std::vector<std::string> SteppedGame::TextsOf(std::string_view path)
{
    std::vector<std::string> texts;
    // One walk over all graphics keeps both kinds of label in the order of the tree; a search for
    // each kind would put one before the other.
    for (const auto* graphic : FindShown(path).GetComponentsInChildren<engine::Graphic>())
        if (const auto* smart = dynamic_cast<const SmartText*>(graphic))
            texts.push_back(smart->GetText());
        else if (const auto* plain = dynamic_cast<const engine::TextLabel*>(graphic))
            texts.push_back(plain->GetText());
    return texts;
}

std::string SteppedGame::TextOf(std::string_view path)
{
    const std::vector<std::string> texts = TextsOf(path);
    if (texts.size() != 1)
        throw base::Error(std::string(path) + " shows " + std::to_string(texts.size()) + " texts");
    return texts.front();
}

void SteppedGame::SavePicture(const std::filesystem::path& file)
{
    // A bare file name has an empty parent path, for which there is no folder to make.
    if (file.has_parent_path())
        std::filesystem::create_directories(file.parent_path());
    const std::vector<uint8_t> png = engine::Picture::Capture().ToPng(engine::Image::Channels::Colour);
    if (!engine::WriteWholeFile(file, std::as_bytes(std::span(png))))
        throw base::Error(file.string() + " cannot be written");
}
