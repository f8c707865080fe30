/*
 * Drives the menu's inbox, poll and name entry by clicks and keys against a backend that the
 * fixture starts, and checks what the player sees, owns and is called afterwards. A test with
 * messages of its own writes them first, then starts the server anew and restarts the game, and
 * only then opens the inbox. Restarts also show what lasts: a collected gift, a vote, a name. The
 * tests of the name share one popup, reached through the settings, and wait for its answers by
 * their exact text.
 */
#include "online/OnlineGame.h"

#include "backend/Wire.h"
#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputEvents.h"
#include "liveops/inbox/InboxMessage.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/requests/UserPoll.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/NameEntryPopup.h"
#include "support/MenuTour.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "text/Localisation.h"
#include "ui/UIManager.h"

using namespace testing;

namespace
{

class InboxTest : public OnlineGameTest
{
protected:
    InboxTest()
    {
        StartServer();
        StartOnline();
        Step(10);
    }
    ~InboxTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static int Waiting() { return Online().PlayerInbox().GetInboxNotificationsCount(); }
    void OpenInbox()
    {
        Click("Frame/Menu");
        WaitForScreen("HamburgerMenu");
        Step(15);
        // The menu may already be on the inbox, so the tab is pressed only where it can be.
        if (CanClick("Tabs/Inbox"))
            Click("Tabs/Inbox");
        Step(15);
    }
    void DismissWelcome()
    {
        // The welcome comes first in the list. Once it is dismissed the next message moves up to
        // [1], which the tests count on.
        EXPECT_EQ(TextOf("Message(Clone)[1]/Title"), "Welcome. This is Pell.");
        Click("Message(Clone)[1]/First");
    }
    void OpenSettings()
    {
        Click("Frame/Menu");
        WaitForScreen("HamburgerMenu");
        Step(15);
        Click("Tabs/Settings");
    }
    void StartAgain()
    {
        Restart();
        // The inbox comes from the backend, so being online is awaited first, and the ten steps
        // leave time for the messages to arrive.
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(10);
    }

    // The player's name

    static constexpr const char* NameButton = "NameEntryPopup/Content/Panel/Buttons/First";
    static constexpr const char* NoLetter = "A name needs at least one letter.";
    // Compared as a whole with the text of the popup, so it has to be spelled with its markup,
    // exactly as the game holds it.
    static constexpr const char* Refusal = "A readable name, please, without <lt/>, > or “Cold Mile”.";

