/*
 * Drives the UI manager through a small graph of screens and popups and checks the order in which
 * they are told what happens. The fixture loads a bundle of tiny scenes whose probes write into
 * the story, starts the game and puts the graph in place of its own. A test then fires a trigger
 * or the back button, lets the change settle, and compares the story, the current node and the
 * errors. Taking the story or the errors empties them, so the order of these calls decides what a
 * later check sees.
 */
#include "ScreenProbes.h"
#include "engine/animation/Animator.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"
#include "engine/data/ObjectJson.h"
#include "support/StartedGame.h"
#include "ui/shield/InputShieldScreen.h"
#include "ui/transitions/TransitionBehaviours.h"

#include <gmock/gmock.h>

using engine::test::Lines;
using engine::test::TakeStory;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{

// Home leads to the attic, and that to the cellar, where a corner has a node of its own.
constexpr const char* Graph = R"({
    "m_globalTriggers": [
        {"m_trigger": "GoHome", "m_targetFlowNode": "Home"}, {"m_trigger": "GoUp", "m_targetFlowNode": "Attic"},
        {"m_trigger": "Ask", "m_targetFlowNode": "Question"}, {"m_trigger": "Warn", "m_targetFlowNode": "Warning"},
        {"m_trigger": "Everywhere", "m_targetFlowNode": "Cellar"}, {"m_trigger": "Lost", "m_targetFlowNode": "Lost"},
        {"m_trigger": "Void", "m_targetFlowNode": "Void"}, {"m_trigger": "Broken", "m_targetFlowNode": "Broken"},
        {"m_trigger": "Faulty", "m_targetFlowNode": "Faulty"}, {"m_trigger": "Missing", "m_targetFlowNode": "Missing"},
        {"m_trigger": "Run", "m_targetFlowNode": "Run"}
    ],
    "m_flowNodes": [
        {"m_flowNodeName": "Home", "m_sceneName": "Home", "m_phase": "Menu", "m_backButtonExitsApp": true,
         "m_triggers": [{"m_trigger": "Everywhere", "m_targetFlowNode": "Attic"}, {"m_trigger": "GoUp"}]},
        {"m_flowNodeName": "Attic", "m_sceneName": "Attic", "m_phase": "Menu", "m_canHitBack": true},
        {"m_flowNodeName": "Cellar", "m_sceneName": "Cellar", "m_phase": "Menu", "m_canHitBack": true,
         "m_unloadOnExit": true, "m_triggers": [{"m_trigger": "Turn", "m_targetFlowNode": "Corner"}]},
        {"m_flowNodeName": "Corner", "m_sceneName": "Cellar", "m_phase": "Menu"},
        {"m_flowNodeName": "Lost", "m_sceneName": "Lost", "m_phase": "Menu"},
        {"m_flowNodeName": "Void", "m_sceneName": "Void", "m_phase": "Menu"},
        {"m_flowNodeName": "Broken", "m_sceneName": "Broken", "m_phase": "Menu"},
        {"m_flowNodeName": "Run", "m_sceneName": "NoRun", "m_phase": "Game"}
    ],
    "m_popups": [
        {"m_popupName": "Question", "m_sceneName": "Question", "m_dismissable": true,
         "m_triggers": [{"m_trigger": "Everywhere", "m_targetFlowNode": "Warning"}]},
        {"m_popupName": "Warning", "m_sceneName": "Warning", "m_backButtonAltBehaviour": true, "m_unloadOnExit": true},
        {"m_popupName": "Faulty", "m_sceneName": "Faulty"},
        {"m_popupName": "Missing", "m_sceneName": "Missing"},
        {"m_popupName": "Exit", "m_sceneName": "ExitGamePopup", "m_phase": "Menu", "m_loadOnPhaseChange": true}
    ]
})";

