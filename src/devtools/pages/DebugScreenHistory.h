#pragma once

#include "engine/controls/TextField.h"

/// Where the player has been.
class DebugScreenHistory : public engine::Component
{
    ENGINE_TYPE(DebugScreenHistory, engine::Component)

public:
    void UpdateDisplay();

protected:
    void OnEnable() override { UpdateDisplay(); }

private:
    engine::Ref<engine::TextLabel> m_displayText;
};

/// Opens the game as a link from outside would.
class DebugDeepLinkUI : public engine::Component
{
    ENGINE_TYPE(DebugDeepLinkUI, engine::Component)

public:
    void OnDeepLinkTriggered();

    // Nothing stands behind these.
    void BuildNotificationWithUrl() {}
    void TestLaunchURL() {}

private:
    engine::Ref<engine::TextField> m_suffixInputField;
};
