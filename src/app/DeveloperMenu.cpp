/*
 * Waits in ReadInput until GameContext is there, then acts once: it diverts the next UI trigger to
 * the developers' menu, unless a level was asked for, and instantiates the tools.
 */
#include "app/DeveloperMenu.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <utility>

void DeveloperMenu::ReadInput()
{
    if (m_done || !GameContext::Initialised())
        return;
    m_done = true;
    UIManager* ui = GameContext::Instance()->UIManager.get();
    // The listener keeps its own flag, so later triggers pass through unchanged.
    if (!m_beginsWithLevel)
        ui->OnTriggerOverride.Add(ui, [isFirst = true](UIManager::TriggerValue& value) mutable {
            if (std::exchange(isFirst, false)) // also a new player's way into the first run
                value.Trigger = "LaunchMenuDebug";
        });
    if (const auto* tools = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>("ui:Developer/Tools"))
        engine::Instantiate(*tools);
}
