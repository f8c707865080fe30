/*
 * Runs the shipped menu data through a started game and checks that its flow graph holds together.
 * The fixture starts the menus and loads the graph of screens, popups and triggers. The tests read
 * names from that graph, drive the UI manager by them and step frames until something appears. Two
 * tests load and link-check the data; the other two keep handles to objects and see whether they
 * go away when they should.
 */
#include "support/StartedGame.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIPopup.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;

namespace
{

/// The menus as they ship.
class ShippedScreens : public StartedGameTest
{
protected:
    ShippedScreens()
    {
        StartMenus();
        m_graph = AssetBundleManager::Instance()->LoadAsset<UIFlowNodes>("ui", "UIFlowNodes");
    }

    UIFlowNodes* m_graph;
};

TEST_F(ShippedScreens, AllLoad)
{
    // One set takes the names of screens and popups alike, so a popup that shares its object name
    // with a screen fails too.
    std::set<std::string> objects;
    for (const UIFlowNode& node : m_graph->m_flowNodes)
    {
        if (node.m_phase == "Game") // needs bundles that the menus do without
            continue;
        UI().LoadFlowNode(node.m_sceneName);
        // ASSERT ends the test on a time-out, as the next line would otherwise call Name() on
        // null.
        ASSERT_TRUE(StepUntil([&] { return UI().GetUIScreen(node.m_sceneName) != nullptr; })) << node.m_sceneName;
        EXPECT_TRUE(objects.insert(UI().GetUIScreen(node.m_sceneName)->Name()).second) << "two of one name";
    }
    for (const UIPopupDefinition& popup : m_graph->m_popups)
    {
        UI().LoadFlowNode(popup.m_sceneName);
        ASSERT_TRUE(StepUntil([&] { return UI().GetUIPopup(popup.m_sceneName, true) != nullptr; }))
            << popup.m_popupName;
        EXPECT_TRUE(objects.insert(UI().GetUIPopup(popup.m_sceneName, true)->Name()).second) << "two of one name";
    }
    // These are names of the loaded objects, not of flow nodes: the list says
    // "ArmoryWeaponSelectScreen" where another test waits for "ArmoryWeaponSelect".
    for (const char* name : {"BootScreen", "Hub", "StageSelect", "StageDetails", "PreRunEquip", "HamburgerMenu",
                             "EventSelect", "EventStageSelect", "EventStageResults", "ArmoryWeaponSelectScreen",
                             "ArmoryWeaponDetailsScreen", "ArmoryCompanionDetailsScreen"})
        EXPECT_TRUE(objects.contains(name)) << name;
    EXPECT_THAT(m_errors, ElementsAre());
}

TEST_F(ShippedScreens, TriggersLeadSomewhere)
{
    const auto check = [&](const std::vector<UIFlowNodeTrigger>& triggers, const std::string& owner) {
        for (const UIFlowNodeTrigger& trigger : triggers)
            EXPECT_TRUE(m_graph->FindPopup(trigger.m_targetFlowNode) || m_graph->FindNode(trigger.m_targetFlowNode))
                << owner << ": " << trigger.m_trigger;
    };
    check(m_graph->m_globalTriggers, "everywhere");
    for (const UIFlowNode& node : m_graph->m_flowNodes)
    {
        check(node.m_triggers, node.m_flowNodeName);
        // FindNode gives one address for a name, so of two nodes with the same name at least one
        // fails. The loop must hold references, since a copy would have another address.
        EXPECT_EQ(m_graph->FindNode(node.m_flowNodeName), &node) << "two of one name";
        EXPECT_EQ(m_graph->FindPopup(node.m_flowNodeName), nullptr) << node.m_flowNodeName << " is hidden by a popup";
    }
    for (const UIPopupDefinition& popup : m_graph->m_popups)
        check(popup.m_triggers, popup.m_popupName);
}

TEST_F(ShippedScreens, PopupsOpenAndClose)
{
    for (const UIFlowNodeTrigger& trigger : m_graph->m_globalTriggers)
        if (const UIPopupDefinition* popup = m_graph->FindPopup(trigger.m_targetFlowNode);
            popup && popup->m_popupName != "EventLeaderboardPopup") // which closes at once without an event
        {
            UI().Trigger(trigger.m_trigger);
            ASSERT_TRUE(StepUntil([&] { return UI().GetTopmostPopupName() == popup->m_popupName; }))
                << popup->m_popupName << " under " << UI().GetTopmostPopupName();
            Step(20);
            // Taken before the close, when the popup is still the current object. The handle may
            // turn null, so the last check accepts a destroyed object as well as one switched off.
            const engine::Ref<engine::SceneObject> object = UI().CurrentScreenOrPopup();
            UI().ClosePopup(false, false);
            EXPECT_TRUE(object->ActiveSelf()) << "it has an outro";
            Step(20);
            EXPECT_FALSE(object && object->ActiveSelf()) << popup->m_popupName;
        }
    EXPECT_THAT(m_errors, ElementsAre());
}

/// Two that fade at the same time show through each other.
TEST_F(ShippedScreens, GoAtOnceForWhatComesNext)
{
    engine::Ref<engine::SceneObject> last = UI().CurrentScreenOrPopup();
    for (const auto& [trigger, next] : {std::pair("FrameStoryOnClick", "StageSelect"),
                                        {"FrameSideStoriesOnClick", "SideStorySelect"},
                                        {"FramePlayerHubOnClick", "Hub"}})
    {
        UI().Trigger(trigger);
        WaitForScreen(next);
        Step();
        EXPECT_FALSE(last && last->ActiveSelf()) << "before " << next;
        last = UI().CurrentScreenOrPopup();
    }
    UI().Trigger("FrameArmoryOnClick");
    WaitForScreen("ArmoryWeaponSelect");
    Step();
    last = UI().CurrentScreenOrPopup();
    // This page gets a single step to vanish, where the popups above get twenty for their outro.
    UI().ClosePopup(false, false);
    Step();
    EXPECT_FALSE(last && last->ActiveSelf()) << "a page over the hub";
}

} // namespace
