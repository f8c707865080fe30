/*
 * Holds a developer's player id and, when the flag is set, resets the journal, the player profile
 * and the tutorial before it reloads the scene.
 */
#include "platform/profiles/CorvanesManager.h"

#include "core/storage/KeyValueStorage.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/GameReloadHelper.h"
#include "profile/PlayerProfile.h"
#include "tutorial/NUFManager.h"

#include <utility>

void CorvanesManager::Describe(engine::TypeBuilder<CorvanesManager>& type)
{
    type.Field("m_profileIDOverride", &CorvanesManager::m_profileIDOverride)
        .Field("m_forceRest", &CorvanesManager::m_forceRest);
}

void CorvanesManager::OnCreate()
{
    m_instance = this;
    engine::SurviveSceneLoads(GetObject());
}

void CorvanesManager::SetID(std::string id)
{
    m_profileIDOverride = std::move(id);
    // Releases Load, even when the id is empty. Nothing in this class clears it again, so a later
    // Load ends at once.
    m_done = true;
}

engine::Routine CorvanesManager::Load()
{
    co_await engine::Until([this] { return m_done; });
}

void CorvanesManager::OnUpdate()
{
    // The exchange clears the flag before the reset, so one setting causes one reset and not one
    // per frame.
    if (std::exchange(m_forceRest, false))
        Reset();
}

void CorvanesManager::Reset()
{
    const auto game = GameContext::Instance();
    Brenzo::Core::Storage::KeyValueStorage::Instance().CreateAndInitialiseJournal();
    game->PlayerProfile->ResetDefaults();
    game->NUFManager->Restart();
    StartRoutine(GameReloadHelper::ReloadScene());
}