// Starts the game on the graph above. Some of its targets are meant to fail: the bundle has no
// scene for Lost, Missing and NoRun, the scene of Void has an object without components, and the
// probes in Broken and Faulty are set to fail.
class Flow : public StartedGameTest
{
protected:
    Flow()
    {
        // The scenes name the probes by type, so the types have to be known before a scene is
        // loaded.
        engine::TypeRegistry::Add<ScreenProbe, PopupProbe>();
        // The game's menus give way to these before it reads them.
        engine::AssetBundle::LoadFromMemory(Scenes());
        engine::Scenes::Load("Home");
        // Waits for the game's data, but not until the game is initialised. The graph has to be
        // overwritten in between, before the flow starts from it.
        StepUntil([] { return GameContext::Exists() && GameContext::Instance()->BalancingManager != nullptr; });
        engine::OverwriteFromJson(Graph, *AssetBundleManager::Instance()->LoadAsset<UIFlowNodes>("ui", "UIFlowNodes"));
        StepUntil([] { return GameContext::Initialised() && IsAt("Home"); });
        UI().StartRoutine(UI().Reload("Home")); // a new player's first phase has but one screen
        StepUntil([] { return IsAt("Home"); });
        // Lets the start settle and drops what the probes told in the meantime, so that a test
        // begins with an empty story.
        Step(20);
        TakeStory();
        // Nobody brought the device's players along. The log says so once an earlier game has set up its categories.
        std::erase_if(m_errors,
                      [](const std::string& error) { return error.find("BootCorvane") != std::string::npos; });
    }

    // Packs each scene as a single object that bears the scene's name and the given components.
    static std::vector<std::byte> Scenes()
    {
        engine::BundleWriter writer("flow", {});
        // Takes the Outro trigger but has no state to go to, so an outro played with it never
        // comes to an end. Attic uses it.
        writer.Add("Stuck.controller",
                   engine::ParseJson(R"({"triggers": ["Outro"], "states": {"Idle": {}}})", "Stuck"));
        const auto add = [&](const std::string& name, const std::string& components) {
            const std::string text =
                R"({"objects": [{"name": ")" + name + R"(", "components": [)" + components + "]}]}";
            writer.Add("Scenes/" + name + ".scene", engine::ParseJson(text, name));
        };
        // Begins with a comma, as it is appended to a component that is already in the list.
        const std::string moving = R"(, {"type": "Animator", "m_controller": "Widgets/Motion/Popup"})";
        add("Home", R"({"type": "ScreenProbe"})");
        add("Attic", R"({"type": "ScreenProbe"}, {"type": "Animator", "m_controller": "Stuck"})");
        add("Cellar", R"({"type": "ScreenProbe"})");
        add("Void", "");
        add("Broken", R"({"type": "ScreenProbe", "m_fails": true})");
        add("Question", R"({"type": "PopupProbe"})" + moving);
        add("Warning", R"({"type": "PopupProbe"})");
        add("Faulty", R"({"type": "PopupProbe", "m_fails": true})");
        return writer.Finish();
    }

    // The node alone does not tell that the change is complete, so the phase change has to be over
    // as well.
    static bool IsAt(std::string_view node) { return UI().CurrentFlowID() == node && !UI().IsChangingPhase(); }

    /// What the trigger sets off, once it is over.
    Lines Fire(std::string_view trigger)
    {
        UI().Trigger(trigger);
        return Settle();
    }
    Lines HitBack()
    {
        UI().OnBackButtonHit();
        return Settle();
    }
    // Twenty steps are enough for the changes in this graph, apart from the outro of Attic. Since
    // Fire and HitBack end here too, they also check that no change leaves the input shield up.
    Lines Settle()
    {
        Step(20);
        EXPECT_FALSE(UI().InputShield()->IsInputShieldEnabled());
        return TakeStory();
    }
    std::vector<std::string> TakeErrors() { return std::exchange(m_errors, {}); }
};

