/*
 * Looks up flow nodes and popups by name and describes their fields to the type builder. The three
 * lookups share one linear search over the lists that UIFlowNodes holds, and answer null when
 * nothing matches. What they return points into those lists, so it must not be kept across a
 * change that moves or removes entries.
 */
#include "ui/UIFlowNodes.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

namespace
{

// The list's constness carries over to the result: FindNode gives a node that can be changed,
// while the const FindPopup gives one that can only be read.
template <typename List, typename Member>
auto* FindBy(List& list, Member member, std::string_view name)
{
    // Compares the given member of each entry with the name, in list order. Of two entries with
    // the same name the first is found and the second is out of reach.
    const auto found = std::ranges::find(list, name, member);
    return found == list.end() ? nullptr : &*found;
}

} // namespace

UIFlowNode* UIFlowNodes::FindNode(std::string_view nodeName)
{
    return FindBy(m_flowNodes, &UIFlowNode::m_flowNodeName, nodeName);
}

// Nothing here keeps two nodes from naming the same scene; the earlier one in the list is then the
// answer.
UIFlowNode* UIFlowNodes::FindNodeOfScene(std::string_view sceneName)
{
    return FindBy(m_flowNodes, &UIFlowNode::m_sceneName, sceneName);
}

const UIPopupDefinition* UIFlowNodes::FindPopup(std::string_view popupName) const
{
    return FindBy(m_popups, &UIPopupDefinition::m_popupName, popupName);
}

void UIFlowNodeTrigger::Describe(TypeBuilder<UIFlowNodeTrigger>& type)
{
    // The target is described as a field of the trigger itself. Nothing here checks that a node of
    // that name exists, and FindNode would give null for one that does not.
    type.Field("m_trigger", &UIFlowNodeTrigger::m_trigger)
        .Field("m_targetFlowNode", &UIFlowNodeTrigger::m_targetFlowNode);
}

void UIFlowNode::Describe(TypeBuilder<UIFlowNode>& type)
{
    // Each node carries its own triggers; those in m_globalTriggers belong to UIFlowNodes as a
    // whole.
    type.Field("m_flowNodeName", &UIFlowNode::m_flowNodeName)
        .Field("m_sceneName", &UIFlowNode::m_sceneName)
        .Field("m_phase", &UIFlowNode::m_phase)
        .Field("m_showFrame", &UIFlowNode::m_showFrame)
        .Field("m_canHitBack", &UIFlowNode::m_canHitBack)
        .Field("m_backButtonForcedToNode", &UIFlowNode::m_backButtonForcedToNode)
        .Field("m_backButtonExitsApp", &UIFlowNode::m_backButtonExitsApp)
        .Field("m_loadOnPhaseChange", &UIFlowNode::m_loadOnPhaseChange)
        .Field("m_unloadOnExit", &UIFlowNode::m_unloadOnExit)
        .Field("m_staticBackgroundOn", &UIFlowNode::m_staticBackgroundOn)
        .Field("m_canDisplayCorvaneMenu", &UIFlowNode::m_canDisplayCorvaneMenu)
        .Field("m_flowNodesToLoadOnEnter", &UIFlowNode::m_flowNodesToLoadOnEnter)
        .Field("m_triggers", &UIFlowNode::m_triggers);
}

void UIPopupDefinition::Describe(TypeBuilder<UIPopupDefinition>& type)
{
    // Popups repeat many of a node's fields but are described separately, so a field added to one
    // kind does not appear in the other.
    type.Field("m_popupName", &UIPopupDefinition::m_popupName)
        .Field("m_sceneName", &UIPopupDefinition::m_sceneName)
        .Field("m_phase", &UIPopupDefinition::m_phase)
        .Field("m_dismissable", &UIPopupDefinition::m_dismissable)
        .Field("m_staticBackgroundOn", &UIPopupDefinition::m_staticBackgroundOn)
        .Field("m_backButtonAltBehaviour", &UIPopupDefinition::m_backButtonAltBehaviour)
        .Field("m_backButtonExitsApp", &UIPopupDefinition::m_backButtonExitsApp)
        .Field("m_loadOnPhaseChange", &UIPopupDefinition::m_loadOnPhaseChange)
        .Field("m_unloadOnExit", &UIPopupDefinition::m_unloadOnExit)
        .Field("m_ignoreAnimations", &UIPopupDefinition::m_ignoreAnimations)
        .Field("m_canDisplayCorvaneMenu", &UIPopupDefinition::m_canDisplayCorvaneMenu)
        .Field("m_flowNodesToLoadOnEnter", &UIPopupDefinition::m_flowNodesToLoadOnEnter)
        .Field("m_triggers", &UIPopupDefinition::m_triggers);
}

void UIFlowNodes::Describe(TypeBuilder<UIFlowNodes>& type)
{
    // Nodes and popups are separate lists, so a popup is not found by FindNode, nor a node by
    // FindPopup, even if their names are equal.
    type.Field("m_globalTriggers", &UIFlowNodes::m_globalTriggers)
        .Field("m_flowNodes", &UIFlowNodes::m_flowNodes)
        .Field("m_popups", &UIFlowNodes::m_popups);
}