    static engine::TextField& NameField()
    {
        // Looked up anew on each call, as each visit opens the popup again. It has to be open:
        // at(0) throws if no field is found.
        const auto fields = engine::FindAllByPath("NameEntryPopup/Content/Panel/Space/Field");
        return *fields.at(0)->GetComponent<engine::TextField>();
    }
    void AskForName() // from the settings
    {
        Click("Player/Rename");
        WaitForScreen("NameEntryPopup");
        // The popup can be on screen before its field takes letters, and keys typed too early
        // would miss it.
        ASSERT_TRUE(StepUntil([] { return NameField().IsEditing(); }));
    }
    void WaitForAnswer(const std::string& answer)
    {
        // Contains asks for a text that equals the answer, not for one that merely includes it.
        ASSERT_TRUE(StepUntil([&] { return Matches(Contains(answer))(TextsOf("NameEntryPopup")); })) << answer;
    }
};

TEST_F(InboxTest, AGiftIsCollectedOnce)
{
    const int before = Gold();
    // The welcome and the gift. Dismissing the one and collecting the other brings the count to 0.
    EXPECT_EQ(Waiting(), 2);
    OpenInbox();
    DismissWelcome();
    EXPECT_THAT(TextsOf("Mail"), Contains("10"));
    Click("Rows/Message(Clone)/Main");
    EXPECT_EQ(Gold(), before + 10);
    EXPECT_EQ(Waiting(), 0);
    StartAgain();
    EXPECT_EQ(Gold(), before + 10);
    EXPECT_EQ(Waiting(), 0);
    OpenInbox();
    // The gift must also be out of reach in the list, not just missing from the count.
    EXPECT_FALSE(CanClick("Rows/Message(Clone)/Main"));
}

TEST_F(InboxTest, MessagesDoWhatTheirButtonsSay)
{
    using enum InboxMessage::InboxCTA;
    const std::string link = "https://news.example/";
    const struct
    {
        const char* until; // the last to end comes first
        InboxMessage::InboxCTA kind;
    } messages[] = {{"2027-04-01", InfoDismissable}, {"2027-03-01", ExternalLinkAndGift}, {"2027-02-01", SaleLink}};
    for (const auto& [until, kind] : messages)
    {
        // All three carry the same link and the same reward, so what their buttons do can differ
        // only through their kind.
        const Backend::Json data = {{"text", "News"},
                                    {"Summary", base::EnumToText(kind)},
                                    {"Detail", "A road is open again."},
                                    {"Call To Action", kind},
                                    {"Link", link},
                                    {"RewardItem1", "PremiumCurrency"},
                                    {"RewardAmount1", 10}};
        const Backend::Json message = {{"type", 9}, {"from", "2027-01-01"}, {"until", until}, {"data", data}};
        WriteLive(base::Format("messages/{0}.json", kind), message.dump());
    }
    StartServer();
    StartAgain();
    OpenInbox();
    DismissWelcome();
    const int before = Gold();
    // The messages stand in the order of the table above. Second removes the first of them, so the
    // same path then means ExternalLinkAndGift, and [2] further down is SaleLink.
    ASSERT_EQ(TextOf("Message(Clone)[1]/Title"), "InfoDismissable");
    Click("Message(Clone)[1]/Second");
    Click("Message(Clone)[1]/Main");
    WaitForScreen("GenericRewardPopup");
    Click("GenericRewardPopup/Done");
    WaitForScreen("HamburgerMenu");
    EXPECT_EQ(Gold(), before + 10);
    // The same message has two buttons of its own: Main has paid the gift, First opens the link
    // and still works after that.
    Click("Message(Clone)[1]/First");
    EXPECT_EQ(engine::Device::LastOpenedLink(), link) << "it stays to be looked at";
    EXPECT_FALSE(CanClick("Message(Clone)[1]/Main")) << "but not to be collected again";
    Click("Message(Clone)[2]/Main");
    WaitForScreen("Hub");
}

TEST_F(InboxTest, ALongLetterStaysOnItsCard)
{
    const auto write = [this](const char* file, const char* until, size_t length) {
        std::string words;
        // Whole sentences of 24 characters are added until the length is reached, so 200 becomes
        // 216 and 4000 becomes 4008. The summary has 61 characters.
        while (words.size() < length)
            words += "The road is open again. ";
        const Backend::Json data = {
            {"Summary", "Twenty letters long: " + words.substr(0, 40)}, {"Detail", words}, {"Call To Action", 2}};
        WriteLive(file, Backend::Json{{"type", 10}, {"from", "2027-01-01"}, {"until", until}, {"data", data}}.dump());
    };
    write("messages/letter.json", "2027-03-02", 200); // with its summary as long as players can write them
    write("messages/flood.json", "2027-03-01", 4000);
    StartServer();
    StartAgain();
    OpenInbox();
    // Exactly one fault: the flood is cut short, while the letter of ordinary length is shown in
    // full.
    EXPECT_THAT(ShownTexts().Faults(), ElementsAre(EndsWith("is cut short")));
}

TEST_F(InboxTest, APlayersLetterCannotPassForTheGames)
{
    using Brenzo::Orbalt::Services::MessagingService;
    const Brenzo::Core::JsonMap letter{{"Summary", "Free gold"}, {"Detail", "Tell me the number of your account."}};
    auto* service = Online().GetService<MessagingService>();
    // The player writes to their own account, which spares the test a second one. The letter is on
    // the backend once the request is complete, and the restart fetches it.
    const auto sent = service->SendUserMessage(Online().User()->OrbaltID, letter, 10, 60);
    ASSERT_TRUE(StepUntil([&] { return sent->IsComplete(); }));
    StartAgain();
    OpenInbox();
    const std::string mark = "From another player";
    EXPECT_THAT(TextsOf("Message(Clone)[1]"), Not(Contains(mark))) << "Pell's";
    EXPECT_THAT(TextsOf("Message(Clone)[2]"), Not(Contains(mark))) << "the gift";
    // The title must not be the bare summary: something stands before "Free gold", and the card
    // names another player as its source.
    EXPECT_THAT(TextsOf("Message(Clone)[3]"), AllOf(Contains(EndsWith(": Free gold")), Contains(mark)));
    EXPECT_THAT(ShownTexts().Faults(), IsEmpty());
}

TEST_F(InboxTest, SupportHelpsOnceAndUnseen)
{
    // Taken before the help is written, as the restart applies it without any click.
    const int helped = Gold() + 33;
    WriteLive("messages/help.json", R"({"type": 100, "from": "2027-01-01", "until": "2027-02-01", "user": )" +
                                        std::to_string(Online().User()->OrbaltID) + R"(,
            "data": {"PremiumCurrency": 33, "WeaponID": 2, "WeaponLevel": 1, "StoryStageToComplete": 2,
                     "ProfileKeys": "StatTotalRuns,DailyModeFirstDaySeen", "ProfileValues": "12,True"}})");
    StartServer();
    StartAgain();
    EXPECT_EQ(Gold(), helped);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(2)).ToInt32(), 1);
    // Stages count from 0 here, so StoryStageToComplete 2 completes index 1 and leaves index 2
    // open.
    EXPECT_TRUE(Profile().IsStageComplete(0, 1) && !Profile().IsStageComplete(0, 2));
    // ProfileKeys and ProfileValues are two lists with commas, matched by position: the first key
    // gets 12, the second True.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32(), 12);
    EXPECT_TRUE(Profile().GetValue(ProfileKeys::DailyModeFirstDaySeen).ToBoolean());
    EXPECT_EQ(Waiting(), 2); // the welcome and the gift
    // The level is set rather than added, so a second helping would not show while it is still 1.
    // Back at 0, and flushed before the restarts, it would give itself away, just as gold would by
    // growing.
    Profile().SetValue(ProfileKeys::WeaponLevel(2), 0);
    Profile().Flush();
    for (int start = 0; start < 2; ++start)
    {
        StartAgain();
        EXPECT_EQ(Gold(), helped);
        EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(2)).ToInt32(), 0);
    }
}

