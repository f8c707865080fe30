#include "engine/controls/TextField.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "support/StartedGame.h"
#include "ui/ConfirmationPopup.h"
#include "ui/ConnectingPopup.h"
#include "ui/TextEntryPopup.h"

#include <gmock/gmock.h>

using engine::Key;

namespace
{

class SmallPopups : public StartedGameTest
{
protected:
    SmallPopups() { StartMenus(); }
    ~SmallPopups() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    engine::RoutineHandle Ask(std::optional<std::string> title = {})
    {
        const engine::RoutineHandle question = UI().StartRoutine(ConfirmationPopup::Show(std::move(title), {}));
        WaitForScreen("ConfirmationPopup");
        Step(20);
        return question;
    }
};

TEST_F(SmallPopups, OnlyConfirmIsAYes)
{
    using enum ConfirmationPopup::Response;
    const Key padA = engine::JoystickButton(0, 0);
    const Key padLeft = engine::JoystickButton(0, 13);
    const std::pair<std::function<void()>, ConfirmationPopup::Response> cases[] = {
        {[&] { Hit({Key::Return}); }, Cancel},         {[&] { Hit({padLeft, padA, padA}); }, Confirm},
        {[&] { Hit({Key::Escape}); }, Cancel},         {[&] { Click("ConfirmationPopup/Second"); }, Confirm},
        {[&] { UI().CloseAllPopups(false); }, Cancel},
    };
    for (const auto& [answer, expected] : cases)
    {
        const engine::RoutineHandle question = Ask();
        EXPECT_EQ(TextOf("ConfirmationPopup/Title"), "Are you sure?");
        EXPECT_TRUE(question.Running());
        answer();
        Step(20);
        EXPECT_FALSE(question.Running());
        EXPECT_EQ(ConfirmationPopup::UserResponse, expected);
    }
    Ask("GENERAL_GO_ONLINE");
    EXPECT_EQ(TextOf("ConfirmationPopup/Title"), "Go online");
}

TEST_F(SmallPopups, WhatFadesOutTakesNoSecondPress)
{
    Ask();
    ASSERT_TRUE(CanClick("ConfirmationPopup/Second"));
    const engine::SceneObject& popup = *UI().CurrentScreenOrPopup();
    UI().OnBackButtonHit();
    Step(2);
    EXPECT_TRUE(popup.ActiveSelf());
    EXPECT_FALSE(CanClick("ConfirmationPopup/Second"));
}

TEST_F(SmallPopups, ConnectingSpinsAlsoAfterAFailure)
{
    auto& popup = *UI().GetUIPopup("ConnectingPopup", true)->GetComponent<ConnectingPopup>();
    const engine::SceneObject& spinner = *popup.GetObject()->FindBelowByName("Spinner");
    for (int attempt = 0; attempt < 2; ++attempt)
    {
        popup.GetObject()->SetActive(true);
        popup.OnLaunch();
        const engine::Quaternion before = spinner.Transform().LocalRotation();
        Step(25);
        EXPECT_TRUE(spinner.ActiveInHierarchy());
        EXPECT_NEAR(Angle(before, spinner.Transform().LocalRotation()), 60.0f, 0.1f);
        EXPECT_FALSE(CanClick("ConnectingPopup/First"));
        popup.Failed();
        EXPECT_EQ(TextOf("ConnectingPopup/Message"), "No connection. Try again later.");
        Click("ConnectingPopup/First");
        EXPECT_FALSE(popup.GetObject()->ActiveSelf());
    }
}

TEST_F(SmallPopups, TextEntryHandsOverWhatWasTyped)
{
    const auto* original = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>("ui", "TextEntry");
    auto& popup = *engine::Instantiate(*original)->GetComponent<TextEntryPopup>();
    std::vector<std::string> entered;
    const auto listening =
        TextEntryPopup::ContinueOnClickEvent.Add([&](const std::string& text) { entered.push_back(text); });
    TextEntryPopup::DefaultText = "J";
    popup.InputField()->SetCharacterLimit(4);
    popup.OnPopupEnter();
    Step(20);
    EXPECT_TRUE(CanClick("Panel/Buttons/First"));
    Hit({Key::Backspace});
    EXPECT_FALSE(CanClick("Panel/Buttons/First"));
    engine::InputQueue::Add(engine::TextEvent{"Juno"});
    Step(2);
    const Key padA = engine::JoystickButton(0, 0);
    Hit({padA, engine::JoystickButton(0, 12), padA});
    EXPECT_THAT(entered, testing::ElementsAre("Juno"));
    EXPECT_EQ(TextEntryPopup::DefaultText, "");
    EXPECT_EQ(popup.InputField()->CharacterLimit(), 0);
}

} // namespace