TEST_F(Flow, FollowsTriggersFromPopupToNodeToTheWholeGame)
{
    EXPECT_THAT(m_errors, ElementsAre());
    // Home has an Everywhere of its own that leads to Attic, and it goes before the global one
    // that leads to Cellar.
    EXPECT_THAT(Fire("Everywhere"), ElementsAre("Home exits", "Attic is at Attic after Home", "Attic enters"));
    EXPECT_EQ(UI().CurrentFlowID(), "Attic");
    // Question lies over Attic now. Its own Everywhere opens Warning, where the global one would
    // have led to Cellar.
    Fire("Ask");
    Fire("Everywhere");
    EXPECT_EQ(UI().GetTopmostPopupName(), "Warning");
    EXPECT_EQ(UI().GetScreenOrPopupUnderCurrent(), "Question");

    // Even an unknown trigger uses up the frame, so the GoHome after it is dropped and the flow
    // stays at Attic.
    UI().Trigger("Nobody knows it");
    UI().Trigger("GoHome"); // only the first of a frame counts
    Step(20);
    EXPECT_EQ(UI().CurrentFlowID(), "Attic");
    // Fired in a frame of its own, the trigger leads from a node with two popups over it straight
    // to Home, and no popup is left on top.
    Fire("GoHome");
    EXPECT_EQ(UI().CurrentFlowID(), "Home");
    EXPECT_FALSE(UI().IsCurrentStatePopup());

    // A trigger that leads nowhere is a fault, and the next list is asked.
    TakeErrors();
    Fire("GoUp");
    EXPECT_EQ(UI().CurrentFlowID(), "Attic");
    EXPECT_THAT(TakeErrors(), ElementsAre("Trigger with no target flow node: GoUp"));

    // The listener rewrites the trigger before it is looked up. Everywhere would lead from Attic
    // to Cellar, but as GoHome it ends at Home.
    const engine::Subscription tutorial =
        UI().OnTriggerOverride.Add([](UIManager::TriggerValue& value) { value.Trigger = "GoHome"; });
    Fire("Everywhere");
    EXPECT_EQ(UI().CurrentFlowID(), "Home");
}

TEST_F(Flow, GoesBackTheWayThePlayerCame)
{
    // The way there is Home, Attic, Cellar, Corner. Corner uses the scene of Cellar, so the same
    // screen enters again and does not exit in between.
    Fire("GoUp");
    Fire("Everywhere");
    EXPECT_THAT(Fire("Turn"), ElementsAre("Cellar is at Corner after Cellar", "Cellar enters")) << "the screen stays";
    // Corner has no m_canHitBack, so the screen hears the button and the node stays. The way back
    // has to be taken by a direct call.
    EXPECT_THAT(HitBack(), ElementsAre("Cellar hears the back button"));
    UI().ReturnToPreviousFlowNode();
    EXPECT_THAT(Settle(), ElementsAre("Cellar is at Cellar after Corner", "Cellar enters"));
    // Cellar allows the back button, so this one does lead back. Cellar is also marked
    // m_unloadOnExit, so its screen is gone afterwards.
    HitBack();
    EXPECT_EQ(UI().CurrentFlowID(), "Attic");
    EXPECT_EQ(UI().GetUIScreen("Cellar"), nullptr) << "unloaded";
    HitBack();
    EXPECT_EQ(UI().CurrentFlowID(), "Home");

    // Home has m_backButtonExitsApp, so the button asks about leaving the game. The exit popup is
    // loaded with the phase, which is why it can be found here before it has been opened.
    UI().BackButtonEnabled = false;
    HitBack();
    const engine::SceneObject& exit = *UI().GetUIPopup("ExitGamePopup", true)->GetObject();
    EXPECT_FALSE(exit.ActiveSelf());
    UI().BackButtonEnabled = true;
    HitBack();
    EXPECT_TRUE(exit.ActiveSelf());
    // With the popup open, the same button closes it again.
    HitBack();
    EXPECT_FALSE(exit.ActiveSelf());
}

