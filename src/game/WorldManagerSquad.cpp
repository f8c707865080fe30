// Who comes along on a run.

#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/objects/Objects.h"
#include "engine/physics/SphereCollider.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "zombies/ZombieManager.h"

#include <utility>

void WorldManager::CreateCompanion()
{
    if (const int index = Utils::GetSelectedCompanionIndex(); index >= 0)
        StartCompanion(index);
}

void WorldManager::StartCompanion(int companionIndex)
{
    if (CompanionDefinition* definition = Utils::GetCompanionDefinition(companionIndex))
        StartRoutine(BringCompanion(definition));
}

engine::Routine WorldManager::BringCompanion(engine::Ref<CompanionDefinition> definition)
{
    constexpr engine::Vector3 OutOfSight{0.0f, 0.0f, -100.0f}; // from the player
    m_companion = definition->InstantiateCompanionPrefab();
    if (!m_companion)
        co_return; // the log tells which one is missing
    const engine::Ref companion = m_companion->GetComponentInChildren<CompanionBehaviour>();
    companion->OnBeforeInit(*m_levelDefinitionHeader, *definition);
    if (definition->ModifiesSquadData())
        definition->ModifySquad(m_levelDefinitionHeader->m_levelSquadData);
    while (!m_loaded)
        co_await engine::EndOfFrame();
    while (companion->IsInCutscene())
    {
        companion->Transform().SetPosition(PlayerPosition() + OutOfSight);
        co_await engine::EndOfFrame();
    }
    companion->Init();
    if (const auto* ahead = m_companion->GetComponentInChildren<engine::SphereCollider>())
        m_zombieManager->CompanionForwardCollider = ahead->GetObject();
}

void WorldManager::PlayCompanionStartAudio(CompanionBehaviour& companion)
{
    if (!std::exchange(m_companionStartAudioPlayed, true))
        StartRoutine(PlayCompanionStartAudioAfterCutscene(&companion));
}

engine::Routine WorldManager::PlayCompanionStartAudioAfterCutscene(engine::Ref<CompanionBehaviour> companion)
{
    const engine::Ref cutscenes = GameContext::Instance()->CutsceneManager;
    if (!cutscenes)
        co_return;
    co_await engine::Until([cutscenes] { return !cutscenes || !cutscenes->IsPlayingCutscene(); });
    if (companion)
        companion->PlayStartAudio();
}

// The squad

void WorldManager::CreateSquad(std::vector<SquadEntry> entries)
{
    ModifySquadData();
    const LevelSquadData& data = m_levelDefinitionHeader->m_levelSquadData;
    m_levelSquad = std::make_shared<Squad>(data);
    if (entries.empty())
        entries = data.m_companions;
    if (entries.empty() && (!m_companion || data.m_abilities.empty()))
        OnSquadInitialized.Raise();
    else
        StartSquad(std::move(entries));
}

/// Members may bring abilities, and further members. The header is read anew for each run.
void WorldManager::ModifySquadData() const
{
    LevelSquadData& data = m_levelDefinitionHeader->m_levelSquadData;
    for (const SquadEntry& entry : std::vector(data.m_companions))
        if (entry.m_companionDefinition && entry.m_companionDefinition->ModifiesSquadData())
            entry.m_companionDefinition->ModifySquad(data);
}

void WorldManager::StartSquad(std::vector<SquadEntry> entries)
{
    m_levelCompanions.assign(entries.size(), nullptr);
    StartRoutine(StartMembers(std::move(entries)));
    m_levelSquad->Data = m_levelDefinitionHeader->m_levelSquadData; // members that roam have brought abilities
    for (const auto& ability : m_levelSquad->Data.m_abilities)
        m_levelSquad->Add(ability->Create());
}

engine::Routine WorldManager::StartMembers(std::vector<SquadEntry> entries)
{
    for (size_t slot = 0; slot < entries.size(); ++slot)
        if (entries[slot].m_companionDefinition)
            StartRoutine(StartMember(entries[slot], slot));
    do
        co_await engine::NextFrame();
    while (m_levelSquad->Companions.size() < entries.size()); // others may join during the run
    OnSquadInitialized.Raise();
}

engine::Routine WorldManager::StartMember(SquadEntry entry, size_t slot)
{
    constexpr engine::Vector3 OutOfSight{0.0f, -100.0f, 0.0f};
    SceneObject* object = entry.m_companionDefinition->InstantiateCompanionPrefab();
    if (!object)
        co_return; // the log tells which one is missing
    m_levelCompanions[slot] = object;
    const engine::Ref member = object->GetComponentInChildren<CompanionBehaviour>(engine::Inactive::Include);
    member->OnBeforeInit(*m_levelDefinitionHeader, *entry.m_companionDefinition);
    while (!m_loaded)
        co_await engine::EndOfFrame();

    const float start = engine::Time::Level();
    const auto& cutscenes = GameContext::Instance()->CutsceneManager;
    while (entry.m_spawnDelay > 0.0f && engine::Time::Level() < start + entry.m_spawnDelay &&
           cutscenes->IsPlayingCutscene())
    {
        member->Transform().SetPosition(OutOfSight);
        co_await engine::EndOfFrame();
    }
    while (entry.m_spawnDelayDistance != -1.0f && PlayerPosition().z < entry.m_spawnDelayDistance)
        co_await engine::EndOfFrame();
    member->Init();
    m_levelSquad->Join(*member);
    OnCompanionInitialized.Raise(*member);
}

void WorldManager::AddEntryToSquad(const SquadEntry& entry)
{
    if (m_levelCompanions.empty())
        return CreateSquad({entry});
    m_levelCompanions.emplace_back();
    StartRoutine(StartMember(entry, m_levelCompanions.size() - 1));
}

void WorldManager::RemoveFirstEntryFromSquad()
{
    if (m_levelCompanions.empty())
        return;
    engine::Destroy(m_levelCompanions.front().get());
    m_levelCompanions.erase(m_levelCompanions.begin());
}

void WorldManager::SetCompanionAbilitiesBlock(bool block)
{
    if (m_levelSquad)
        for (const OwnedAbility& ability : m_levelSquad->Abilities)
            ability->SetActivationBlocked(block);
}
