#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <vector>

/// Where a trigger leads.
class UIFlowNodeTrigger
{
    ENGINE_RECORD(UIFlowNodeTrigger)

public:
    std::string m_trigger;
    std::string m_targetFlowNode; // the name of a popup, else of a node
};

/// A screen of the game: which scene shows it, in which phase it lives, and where its triggers lead. Several nodes may
/// share a scene. For the back button the first flag of `m_backButtonExitsApp`, `m_backButtonForcedToNode` and
/// `m_canHitBack` that is set counts; without any the screen handles it.
class UIFlowNode
{
    ENGINE_RECORD(UIFlowNode)

public:
    std::string m_flowNodeName;
    std::string m_sceneName;
    std::string m_phase; // "Boot", "Menu", "Game" or "Reload"
    bool m_showFrame = true;
    bool m_canHitBack = false;             // back to the node before
    bool m_backButtonForcedToNode = false; // the button fires "OnBackButtonHit" at this node's own triggers
    bool m_backButtonExitsApp = false;     // after asking
    bool m_loadOnPhaseChange = false;      // in advance, with the phase "Menu"
    bool m_unloadOnExit = false;
    bool m_staticBackgroundOn = false;
    bool m_canDisplayCorvaneMenu = false;
    std::vector<std::string> m_flowNodesToLoadOnEnter; // scenes to load in the background
    std::vector<UIFlowNodeTrigger> m_triggers;

    UIFlowNode* m_previousFlowNode = nullptr; // from where it was last entered going forward; never authored
};

/// A popup of the game. For the back button the first flag of `m_backButtonExitsApp`, `m_backButtonAltBehaviour` and
/// `m_dismissable` that is set counts; without any nothing happens.
class UIPopupDefinition
{
    ENGINE_RECORD(UIPopupDefinition)

public:
    std::string m_popupName;
    std::string m_sceneName;
    std::string m_phase;
    bool m_dismissable = false;
    bool m_staticBackgroundOn = false;
    bool m_backButtonAltBehaviour = false; // the popup handles the button
    bool m_backButtonExitsApp = false;
    bool m_loadOnPhaseChange = false;
    bool m_unloadOnExit = false;
    bool m_ignoreAnimations = false; // neither its own nor those of what lies below
    bool m_canDisplayCorvaneMenu = false;
    std::vector<std::string> m_flowNodesToLoadOnEnter;
    std::vector<UIFlowNodeTrigger> m_triggers;
};

/// All screens and popups of the game, and the ways between them. Searches compare whole names, and the first match in
/// a list wins.
class UIFlowNodes : public engine::DataAsset
{
    ENGINE_TYPE(UIFlowNodes, engine::DataAsset)

public:
    UIFlowNode* FindNode(std::string_view nodeName);
    UIFlowNode* FindNodeOfScene(std::string_view sceneName);
    const UIPopupDefinition* FindPopup(std::string_view popupName) const;

    std::vector<UIFlowNodeTrigger> m_globalTriggers; // valid everywhere, consulted last
    std::vector<UIFlowNode> m_flowNodes;
    std::vector<UIPopupDefinition> m_popups;
};
