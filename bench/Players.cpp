// What the platform costs: its share of the start, and whether the game grows as the players of one device take turns,
// each with a save and an account.
//
//     bench_Players [turns]

#include "Stopwatch.h"

#include "backend/Server.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "engine/web/Web.h"
#include "online/orbalt/SecretMask.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/corvane/Initialization.h"
#include "platform/profiles/MultiProfileEmulator.h"
#include "support/Fields.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

#include <malloc.h>

#include <cstdio>
#include <cstdlib>

namespace
{

/// The platform's parts by themselves, made as the start of the game makes them.
class Start : public SteppedGame
{
public:
    /// Milliseconds of work.
    double OfPlatform()
    {
        // Adds up the pieces one after another. They run before StartMenus as far as they can, so
        // that each is timed by itself.
        double work = Work([] { Corvane::Games::Initialization::Initialize(); });
        work += Work([this] {
            engine::SceneObject* players = engine::SceneObject::Create("Players");
            // Switched off while it is put together, so that the manager does not wake before its
            // field is set. Switching it on below starts it with everything in place.
            players->SetActive(false);
            SetField(*players->AddComponent<MultiProfileManager>(), "m_fakeCorvanecObject",
                     engine::Ref<MultiProfileEmulator>(players->AddComponent<MultiProfileEmulator>()));
            players->SetActive(true);
            MultiProfileManager::Initialise();
            StepUntil(&MultiProfileManager::Initialised);
            // These players served only for timing and must be gone before StartMenus sets up the
            // game.
            engine::DestroyNow(players);
        });
        const char* const templates[] = {"Prefabs/SocialManager", "Prefabs/NotificationsManager"};
        const auto load = [&] {
            for (const char* name : templates)
                engine::Resources::Load<engine::SceneObject>(name);
        };
        work += Work(load);
        StartMenus();
        // The block below needs a step for the new objects to start, and that step also does the
        // usual work of a frame. An ordinary one is timed here and taken off at the end: 5 ms with
        // them and 2 without count as 3.
        const double frame = Work([this] { Step(); });
        work += Work([&] {
            for (const char* name : templates)
                engine::Instantiate(*engine::Resources::Load<engine::SceneObject>(name));
            Step();
        });
        return work - frame;
    }

private:
    static double Work(const std::function<void()>& work)
    {
        const double start = ThreadTime();
        work();
        return ThreadTime() - start;
    }
};

// A whole game against a backend of its own in the same process. The server is a member, so it
// already runs when the body of the constructor asks for its address.
class Device : public SteppedGame
{
public:
    explicit Device(const Backend::Settings& settings) : SteppedGame({.players = true}), m_server(settings)
    {
        engine::Web::WaitForAnswers(5.0f);
        engine::Device::SetInternet(engine::Reachability::Local);
        m_connection.ServerURL = m_server.Address();
        m_connection.AppKey = settings.key;
        m_connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(settings.secret);
        // The connection has to be in place before StartGame, so that the game finds this server
        // from its first request on.
        Brenzo::Core::ConfigManager::Instance().SetConfig(m_connection);
        StartGame();
        WaitForScreen("Hub");
        Step(20);
    }

    // Goes through the menu as a player would and returns only when the game has reloaded and the
    // screen is at rest.
    void SwitchTo(const std::string& name)
    {
        Click("FakeButton/Switch");
        engine::FindAllByPath("FakeMenu/Panel/Space/Name").at(0)->GetComponent<engine::TextField>()->SetText(name);
        Click("FakeMenu/Panel/Buttons/First");
        // Waits for the reload to begin before waiting for its end. Otherwise the next condition
        // could hold at once, while the old player is still there.
        StepUntil(&GameReloadHelper::IsReloading);
        StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); });
        Step(20);
        // Emptied after every switch, or what gathers here would look like growth of the game.
        m_lines.clear();
    }

private:
    Backend::Server m_server;
};

} // namespace

int main(int count, char** arguments)
{
    const int switches = count > 1 ? std::atoi(arguments[1]) : 50;
    // This game is a temporary and ends with the statement, so it is gone before the Device below
    // is made.
    std::printf("the platform adds %.2f ms of work to the start\n", Start().OfPlatform());
    Device device(Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live"));
    for (int done = 0; done <= switches; ++done)
    {
        // Printed before the switch, so the number is that of switches already done. With 50 there
        // are six lines, from 0 to 50. Counted are the bytes that malloc has handed out, not what
        // the process holds from the system.
        if (done % 10 == 0)
            std::printf("after %3d switches %.2f MB in use\n", done, static_cast<double>(mallinfo2().uordblks) / 1e6);
        // Two players take turns, so from the third switch on nobody is new. Growth that continues
        // after that does not come from first-time players.
        device.SwitchTo(done % 2 == 0 ? "Ann" : "");
    }
}
