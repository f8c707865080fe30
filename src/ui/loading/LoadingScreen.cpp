/*
 * Fills the loading screen with the tip the manager holds at the moment, and shows either a bar or
 * a stepping spinner. Enabling and entering both load the background and pull the tip; after
 * OnStart, each raise of the manager's OnTipRefresh pulls it again. Disabling lets go of the
 * sprites and returns to the bar, so a caller has to ask for the spinner anew each time. A reload
 * screen also marks the run as a replay and triggers the game after a short wait.
 */
#include "ui/loading/LoadingScreen.h"

#include "content/bundles/BundledObject.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Images.h"
#include "engine/controls/RectTransform.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/loading/LoadingScreenTipManager.h"

namespace
{

// Null while there is no game context or it has no manager, so callers test the result.
LoadingScreenTipManager* Tips()
{
    const auto game = GameContext::Instance();
    return game ? game->LoadingScreenTipManager.get() : nullptr;
}

/// Without a sprite it shows nothing: an empty image would be a white one.
void Show(const engine::Ref<engine::SpriteImage>& image, const engine::Sprite* sprite)
{
    if (!image)
        return;
    image->SetEnabled(sprite != nullptr);
    image->SetSprite(sprite);
}

} // namespace

void LoadingScreen::Describe(engine::TypeBuilder<LoadingScreen>& type)
{
    type.Field("m_loadingTipText", &LoadingScreen::m_loadingTipText)
        .Field("m_loadingTipTitleText", &LoadingScreen::m_loadingTipTitleText)
        .Field("m_image", &LoadingScreen::m_image)
        .Field("m_iconImage", &LoadingScreen::m_iconImage)
        .Field("m_iconFrame", &LoadingScreen::m_iconFrame)
        .Field("m_isReloadScreen", &LoadingScreen::m_isReloadScreen)
        .Field("m_bgImageTexture", &LoadingScreen::m_bgImageTexture)
        .Field("m_bgImage", &LoadingScreen::m_bgImage)
        .Field("m_loadingBar", &LoadingScreen::m_loadingBar)
        .Field("m_loadingBarText", &LoadingScreen::m_loadingBarText)
        .Field("m_spinner", &LoadingScreen::m_spinner)
        .Field("m_spinRate", &LoadingScreen::m_spinRate)
        .Field("m_spinSegments", &LoadingScreen::m_spinSegments);
}

void LoadingScreen::OnCreate()
{
    UIScreen::OnCreate();
    ShowLoadingBar(true);
}

void LoadingScreen::OnStart()
{
    if (LoadingScreenTipManager* tips = Tips())
        tips->OnTipRefresh.Add(this, &LoadingScreen::RefreshTip);
}

void LoadingScreen::OnEnable()
{
    OnLoadingScreenActive.Raise(true);
    LoadScreenAssets();
}

void LoadingScreen::OnScreenEnter()
{
    LoadScreenAssets();
    UIScreen::OnScreenEnter();
    BundledObject::ClearReferences();
    if (m_isReloadScreen)
        StartRoutine(StartStageAgain());
    ShowLoadingBar(true);
}

/// The pictures go with the screen: what loads meanwhile needs the memory.
void LoadingScreen::OnDisable()
{
    OnLoadingScreenActive.Raise(false);
    Show(m_image, nullptr);
    Show(m_iconImage, nullptr);
    Show(m_bgImage, nullptr);
    // Comes after the three images have let go of their sprites, since one that is still set would
    // count as used.
    engine::Assets::UnloadUnused();
    ShowLoadingBar(true);
    // Hiding the spinner does not stop it: the repeating call from ShowSpinner has to be ended
    // separately.
    CancelCalls(&LoadingScreen::TurnSpinner);
}

void LoadingScreen::LoadScreenAssets()
{
    // A screen without a background of its own skips this and still gets its tip.
    if (m_bgImage && m_bgImageTexture.IsValid())
        Show(m_bgImage, m_bgImageTexture.LoadAs<engine::Sprite>(true));
    RefreshTip();
}

void LoadingScreen::RefreshTip()
{
    const LoadingScreenTipManager* tips = Tips();
    if (!tips)
        return;
    LocaliseTextExtensions::SetText(m_loadingTipText, tips->CurrentTipKey());
    LocaliseTextExtensions::SetText(m_loadingTipTitleText, tips->CurrentTipTitle());
    Show(m_image, tips->CurrentTipImageSprite());
    Show(m_iconImage, tips->CurrentTipIconSprite());
    // The manager replaces a missing picture but not a missing icon, so the frame would otherwise
    // stand empty.
    if (m_iconFrame)
        m_iconFrame->SetActive(tips->CurrentTipIconSprite() != nullptr);
}

void LoadingScreen::ShowLoadingBar(bool bar)
{
    for (const auto& part : {m_loadingBar, m_loadingBarText})
        if (part)
            part->SetActive(bar);
    if (m_spinner)
        m_spinner->GetObject()->SetActive(!bar);
}

void LoadingScreen::ShowSpinner()
{
    ShowLoadingBar(false);
    // Ends an earlier repeating call first, or a second ShowSpinner would make it step twice as
    // often.
    CancelCalls(&LoadingScreen::TurnSpinner);
    // At the default rate of 5, a step comes every 0.2 seconds, the first one included.
    CallEvery(&LoadingScreen::TurnSpinner, 1.0f / m_spinRate, 1.0f / m_spinRate);
}

void LoadingScreen::TurnSpinner()
{
    // With 12 segments each step is 30 degrees, and a full turn takes 12 steps.
    if (m_spinner)
        m_spinner->Transform().Rotate({0, 0, -360.0f / m_spinSegments});
}

engine::Routine LoadingScreen::StartStageAgain()
{
    // Both values are written before the wait, so that they are in the profile when EnterGame
    // fires.
    m_playerProfile->SetValue(ProfileKeys::RunShowIntroCutscene, false);
    m_playerProfile->SetValue(ProfileKeys::RunReplayingStage, true);
    co_await engine::RealSeconds(0.1f); // a paused run has stopped the other clock
    Trigger("EnterGame");
}