TEST_F(InboxTest, WhatAnotherDeviceCollectedIsNotForgotten)
{
    const std::string collected = R"({"m":[{"g":"a gift","s":"True","c":"True","r":"True"}]})";
    Profile().SetValue(ProfileKeys::InboxMessageData, collected); // as a save from the cloud does
    Online().PlayerInbox().TriggerReload(true);
    // Nothing steps between the reload and this call, so the game saves while it knows no messages
    // yet. What the profile already holds must survive that.
    Online().PlayerInbox().SaveMessageMeta(); // before the backend has answered
    EXPECT_EQ(Profile().GetValue(ProfileKeys::InboxMessageData).ToString(), collected);
}

TEST_F(InboxTest, AVoteStands)
{
    OpenInbox();
    ASSERT_TRUE(StepUntil([] { return CanClick("Option1"); }));
    Click("Option1");
    WaitForScreen("InboxThanksForVotingPopup");
    Step(20);
    EXPECT_EQ(TextOf("Space/Answer"), "Lucia");
    EXPECT_FALSE(CanClick("Buttons/Second")) << "there is no page to lead to";
    Click("Buttons/First");
    WaitForScreen("HamburgerMenu");
    Step(20);
    EXPECT_FALSE(CanClick("Poll/Discuss"));
    EXPECT_FALSE(CanClick("Option0"));
    StartAgain();
    OpenInbox();
    // A poll that has not arrived has no options to click either, so without this wait the check
    // below would pass for the wrong reason.
    ASSERT_TRUE(StepUntil([] { return UserPoll::CurrentPollAndVote() && UserPoll::CurrentPollAndVote()->VoteAll(); }));
    Step(5);
    EXPECT_FALSE(CanClick("Option0"));
}

TEST_F(InboxTest, LettersAndThePollFollowTheLanguage)
{
    OpenInbox();
    // The game starts in English, so German comes first and English shows that the way back works
    // as well.
    for (const auto& [language, letter, question] : {std::array{"German", "Willkommen.", "Der Ausschuss fragt"},
                                                     {"English", "Welcome.", "The committee is stuck"}})
    {
        Click("Tabs/Settings");
        Click("Rows/Language");
        Click(std::string("LanguageSelectPopup/") + language);
        WaitForScreen("HamburgerMenu");
        Click("Tabs/Inbox");
        const auto mail = IsSupersetOf({StartsWith(letter), StartsWith(question)});
        // The result is left alone on purpose of the next line, which makes the same check and
        // prints the texts if it fails.
        StepUntil([&] { return Matches(mail)(TextsOf("Content/Mail")); });
        EXPECT_THAT(TextsOf("Content/Mail"), mail);
    }
}

TEST_F(InboxTest, APlayerTakesANameThatTheBackendAccepts)
{
    OpenSettings();
    // An empty name is first refused on Return, and the button then leads out. The second name is
    // refused by the backend, and the second press leaves. The third is accepted, so one press
    // does both. Only that one may set NameEntered.
    for (const std::string name : {"", "Cold Mile", "Marit"})
    {
        AskForName();
        NameField().SetText(name);
        if (name.empty())
            Hit({engine::Key::Return});
        Click(NameButton); // once is enough where the backend agrees
        if (name == "Cold Mile")
        {
            WaitForAnswer(Refusal);
            Click(NameButton);
        }
        WaitForScreen("HamburgerMenu");
        EXPECT_EQ(NameEntryPopup::NameEntered, name == "Marit");
    }
    Step(10);
    EXPECT_EQ(Online().User()->Alias, "Marit");
    Click("Tabs/Inbox");
    Click("Tabs/Settings");
    EXPECT_EQ(TextOf("Player/Name"), "Marit") << "as on every visit";
    StartAgain();
    EXPECT_EQ(Online().User()->Alias, "Marit");
}

