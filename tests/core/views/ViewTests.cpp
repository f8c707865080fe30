/*
 * Checks the alert and the web view against a fake phone, which records what the views ask of the
 * system and under which names they want to be answered. Answer plays the other direction: it
 * looks up the object of the latest view by that name and sends it a message as the system would.
 * The tests then compare the recorded calls, the events raised and the state of the view.
 */
#include "core/device/FakePhone.h"
#include "core/views/AlertView.h"
#include "core/views/WebView.h"
#include "engine/Probe.h"

#include <gmock/gmock.h>

namespace Brenzo::Core
{

class ViewTest : public engine::test::EngineTest
{
protected:
    /// What the system does when it has news for the latest view.
    void Answer(const std::string& method, const std::string& text = {})
    {
        engine::SceneObject* receiver = engine::FindByName(m_phone.m_receivers.back());
        ASSERT_NE(receiver, nullptr);
        EXPECT_TRUE(engine::Send(*receiver, method, text));
    }

    FakePhone m_phone;
};

TEST_F(ViewTest, AlertTellsWhichButtonWasPressed)
{
    engine::SceneObject* parent = engine::SceneObject::Create("Upgrade");
    AlertView first(parent);
    std::vector<int32_t> pressed;
    const auto subscription = first.ButtonPressed.Add([&](int32_t button) { pressed.push_back(button); });
    first.Show("Update", "There is a new version.", {"Get it", "Later"});
    EXPECT_TRUE(first.IsVisible());
    EXPECT_EQ(m_phone.m_calls, engine::test::Lines{"alert Update 2"});
    // The answer is the index of a button, counted from 0. With two buttons, 1 and 0 are passed
    // on, while 3, -1 and the text that is no number are dropped.
    for (const char* response : {"1", "3", "x", "-1", "0"})
        Answer("OnAlertResponse", response);
    EXPECT_EQ(pressed, (std::vector<int32_t>{1, 0}));

    // Each alert hears only its own answers, and one that is gone hears none.
    auto second = std::make_unique<AlertView>(parent);
    EXPECT_NE(m_phone.m_receivers[0], m_phone.m_receivers[1]);
    second->ShowAlways("Too old", "This version no longer works.", "Get it");
    EXPECT_EQ(m_phone.m_calls.back(), "alert Too old 1 always");
    Answer("OnAlertResponse", "2");
    // The view is gone, yet Answer still finds its receiver by name, so the late message must
    // arrive there without reaching a listener.
    second.reset();
    Answer("OnAlertResponse", "2");
    EXPECT_EQ(pressed.size(), 2u);
}

TEST_F(ViewTest, WebViewFollowsItsPage)
{
    auto view = std::make_unique<WebView>();
    std::vector<bool> loads;
    const auto loaded = view->WebViewLoaded.Add([&](bool success) { loads.push_back(success); });
    view->Load("https://page");
    view->Show();
    Answer("OnWebViewLoaded");
    EXPECT_TRUE(view->Loaded());
    Answer("OnWebViewError", "gone");
    EXPECT_FALSE(view->Loaded());
    EXPECT_EQ(loads, (std::vector<bool>{true, false}));

    // Closed stays true through Hide, which still goes to the phone, and is reset by the next
    // Show.
    Answer("OnWebViewClosed");
    view->Hide();
    EXPECT_TRUE(view->Closed());
    view->Show();
    EXPECT_FALSE(view->Closed());
    EXPECT_THAT(m_phone.m_calls, testing::ElementsAre("load https://page", "show", "hide", "show"));

    // A listener may end the view that calls it.
    const auto closed = view->WebViewClosed.Add([&] { view.reset(); });
    // The view no longer exists when its listener returns, so whatever raises this event must not
    // touch the view afterwards. The subscriptions outlive the view as well.
    Answer("OnWebViewClosed");
    EXPECT_EQ(view, nullptr);
}

} // namespace Brenzo::Core
