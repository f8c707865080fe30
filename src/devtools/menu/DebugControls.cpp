/*
 * Gives the small debug controls their behaviour: each is a component of its own that answers a
 * click or sets itself up when it starts. They share no state with one another and reach the game
 * through GameContext or the breadcrumb manager. Labels and images that a control can do without
 * are checked before use.
 */
#include "devtools/menu/DebugControls.h"

#include "core/device/Parameters.h"
#include "devtools/menu/DebugTexts.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "profile/ProfileKeys.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"
#include "ui/widgets/Breadcrumbs.h"

using Brenzo::Core::Parameters;

void DebugMenuButton::Describe(engine::TypeBuilder<DebugMenuButton>& type)
{
    type.Method("ToggleButtonOn", &DebugMenuButton::ToggleButtonOn);
}

void DebugMenuButton::OnCreate()
{
    // May find no image; RefreshButton then does nothing and the button still keeps its state. It
    // starts off, so the first colour is white.
    m_buttonImage = GetComponent<engine::SpriteImage>();
    RefreshButton();
}

void DebugMenuButton::ToggleButtonOn()
{
    m_buttonOn = !m_buttonOn;
    RefreshButton();
}

void DebugMenuButton::RefreshButton()
{
    if (m_buttonImage)
        m_buttonImage->SetColour(m_buttonOn ? OnColour : OffColour);
}

void DebugBuildDisplay::Describe(engine::TypeBuilder<DebugBuildDisplay>& type)
{
    type.Field("m_versionText", &DebugBuildDisplay::m_versionText)
        .Field("m_buildNumberText", &DebugBuildDisplay::m_buildNumberText);
}

void DebugBuildDisplay::OnEnable()
{
    // Written again each time the object is enabled. A version of 1.4 shows as v1.4, and either
    // label may be left out.
    DebugTexts::Show(m_versionText, "v" + Parameters::AppVersion());
    DebugTexts::Show(m_buildNumberText, "Build #" + Parameters::BuildNumber());
}

void DebugPageButton::Describe(engine::TypeBuilder<DebugPageButton>& type)
{
    type.Field("m_page", &DebugPageButton::m_page)
        .Field("m_label", &DebugPageButton::m_label)
        .Method("OnClicked", &DebugPageButton::OnClicked);
}

void DebugPageButton::OnStart()
{
    // Without a page the label keeps the text it was laid out with.
    if (m_page)
        m_label->SetText(m_page->Name());
}

void DebugPageButton::OnClicked()
{
    BreadcrumbManager& pages = *BreadcrumbManager::Instance();
    // The current page is hidden before moving on, while CurrentPage still means the one being
    // left.
    pages.CurrentPage()->SetActive(false);
    pages.GoToScreen(m_page.get());
}

void ShowMenuDebugButton::Describe(engine::TypeBuilder<ShowMenuDebugButton>& type)
{
    type.Method("OnClicked", &ShowMenuDebugButton::OnClicked);
}

void ShowMenuDebugButton::OnClicked()
{
    // A WorldManager means that a run is going on, and the click is then ignored.
    if (!GameContext::Instance()->WorldManager)
        GameContext::Instance()->UIManager->Trigger("LaunchMenuDebug");
}

void ShowDebugLogScreenButton::Describe(engine::TypeBuilder<ShowDebugLogScreenButton>& type)
{
    type.Method("OnClicked", &ShowDebugLogScreenButton::OnClicked);
}

void ShowDebugLogScreenButton::OnClicked()
{
    GameContext::Instance()->UIManager->Trigger("LaunchDebugLogging");
}

void SkipNUFButton::Describe(engine::TypeBuilder<SkipNUFButton>& type)
{
    type.Method("SkipNUFOnClick", &SkipNUFButton::SkipNUFOnClick);
}

void SkipNUFButton::OnStart()
{
    constexpr float secondsOfOffer = 10.0f;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // If the intro is due, the button stays for ten seconds and then removes itself; otherwise it
    // goes at once. The value is read only here, so a later change in the profile does not bring
    // the button back.
    if (profile.GetValue(ProfileKeys::RunShowIntroCutscene))
        engine::Destroy(GetObject(), secondsOfOffer);
    else
        engine::Destroy(GetObject());
}

void SkipNUFButton::SkipNUFOnClick()
{
    // The order matters: the profile is edited, then its cache is dropped, and only then does the
    // manager restart, so that it does not begin with values cached before the edit.
    ProfileEditingDebug::SkipNUF();
    GameContext::Instance()->PlayerProfile->ClearCache();
    GameContext::Instance()->NUFManager->Restart();
}

void ChromebookTesting::Describe(engine::TypeBuilder<ChromebookTesting>& type)
{
    type.Field("m_toggle", &ChromebookTesting::m_toggle).Method("OnToggle", &ChromebookTesting::OnToggle);
}

void ToggleDebugUIComponent::Describe(engine::TypeBuilder<ToggleDebugUIComponent>& type)
{
    type.Method("ToggleDebugUI", &ToggleDebugUIComponent::ToggleDebugUI);
}

void DebugToggleStaticBackground::Describe(engine::TypeBuilder<DebugToggleStaticBackground>& type)
{
    type.Method("ToggleStaticBackgroundRenderState", &DebugToggleStaticBackground::ToggleStaticBackgroundRenderState)
        .Method("RefreshStaticBackgroundRenderState", &DebugToggleStaticBackground::RefreshStaticBackgroundRenderState);
}