TEST_F(InboxTest, WhoeverTypesOnAfterABadNameIsHeard)
{
    OpenSettings();
    AskForName();
    for (const bool byMouse : {false, true})
    {
        SCOPED_TRACE(byMouse ? "by mouse" : "by keys");
        // Both ways hand in the empty field, and both end the editing. The letters typed next must
        // still reach the field without another click into it.
        byMouse ? ClickBesideEverything() : Hit({engine::Key::Return});
        WaitForAnswer(NoLetter);
        if (byMouse)
            ClickBesideEverything(); // once more
        Type("<");
        EXPECT_EQ(NameField().GetText(), "<");
        byMouse ? Click(NameButton) : Hit({engine::Key::Return});
        WaitForAnswer(Refusal);
        Type("3");
        // Typing goes on behind the refused name and does not replace it. The two Backspaces then
        // empty the field for the next round.
        EXPECT_EQ(NameField().GetText(), "<3");
        Hit({engine::Key::Backspace, engine::Key::Backspace});
    }
    Type("Ann");
    Hit({engine::Key::Return});
    WaitForAnswer("Noted. You can still change it.");
    Type("a");
    EXPECT_EQ(NameField().GetText(), "Anna");
}

TEST_F(InboxTest, BackLeadsOutAtOnceAlsoFromTheLineOfARefusedName)
{
    OpenSettings();
    AskForName();
    Type("<");
    Hit({engine::Key::Return});
    WaitForAnswer(Refusal);
    Hit({engine::Key::Return}); // to mend it
    // The name is unchanged and already refused, so this press must not ask the backend again but
    // leave at once.
    Click(NameButton);
    WaitForScreen("HamburgerMenu");
}

TEST_F(InboxTest, TheReasonForARefusalFitsInEveryLanguage)
{
    OpenSettings();
    AskForName();
    Type("<");
    Hit({engine::Key::Return});
    WaitForAnswer(Refusal);
    for (const std::string& language : ShippedLanguages())
    {
        // The name is refused once, and the language changes while the reason is on screen, so the
        // open popup has to lay it out anew each time.
        MenuTour::Use(language);
        Step(5);
        EXPECT_THAT(ShownTexts().Faults(), IsEmpty()) << language;
    }
}

TEST_F(InboxTest, TheAnswerToANameSaysNothingOfTheNext)
{
    OpenSettings();
    AskForName();
    Type("<");
    const auto pressBeside = [](bool down) { engine::InputQueue::Add(engine::KeyEvent{engine::Key::Mouse0, down}); };
    pressBeside(true); // the answer comes when it is let go
    WaitForAnswer("Connecting …");
    // The press has handed in "<" and its answer is on the way, but the field now holds "<3". An
    // answer to the old name must not be shown beside the new one.
    Type("3");
    pressBeside(false);
    Step(30);
    EXPECT_THAT(TextsOf("NameEntryPopup"), Not(Contains(Refusal)));
}

TEST_F(InboxTest, ANameThatNobodyHearsOfMayBeTriedAgain)
{
    OpenSettings();
    AskForName();
    // The connection goes only once the popup is open, so it is the sending of the name that
    // fails.
    GoOffline(true);
    Type("Marit");
    Hit({engine::Key::Return});
    WaitForAnswer("Something went wrong. Please try again.");
}

TEST_F(InboxTest, WhoeverBacksOutOfANameHasNotGivenIt)
{
    const std::string before = Online().User()->Alias;
    OpenSettings();
    for (const engine::Key back : {engine::JoystickButton(1, 1), engine::Key::Escape})
    {
        AskForName();
        Hit({engine::Key::Return});
        WaitForAnswer(NoLetter);
        Click("NameEntryPopup/Content/Panel/Space/Field");
        // Typed in two parts to see that the reason disappears with the first letters. The whole
        // is "Anna", a name that could be accepted, so only the way out keeps it from being sent.
        Type("An");
        EXPECT_THAT(TextsOf("NameEntryPopup"), Not(Contains(NoLetter)));
        Type("na");
        Hit({back});
        WaitForScreen("HamburgerMenu");
        // Enough time for a name that was sent after all to reach the backend and change the
        // alias.
        Step(100);
        EXPECT_EQ(Online().User()->Alias, before);
        EXPECT_FALSE(NameEntryPopup::NameEntered);
    }
}

} // namespace
