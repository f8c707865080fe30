#include "platform/MultiProfileManager.h"

#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "platform/GameReloadHelper.h"
#include "platform/profiles/MultiProfileCorvane.h"
#include "platform/profiles/MultiProfileEmulator.h"

using Brenzo::Core::Storage::KeyValueStorage;

void MultiProfileManager::Describe(engine::TypeBuilder<MultiProfileManager>& type)
{
    type.Field("m_corvaneObject", &MultiProfileManager::m_corvaneObject)
        .Field("m_fakeCorvanecObject", &MultiProfileManager::m_fakeCorvanecObject);
}

void MultiProfileManager::OnCreate()
{
    s_instance = this;
    engine::SurviveSceneLoads(GetObject());
    KeyValueStorage::SetProfileFilePath([] {
        const UserProfilePtr profile = CurrentUserProfile();
        return profile ? profile->ProfileFilePath : std::string();
    });
    if (m_corvaneObject)
        m_multiProfilePlatform = m_corvaneObject.get();
    else
        m_multiProfilePlatform = m_fakeCorvanecObject.get();
    if (!m_multiProfilePlatform)
        return;
    m_multiProfilePlatform->Activate();
    m_multiProfilePlatform->OnUserProfileChanged().Add(this, &MultiProfileManager::OnUserProfileChanged);
}

void MultiProfileManager::Initialise()
{
    if (Initialised())
        return;
    if (MultiProfileManager* manager = Instance())
        manager->StartRoutine(manager->InitialisePlatform());
}

engine::Routine MultiProfileManager::InitialisePlatform()
{
    if (m_multiProfilePlatform)
        co_await m_multiProfilePlatform->Initialise();
    m_initialised = true;
}

UserProfilePtr MultiProfileManager::CurrentUserProfile()
{
    return Platform() ? Platform()->GetProfile() : nullptr;
}

void MultiProfileManager::SetLanguage(std::string_view language)
{
    if (const UserProfilePtr profile = CurrentUserProfile())
        profile->Language = language;
    if (Platform())
        Platform()->SetLanguage(language);
}

void MultiProfileManager::ShowProfileMenu(bool visible)
{
    if (Platform())
        Platform()->ShowProfileMenu(visible);
}

void MultiProfileManager::SetInputBlockerActive(bool active)
{
    if (Platform())
        Platform()->SetInputBlockingCanvasActive(active);
    CorvaneOverlayOpen = active;
    engine::Log::Plain(std::string("[CV] CorvaneOverlayOpen = ") + (active ? "True" : "False"));
}

engine::Routine MultiProfileManager::SignInToOrbalt()
{
    if (Platform())
        co_await Platform()->SignInToOrbalt();
}

bool MultiProfileManager::IsSigningIn()
{
    return Platform() && Platform()->IsSigningIn();
}

void MultiProfileManager::StopSigningIn()
{
    if (Platform())
        Platform()->StopSigningIn();
}

void MultiProfileManager::OnUserProfileChanged(const UserProfilePtr& previous, const UserProfilePtr& current)
{
    engine::Log::Plain("MultiProfileManager: OnUserProfileChanged");
    if (previous && (!current || previous->GamerProfileId != current->GamerProfileId))
        StartRoutine(GameReloadHelper::TriggerReset());
}
