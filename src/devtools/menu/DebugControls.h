#pragma once

#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"
#include "engine/events/Event.h"

class SmartText;

// Small parts of the developers' screens.

/// A button that is green while it is on.
class DebugMenuButton : public engine::Component
{
    ENGINE_TYPE(DebugMenuButton, engine::Component)

public:
    static constexpr engine::Colour OnColour{0.0f, 1.0f, 0.0f, 1.0f};
    static constexpr engine::Colour OffColour{1.0f, 1.0f, 1.0f, 1.0f};

    void ToggleButtonOn();
    void RefreshButton();

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::SpriteImage> m_buttonImage; // beside it
    bool m_buttonOn = false;
};

class DebugBuildDisplay : public engine::Component
{
    ENGINE_TYPE(DebugBuildDisplay, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::TextLabel> m_versionText;
    engine::Ref<engine::TextLabel> m_buildNumberText;
};

/// Opens a page of the menu in place of the present one, and is called like it.
class DebugPageButton : public engine::Component
{
    ENGINE_TYPE(DebugPageButton, engine::Component)

public:
    void OnClicked();

protected:
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> m_page; // none: the button does something else
    engine::Ref<SmartText> m_label;
};

/// The way back to the menu from the game's other menus. A run is not left for it.
class ShowMenuDebugButton : public engine::Component
{
    ENGINE_TYPE(ShowMenuDebugButton, engine::Component)

public:
    void OnClicked();
};

class ShowDebugLogScreenButton : public engine::Component
{
    ENGINE_TYPE(ShowDebugLogScreenButton, engine::Component)

public:
    void OnClicked();
};

/// For the first seconds of a start with the opening, a way past it and the tutorial.
class SkipNUFButton : public engine::Component
{
    ENGINE_TYPE(SkipNUFButton, engine::Component)

public:
    void SkipNUFOnClick();

protected:
    void OnStart() override;
};

/// A switch that nothing reads.
class ChromebookTesting : public engine::Component
{
    ENGINE_TYPE(ChromebookTesting, engine::Component)

public:
    static inline bool ToggleChromebookTesting = false;

    void OnToggle() { ToggleChromebookTesting = m_toggle->IsOn(); }

private:
    engine::Ref<engine::Toggle> m_toggle;
};

class ToggleDebugUIComponent : public engine::Component
{
    ENGINE_TYPE(ToggleDebugUIComponent, engine::Component)

public:
    static inline engine::Event<> OnToggleDebugUI; // never raised
    void ToggleDebugUI() {}
};

class DebugToggleStaticBackground : public engine::Component
{
    ENGINE_TYPE(DebugToggleStaticBackground, engine::Component)

public:
    void ToggleStaticBackgroundRenderState() {}
    void RefreshStaticBackgroundRenderState() {}
};

/// Is only there for whoever lays out a scene.
class DebugObjectDisabler : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugObjectDisabler, engine::Component)

protected:
    void OnStart() override { GetObject()->SetActive(false); }
};
