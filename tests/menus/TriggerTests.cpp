#include "engine/controls/Selectable.h"
#include "engine/types/Type.h"
#include "support/StartedGame.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIPopup.h"
#include "ui/hud/UIHUD.h"
#include "ui/tabbar/FrameScreen.h"

#include <gmock/gmock.h>

#include <fstream>
#include <map>
#include <regex>
#include <set>

using engine::SceneObject;

namespace
{

using TriggerNames = std::set<std::string>;

/// By the class that fires them: `Trigger("Name")`, and the names in functions that choose one, like `NextTrigger`.
std::map<std::string, TriggerNames> TriggersInTheCode()
{
    const std::regex function(R"(^[\w:].*?(?:(\w+)::)?(\w+)\()"), chooser(R"(^std::string\w* .*(Trigger|TabLink)\()");
    const std::regex call(R"([ >.]Trigger\()"), name("\"([A-Z]\\w+)\"");
    std::map<std::string, TriggerNames> triggers;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SourceRoot() / "src"))
    {
        if (file.path().extension() != ".cpp")
            continue;
        std::ifstream lines(file.path());
        std::string definition;
        for (std::string line; std::getline(lines, line);)
        {
            if (!line.empty() && std::isalpha(static_cast<unsigned char>(line.front())))
                definition = line;
            const bool mayFire = (line.find("Trigger(") != std::string::npos || definition.starts_with("std::"));
            std::smatch owner;
            if (!mayFire || !(std::regex_search(line, call) || std::regex_search(definition, chooser)) ||
                !std::regex_search(definition, owner, function))
                continue;
            for (auto found = std::sregex_iterator(line.begin(), line.end(), name); found != std::sregex_iterator();
                 ++found)
                triggers[owner[1]].insert((*found)[1]);
        }
    }
    return triggers;
}

bool HasTrigger(const std::vector<UIFlowNodeTrigger>& triggers, const std::string& name)
{
    return std::ranges::count(triggers, name, &UIFlowNodeTrigger::m_trigger) > 0;
}

/// That the graph's own triggers have targets is checked with the scenes, in tests/ui.
class FiredTriggers : public StartedGameTest
{
protected:
    FiredTriggers()
    {
        StartMenus();
        m_graph = AssetBundleManager::Instance()->LoadAsset<UIFlowNodes>("ui", "UIFlowNodes");
    }

    const SceneObject& Load(const std::string& scene)
    {
        const auto loaded = [&]() -> engine::Component* {
            engine::Component* screen = UI().GetUIScreen(scene);
            return screen ? screen : UI().GetUIPopup(scene, true);
        };
        UI().LoadFlowNode(scene);
        if (!StepUntil(loaded))
            throw std::runtime_error(scene + " does not load");
        return *loaded()->GetObject();
    }

    /// By the code of its components, and by what content has bound to its buttons.
    TriggerNames FiredBy(const SceneObject& screen)
    {
        TriggerNames fired;
        for (auto* component : screen.GetComponentsInChildren<engine::Component>(engine::Inactive::Include))
        {
            for (const engine::Type* type = &component->GetType(); type; type = type->Base())
                fired.merge(TriggerNames(m_inCode[std::string(type->Name())]));
            if (auto* button = dynamic_cast<engine::Button*>(component))
                for (const engine::Binding& binding : button->OnClick().Stored())
                    if (binding.method == "Trigger")
                        fired.insert(binding.argument.As<std::string>());
        }
        return fired;
    }

    /// A popup may also fire what the screens have that open it.
    bool LeadsOnFromPopup(const UIPopupDefinition& popup, const std::string& trigger) const
    {
        const auto opensIt = [&](const UIFlowNode& node) {
            return std::ranges::count(node.m_triggers, popup.m_popupName, &UIFlowNodeTrigger::m_targetFlowNode) > 0;
        };
        auto below = m_graph->m_flowNodes | std::views::filter(opensIt);
        return HasTrigger(popup.m_triggers, trigger) ||
               (!below.empty() && std::ranges::all_of(below, [&](const UIFlowNode& node) {
                   return HasTrigger(node.m_triggers, trigger);
               }));
    }
    bool IsGlobal(const std::string& trigger) const { return HasTrigger(m_graph->m_globalTriggers, trigger); }

    UIFlowNodes* m_graph;
    std::map<std::string, TriggerNames> m_inCode = TriggersInTheCode();
};

TEST_F(FiredTriggers, LeadSomewhereFromTheirScreenOrPopup)
{
    ASSERT_THAT(m_inCode["StageDetailsScreen"], testing::Contains("NextOnClick")) << "the code is not understood";
    for (const UIPopupDefinition& popup : m_graph->m_popups)
        for (const std::string& trigger : FiredBy(Load(popup.m_sceneName)))
            EXPECT_TRUE(IsGlobal(trigger) || LeadsOnFromPopup(popup, trigger)) << popup.m_popupName << ": " << trigger;

    const auto check = [&](const UIFlowNode& node, TriggerNames fired) {
        if (node.m_backButtonForcedToNode)
            fired.insert("OnBackButtonHit");
        for (const std::string& trigger : fired)
            EXPECT_TRUE(IsGlobal(trigger) || HasTrigger(node.m_triggers, trigger))
                << node.m_flowNodeName << ": " << trigger;
    };
    for (const UIFlowNode& node : m_graph->m_flowNodes)
        if (node.m_phase != "Game")
            check(node, FiredBy(Load(node.m_sceneName)));
    for (const std::string& trigger : FiredBy(*UI().Frame()->GetObject()))
        EXPECT_TRUE(IsGlobal(trigger)) << "the tab bar: " << trigger;

    EnterRun("Level01");
    check(*UI().CurrentFlowNode(), FiredBy(*GameContext::Instance()->HUD->GetObject()->Root()));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(FiredTriggers, AreKnownToTheGraphWhoeverFiresThem)
{
    for (const auto& [owner, triggers] : m_inCode)
        for (const std::string& trigger : triggers)
        {
            const auto hasIt = [&](const auto& place) { return HasTrigger(place.m_triggers, trigger); };
            EXPECT_TRUE(IsGlobal(trigger) || std::ranges::any_of(m_graph->m_flowNodes, hasIt) ||
                        std::ranges::any_of(m_graph->m_popups, hasIt))
                << owner << ": " << trigger;
        }
}

} // namespace
