#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "ui/tabbar/FrameButton.h"

#include <string>
#include <string_view>

/// Leads the player from outside the game to a place in the menus.
class DeepLinkHelper : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeepLinkHelper, engine::Component)

public:
    engine::Event<const std::string&> OnExternalPageOpened;

    /// The trigger, if any, is fired once the section knows that it was linked to.
    void DeepLinkToDestination(FrameButton frameSection, int tabIndex, int subTabIndex, std::string nonFrameTrigger);
    /// The tab that the section will open with; −1 for none.
    void SetScreenTab(FrameButton frameSection, int tabIndex, int subTabIndex);
    /// Tells the section's screen or popup that it was linked to. False when it is not loaded.
    static bool TryTriggerExternalAction(FrameButton frameSection);
    void OpenExternalPage(const std::string& page);

protected:
    void OnStart() override;

private:
    engine::Routine GoToDestination(FrameButton frameSection, int tabIndex, int subTabIndex, std::string trigger);
    engine::Routine TriggerExternalAction(FrameButton frameSection);
    void OnSceneLoaded(std::string_view scene);

    std::string m_pendingScene; // a link waits for it
    bool m_sceneLoaded = false;
};
