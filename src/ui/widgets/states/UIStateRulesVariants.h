#pragma once

#include "ui/widgets/states/UIStateRules.h"

/// Takes the look of the player's language: "english".
class UIStateRulesLocal : public UIStateRules
{
    ENGINE_TYPE_PLAIN(UIStateRulesLocal, UIStateRules)

protected:
    void OnEnable() override;
};

/// Takes the look of what is being played: "Story", "Daily" or "Event".
class UIStateRulesGameMode : public UIStateRules
{
    ENGINE_TYPE_PLAIN(UIStateRulesGameMode, UIStateRules)

protected:
    void OnEnable() override;
};

/// Leaves pictures as the last look has set them.
class UIStateRulesEventDelegate : public UIStateRules
{
    ENGINE_TYPE_PLAIN(UIStateRulesEventDelegate, UIStateRules)

protected:
    bool IsTakenBack(std::string_view method) const override;
};