TEST_F(Flow, KeepsTheLastGoodScreen)
{
    Fire("Ask");
    // Lost and Missing have no scene, Void has one without a screen, and Run wants another phase
    // with a scene that does not exist. In each case the flow has to stay at Home with its screen
    // active, and an error has to be reported.
    for (const char* trigger : {"Lost", "Void", "Run", "Missing"})
    {
        Fire(trigger);
        EXPECT_EQ(UI().CurrentFlowID(), "Home") << trigger;
        EXPECT_TRUE(UI().CurrentScreen()->GetObject()->ActiveInHierarchy());
        EXPECT_FALSE(TakeErrors().empty()) << trigger;
    }
    EXPECT_EQ(engine::Scenes::Find("Void"), nullptr) << "nobody could close it";

    // One that fails as it enters can still be left.
    EXPECT_THAT(Fire("Faulty"), ElementsAre("Faulty enters", "Faulty exits"));
    EXPECT_FALSE(UI().IsCurrentStatePopup());
    // Unlike the four targets above, Broken becomes the current node although it fails on
    // entering, and GoHome still leads away from it. The error of Faulty has not been taken yet,
    // so it comes first in the list.
    Fire("Broken");
    EXPECT_EQ(UI().CurrentFlowID(), "Broken");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the popup is broken"), HasSubstr("the screen is broken")));
    Fire("GoHome");
    EXPECT_EQ(UI().CurrentFlowID(), "Home");
}

