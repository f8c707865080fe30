/*
 * Tries the desktop's side of the platform in a running engine without a window: language and id,
 * alerts, and pages opened in the browser. What the platform reports goes by name to the Receiver
 * object, whose methods write it into a shared story. The tests step frames, then take the story
 * and compare it. Taking it also empties it, so each comparison sees only what is new.
 */
#include "core/platform/Platform.h"
#include "engine/Probe.h"
#include "engine/RegisterTypes.h"
#include "engine/device/Device.h"
#include "engine/input/InputEvents.h"
#include "engine/web/LocalServer.h"
#include "platform/RegisterTypes.h"
#include "support/Folders.h"
#include "text/RegisterTypes.h"
#include "ui/RegisterTypes.h"

#include <chrono>
#include <filesystem>
#include <unistd.h>

namespace platform
{

using engine::test::Lines;
using engine::test::Story;
using engine::test::TakeStory;

/// Hears what the system has to say.
class Receiver : public engine::Component
{
    ENGINE_TYPE(Receiver, engine::Component)

public:
    void OnAlertResponse(std::string button) { Story().push_back("button " + button); }
    void OnWebViewLoaded() { Story().push_back("loaded"); }
    void OnWebViewError() { Story().push_back("error"); }
    void OnWebViewClosed() { Story().push_back("closed"); }
};

// Makes the methods callable by name, which is how an alert or a page that was given only
// "Receiver" can reach them.
void Receiver::Describe(engine::TypeBuilder<Receiver>& type)
{
    type.Method("OnAlertResponse", &Receiver::OnAlertResponse)
        .Method("OnWebViewLoaded", &Receiver::OnWebViewLoaded)
        .Method("OnWebViewError", &Receiver::OnWebViewError)
        .Method("OnWebViewClosed", &Receiver::OnWebViewClosed);
}

class DesktopTest : public testing::Test
{
protected:
    // The engine is a member and exists by now. Types are registered before the first component is
    // made, and the story left by an earlier test is thrown away.
    DesktopTest()
    {
        engine::RegisterEngineTypes();
        RegisterTypes();
        RegisterTextTypes();
        RegisterUITypes();
        TakeStory();
        engine::SceneObject::Create("Receiver")->AddComponent<Receiver>();
    }
    ~DesktopTest() override { std::filesystem::remove_all(m_folder); }

    void Step(int frames = 1)
    {
        for (int i = 0; i < frames; ++i)
            m_engine.Step(0.02f);
    }
    // Both halves of the touch are queued together; the frames after them let the interface take
    // them up and answer.
    void Tap(engine::Vector2 position)
    {
        engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Began, position});
        engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Ended, position});
        Step(3);
    }
    // Waits in real time, since the network doesn't follow the engine's frames. After ten seconds
    // it gives an empty story, which fails the comparison.
    Lines Await()
    {
        const auto start = std::chrono::steady_clock::now();
        while (Story().empty() && std::chrono::steady_clock::now() - start < std::chrono::seconds(10))
        {
            Step();
            std::this_thread::yield();
        }
        return TakeStory();
    }

    // The process id keeps runs side by side apart. Declared before the engine, which needs it
    // while being built.
    const std::string m_folder = testing::TempDir() + "cold-mile-desktop-" + std::to_string(getpid());
    engine::Engine m_engine{{.display = engine::EngineSettings::Display::None,
                             .title = {},
                             .contentFolder = BuildRoot() / "content",
                             .dataFolder = m_folder}};
};

TEST_F(DesktopTest, TellsOfThePlayersLanguageAndKeepsItsId)
{
    const engine::Device::Facts machine = engine::Device::Get();
    std::string id;
    // The first language wins, and the region comes from an entry of that same language: "de",
    // "en-US", "de-AT" gives "de" and "AT". For "sv", "en-GB" there is no region, as GB belongs to
    // another language.
    for (const auto& [languages, language, region] :
         {std::tuple(std::vector<std::string>{"de", "en-US", "de-AT"}, "de", "AT"),
          {{"en-US", "de-AT"}, "en", "US"},
          {{"sv", "en-GB"}, "sv", ""},
          {{}, "", ""}})
    {
        engine::Device::Facts other = machine;
        other.languages = languages;
        engine::Device::Set(other);
        const DeviceFacts facts = Platform::Current().ReadDeviceFacts();
        EXPECT_EQ(facts.defaultLanguage, language);
        EXPECT_EQ(facts.locale, region);
        EXPECT_FALSE(facts.device.empty());
        EXPECT_EQ(facts.deviceId.size(), 16u);
        EXPECT_TRUE(id.empty() || id == facts.deviceId);
        id = facts.deviceId;
    }
    // The facts are global, so the real ones are put back.
    engine::Device::Set(machine);
}

TEST_F(DesktopTest, AlertGoesWhenItIsAnswered)
{
    const auto alert = Platform::Current().MakeAlertView("Receiver");
    EXPECT_FALSE(alert->IsVisible());
    alert->Show("Old", "", {"A", "B", "C"}, false);
    // Takes the place of the alert that is still showing; the tap below is answered by this one.
    alert->Show("Quit run", "You will lose your progress in this run.", {"KEEP RUNNING", "QUIT RUN"}, false);
    Step(2);
    Tap({640, 700}); // beside it
    EXPECT_TRUE(alert->IsVisible());
    // Buttons are reported by their index, so QUIT RUN is 1; it lies left of the middle.
    Tap({468, 280});
    EXPECT_FALSE(alert->IsVisible());
    EXPECT_EQ(TakeStory(), Lines{"button 1"});

    alert->Show("Again", "", {"YES"}, false);
    alert->Hide();
    // Hiding must take away only the earlier alert, not the one shown right after it.
    alert->Show("And again", "", {"YES"}, false); // in the same frame
    Step(2);
    Tap({640, 280});
    EXPECT_EQ(TakeStory(), Lines{"button 0"});
    EXPECT_EQ(engine::FindByName("Alert(Clone)"), nullptr);
}

TEST_F(DesktopTest, PagesOpenInTheBrowserOnceTheyAreThere)
{
    // Only this page is found; the empty answer to other requests makes loading fail.
    const engine::test::LocalServer server([](const std::string& request) -> std::string {
        return request.starts_with("GET /page") ? engine::test::Found("hi") : "";
    });
    const auto page = Platform::Current().MakeWebView("Receiver");
    page->Load(server.Address("/missing"));
    EXPECT_EQ(Await(), Lines{"error"});
    page->Load(server.Address("/page"));
    EXPECT_EQ(Await(), Lines{"loaded"});
    // The page leaves for the browser, where the game can't follow it, so it is reported as closed
    // straight after showing.
    page->Show();
    EXPECT_EQ(Await(), Lines{"closed"});
    EXPECT_EQ(engine::Device::LastOpenedLink(), server.Address("/page"));
}

} // namespace platform
