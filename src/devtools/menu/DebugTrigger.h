#pragma once

#include "engine/controls/TextLabel.h"
#include "engine/events/Event.h"

class MenuDebugScreen;

/// Shows and hides the tools that lie over the game, and tells of the run. They are what its VisualContent names.
class DebugTrigger : public engine::Component
{
    ENGINE_TYPE(DebugTrigger, engine::Component)

public:
    static constexpr int Threshold = 4; // fingers

    int NumFingers = 0;
    bool Enabled = false;                      // the tools are shown
    engine::Event<bool> OnDebugTriggerToggled; // never raised

    void ToggleDebugMenu();
    /// That touch the screen; the back-quote key counts as four.
    int GetNumFingers() const;
    void UpdateInformation();

    // Time
    void SlowTime();
    void SpeedTime();
    void ResetTime();

    /// Between buttons, and touches that shoot and swipes that throw a grenade. Only in a run, but it stays.
    void ToggleControlType();

    // Nothing stands behind these.
    void RefreshAll() {}
    void ToggleControllerOverirde() {}

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void ShowPlace() const;

    engine::Ref<engine::TextLabel> m_distanceText;
    engine::Ref<engine::TextLabel> m_tileText;
    engine::Ref<engine::TextLabel> m_progressionOnTile;
    engine::Ref<engine::TextLabel> m_versionText;
    engine::Ref<engine::TextLabel> m_buildNumberText;
    engine::Ref<engine::TextLabel> m_killCountText;
    engine::Ref<MenuDebugScreen> m_menuDebug; // may be missing
};

/// Base of a part of these tools that has something to refresh when they are shown.
class DebugTriggerListener : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugTriggerListener, engine::Component)

public:
    virtual void OnDebugTriggerToggled(bool enabled);
    virtual void Refresh() = 0;

protected:
    void OnCreate() override;
};