TEST_F(Flow, EndsAnOutroThatDoesNotEnd)
{
    Fire("GoUp");
    // Drops the error about the GoUp of Home, which has no target, so that the list at the end
    // starts from here.
    TakeErrors();
    // Home enters although the outro of Attic is still running, so the story has no "Attic exits"
    // yet and the object stays active.
    EXPECT_THAT(Fire("GoHome"), ElementsAre("Home is at Home after Attic", "Home enters"));
    const engine::SceneObject& attic = *UI().GetUIScreen("Attic")->GetObject();
    EXPECT_TRUE(attic.ActiveSelf());
    // Back before it is gone: it leaves and enters in the right order, and stays.
    EXPECT_THAT(Fire("GoUp"), ElementsAre("Attic exits", "Home exits", "Attic is at Attic after Home", "Attic enters"));
    // Long enough for the limit on an outro to run out. The outro that was broken off must not
    // switch off Attic now that it has been entered again.
    Step(200);
    EXPECT_TRUE(attic.ActiveSelf());
    // Nobody comes back this time, so the outro is ended by force. The list below has one error
    // for it, as the outro that was broken off reported none.
    Fire("GoHome");
    Step(200);
    EXPECT_FALSE(attic.ActiveSelf());
    EXPECT_THAT(TakeStory(), ElementsAre("Attic exits"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Trigger with no target flow node: GoUp", HasSubstr("The outro of Attic")));
}

TEST_F(Flow, StacksPopups)
{
    EXPECT_THAT(Fire("Ask"), ElementsAre("Question enters", "Home lies under Question"));
    EXPECT_THAT(Fire("Ask"), ElementsAre()) << "it is on top already";
    EXPECT_THAT(Fire("Warn"), ElementsAre("Warning enters", "Question loses the focus"));
    // Question is open but not on top, so it is opened a second time. The stack is now Question,
    // Warning, Question.
    EXPECT_THAT(Fire("Ask"), ElementsAre("Question enters", "Warning loses the focus")) << "open twice";

    // Takes away the upper Question only. Warning has the focus again, and the copy at the bottom
    // stays active.
    UI().ClosePopup(false, false);
    EXPECT_THAT(Settle(), ElementsAre("Warning regains the focus", "Question exits"));
    EXPECT_TRUE(UI().GetUIPopup("Question", false)->GetObject()->ActiveSelf()) << "the lower copy stays";
    // Warning has m_backButtonAltBehaviour, so it is told of the button and stays open. It has to
    // be closed by a call.
    EXPECT_THAT(HitBack(), ElementsAre("Warning hears the back button"));
    UI().ClosePopup(false, false);
    EXPECT_THAT(Settle(), ElementsAre("Question regains the focus", "Warning exits"));
    // Warning is marked m_unloadOnExit and Question is not, so only Warning disappears from the
    // manager.
    EXPECT_EQ(UI().GetUIPopup("Warning", true), nullptr) << "unloaded";

    // The screen has the focus before the popup is gone.
    UI().OnBackButtonHit();
    // Read without a step in between, so these lines were written during the call itself.
    EXPECT_THAT(TakeStory(), ElementsAre("Home regains the focus", "Question goes"));
    Step(2);
    // The closing of the first Question is still under way after two steps. It must not take the
    // popup along that has just been opened again.
    UI().Trigger("Ask"); // again, while it goes
    EXPECT_THAT(Settle(), ElementsAre("Question enters", "Home lies under Question"));
    EXPECT_TRUE(UI().GetTopMostPopup()->GetObject()->ActiveSelf());
    UI().CloseAllPopups(false);
    // Here too the story is complete without a step: the popup exits first and the screen gets the
    // focus after it.
    EXPECT_THAT(TakeStory(), ElementsAre("Question exits", "Home regains the focus"));
}

TEST_F(Flow, ClosesAPopupAtTheEndOfItsAnimation)
{
    Fire("Ask");
    Fire("Warn");
    // Calls the behaviour by hand, as if the animator had just entered the state it belongs to.
    // The animator is added where the object has none, as with "No popup" below.
    const auto end = [](engine::SceneObject& object) {
        ClosePopupBehaviour().OnStateEnter(*object.GetOrAddComponent<engine::Animator>(), {});
    };
    engine::SceneObject& question = *UI().GetUIPopup("Question", true)->GetObject();
    end(question);
    EXPECT_FALSE(question.ActiveSelf()) << "it is not on top: it only vanishes";
    EXPECT_EQ(UI().GetTopmostPopupName(), "Warning");
    // An object that is no popup closes the topmost one, which is Warning. Question is named next
    // although it is no longer active, so vanishing did not take it off the stack.
    end(*engine::SceneObject::Create("No popup"));
    EXPECT_EQ(UI().GetTopmostPopupName(), "Question");
}

TEST_F(Flow, TellsOfEachPhase)
{
    // The listeners write into this list by reference. It is declared before them and therefore
    // outlives them.
    Lines told;
    // A phase change told as part of booting would end in " at last". None of the expected lines
    // does.
    const auto listen = [&](auto& event, const std::string& what) {
        return event.Add([&told, what](std::string_view phase, bool booting, std::string_view scene) {
            told.push_back(what + " " + std::string(phase) + " " + std::string(scene) + (booting ? " at last" : ""));
        });
    };
    const engine::Subscription listeners[] = {listen(UI().OnPhaseChangeBegin, "leaves for"),
                                              listen(UI().OnPhaseChangeScenesUnloaded, "has made room for"),
                                              listen(UI().OnPhaseChangeEnd, "is in")};
    // The loading of Cellar is still under way when the phase changes. Neither its screen nor its
    // scene may be left over afterwards.
    UI().LoadFlowNode("Cellar"); // arrives too late for this phase
    UI().StartRoutine(UI().ChangePhase("Menu", "Attic"));
    UI().StartRoutine(UI().ChangePhase("Menu", "Nowhere")); // after the other
    // Two changes with three events each make six lines. Both are started in the same frame, and
    // the second does not begin before the first has ended.
    StepUntil([&] { return told.size() == 6; });
    EXPECT_THAT(told, ElementsAre("leaves for Menu Attic", "has made room for Menu Attic", "is in Menu Attic",
                                  "leaves for Menu Nowhere", "has made room for Menu Nowhere", "is in Menu Nowhere"));
    EXPECT_EQ(UI().GetUIScreen("Cellar"), nullptr);
    EXPECT_EQ(engine::Scenes::Find("Cellar"), nullptr);
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Nowhere")));
    EXPECT_FALSE(UI().GetUIScreen("Loading")->GetObject()->ActiveSelf()) << "nothing may hide what the player needs";
}

} // namespace
