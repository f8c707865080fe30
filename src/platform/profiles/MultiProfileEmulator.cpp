#include "platform/profiles/MultiProfileEmulator.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/profiles/FakeCorvaneMenu.h"
#include "text/Localisation.h"

void MultiProfileEmulator::Describe(engine::TypeBuilder<MultiProfileEmulator>& type)
{
    type.Field("m_profileIDOverride", &MultiProfileEmulator::m_profileIDOverride)
        .Field("m_profileTokenOverride", &MultiProfileEmulator::m_profileTokenOverride)
        .Field("m_corvaneMenu", &MultiProfileEmulator::m_corvaneMenu)
        .Field("m_corvaneButton", &MultiProfileEmulator::m_corvaneButton)
        .Method("OnFakeButtonCliked", &MultiProfileEmulator::OnFakeButtonCliked);
}

engine::Routine MultiProfileEmulator::Initialise()
{
    if (m_corvaneMenu)
        m_corvaneMenu->GetObject()->SetActive(false);
    co_await engine::NextFrame();
    CreateProfile();
}

void MultiProfileEmulator::CreateProfile()
{
    m_currentUserProfile = std::make_shared<UserProfile>();
    m_currentUserProfile->GamerProfileId = m_profileIDOverride;
    m_currentUserProfile->ProfileFilePath = m_profileIDOverride;
    m_currentUserProfile->AccessToken = m_profileTokenOverride;
    m_currentUserProfile->Language = Localisation::UnsupportedLanguage; // the device's stays
}

void MultiProfileEmulator::ShowProfileMenu(bool visible)
{
    if (m_corvaneButton)
        m_corvaneButton->GetObject()->SetActive(visible);
}

void MultiProfileEmulator::OnFakeButtonCliked()
{
    GameContext::Instance()->StartRoutine(ChangeProfile());
}

engine::Routine MultiProfileEmulator::ChangeProfile()
{
    m_corvaneMenu->GetObject()->SetActive(true);
    co_await engine::Until([menu = m_corvaneMenu] { return !menu || menu->IsComplete(); });
    m_profileIDOverride = m_corvaneMenu->UserID();
    m_profileTokenOverride = m_corvaneMenu->Token();
    m_corvaneMenu->GetObject()->SetActive(false);

    const UserProfilePtr previous = m_currentUserProfile;
    CreateProfile();
    m_onUserProfileChanged.Raise(previous, m_currentUserProfile);
}

engine::Routine MultiProfileEmulator::SignInToOrbalt()
{
    STAND_IN // waits for the backend's user service
        co_return;
}
