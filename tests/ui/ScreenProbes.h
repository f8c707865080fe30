/*
 * Provides a screen and a popup that write the calls they get from the UI flow into the shared
 * test story, each line headed by their own name. A test can read there which calls came and in
 * what order. Setting m_fails makes entering throw, to see how the flow copes with a broken screen
 * or popup.
 */
#pragma once

#include "engine/Probe.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIPopup.h"
#include "ui/UIScreen.h"

/// Tells what the flow does to a screen.
class ScreenProbe : public UIScreen
{
    ENGINE_TYPE(ScreenProbe, UIScreen)

public:
    void Tell(const std::string& what) const { engine::test::Story().push_back(Name() + " " + what); }

    void OnScreenEnter() override
    {
        Tell("enters");
        // The entry is told before the throw, so the story shows that a broken screen was entered.
        if (m_fails)
            throw base::Error("the screen is broken");
    }
    void OnFocusRegained() override { Tell("regains the focus"); }
    void OnPopupLaunchedOver(UIPopup& popup) override { Tell("lies under " + popup.Name()); }
    void OnScreenExit() override { Tell("exits"); }
    void OnFlowNodeChanged(const UIFlowNode& node, const UIFlowNode* previous) override
    {
        // The previous node may be null, which reads as "is at Shop after nothing".
        Tell("is at " + node.m_flowNodeName + " after " + (previous ? previous->m_flowNodeName : "nothing"));
    }
    void OnBackButtonHit() override { Tell("hears the back button"); }

    bool m_fails = false;
};

// It is inline because several test files can include this header.
inline void ScreenProbe::Describe(engine::TypeBuilder<ScreenProbe>& type)
{
    type.Field("m_fails", &ScreenProbe::m_fails);
}

class PopupProbe : public UIPopup
{
    ENGINE_TYPE(PopupProbe, UIPopup)

public:
    void Tell(const std::string& what) const { engine::test::Story().push_back(Name() + " " + what); }

    void OnPopupEnter() override
    {
        Tell("enters");
        if (m_fails)
            throw base::Error("the popup is broken");
    }
    void OnFocusLost() override { Tell("loses the focus"); }
    void OnFocusRegained() override { Tell("regains the focus"); }
    void OnPopupExit() override { Tell("exits"); }
    void OnBackButtonPressed() override { Tell("hears the back button"); }
    void OnOutroAnimStarted() override { Tell("goes"); }

    bool m_fails = false;
};

inline void PopupProbe::Describe(engine::TypeBuilder<PopupProbe>& type)
{
    type.Field("m_fails", &PopupProbe::m_fails);
}
