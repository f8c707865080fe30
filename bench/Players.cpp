// Whether the game grows as the players of one device take turns, each with a save and an account.

#include "backend/Server.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/device/Device.h"
#include "engine/input/InputNames.h"
#include "engine/scenes/Scene.h"
#include "engine/web/Web.h"
#include "online/orbalt/SecretMask.h"
#include "platform/GameReloadHelper.h"
#include "support/SteppedGame.h"
#include "ui/UIManager.h"

#include <malloc.h>

#include <cstdio>
#include <cstdlib>

namespace
{

class Device : public SteppedGame
{
public:
    explicit Device(const Backend::Settings& settings) : m_server(settings)
    {
        engine::Web::WaitForAnswers(5.0f);
        engine::Device::SetInternet(engine::Reachability::Local);
        m_connection.ServerURL = m_server.Address();
        m_connection.AppKey = settings.key;
        m_connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(settings.secret);
        Brenzo::Core::ConfigManager::Instance().SetConfig(m_connection);
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Scenes/Players");
        WaitForScreen("Hub");
        Step(20);
    }

    void SwitchTo(const std::string& name)
    {
        Click("FakeButton/Switch");
        engine::FindAllByPath("FakeMenu/Panel/Space/Name").at(0)->GetComponent<engine::TextField>()->SetText(name);
        Click("FakeMenu/Panel/Buttons/First");
        StepUntil(&GameReloadHelper::IsReloading);
        StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); });
        Step(20);
        m_lines.clear();
    }

private:
    Backend::Server m_server;
};

} // namespace

int main(int count, char** arguments)
{
    const int switches = count > 1 ? std::atoi(arguments[1]) : 50;
    Device device(Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live"));
    for (int done = 0; done <= switches; ++done)
    {
        if (done % 10 == 0)
            std::printf("after %3d switches %.2f MB in use\n", done, static_cast<double>(mallinfo2().uordblks) / 1e6);
        device.SwitchTo(done % 2 == 0 ? "Ann" : "");
    }
}
