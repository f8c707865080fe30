/*
 * Works out which sound prefabs a run needs and hands them to the AudioManager, then takes them
 * out again. Prefabs found by path are added through AddSFX, which notes the resulting objects in
 * m_sfx. Events named by levels, tiles and props go through the event mapping instead, and those
 * for ambience and footsteps are registered with the AudioManager without being noted here. The
 * world's prop spawner and level header, the event mapping and the surface map must be in place
 * before a level's sounds are added, because the choice is read from them at that moment.
 */
#include "presentation/sound/InGameAudioContent.h"

#include "companions/CompanionQueries.h"
#include "content/AssetNames.h"
#include "content/CharacterDataManager.h"
#include "content/cutscenes/CutsceneDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/sound/Sound.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/props/FootstepSurface.h"
#include "game/world/PropSpawner.h"
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/places/AtmosSoundTrigger.h"
#include "presentation/places/AudioSustainTrigger.h"
#include "presentation/places/EnvironmentAtmosOverride.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "presentation/sound/FootstepVolumeOverrides.h"
#include "presentation/sound/SoundEventPrefabMapping.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/crates/WeaponCrate.h"
#include "zombies/boss/Boss.h"

#include <algorithm>
#include <set>
#include <utility>

using engine::SceneObject;

namespace
{

constexpr std::string_view CommonEffects = "GameSFXCommonExternal";
constexpr std::string_view PlayerFormat = "Player/{0}AudioSetExternal";
constexpr std::string_view WeaponFormat = "Weapons/{0}External";
constexpr std::string_view AmmoFormat = "Ammo/{0}External";
constexpr std::string_view ZombieFormat = "Zombie/{0}AudioSetExternal";
constexpr std::string_view SoldiersInGeneral = "Companions/CompanionSoldierGeneralExternal";
constexpr std::string_view GeneralDialogue = "InGameDiaogue/GeneralDialogueSetExternal";
constexpr std::string_view LevelDialogueFormat = "InGameDiaogue/{0}DialogueExternal";
constexpr std::string_view IntroCutscene = "Cutscene/IntroCutsceneExternal";
// The number is padded to two digits, so ending 3 gives "GameEndCutscene03External".
constexpr std::string_view GameEndCutsceneFormat = "Cutscene/GameEndCutscene/GameEndCutscene{0,2:00}External";
constexpr std::string_view DogCutscene = "Cutscene/DogCutsceneExternal";
// The first part is the two characters of the chapter, the second the cutscene's name without its
// "Cutscene_" beginning.
constexpr std::string_view CutsceneFormat = "Cutscene/Chapter{0}/{1}External";

constexpr std::string_view EverywhereSurface = "FSCement"; // what is not known sounds like it
constexpr std::string_view FootstepGroup = "Audio/SoundFX/Footstep";
constexpr float GameEndMixTime = 1.5f; // seconds

std::string MusicPath(std::string_view name)
{
    return StringUtils::Format("level_audio:Prefabs/Audio/Music/{0}", name);
}

// "Cutscene/DogCutsceneExternal" becomes
// "level_audio:Prefabs/Audio/SFX/Cutscene/DogCutsceneExternal", so callers pass only the part
// below the SFX folder.
std::string EffectsPath(std::string_view name)
{
    return StringUtils::Format("level_audio:Prefabs/Audio/SFX/{0}", name);
}

// Only logs. The caller still gets a null prefab and goes on without that sound.
void ReportMissing(std::string_view event)
{
    engine::Log::Error(StringUtils::Format("InGameAudio: Missing SFX Prefab: {0}", event));
}

/// The skin's, else the weapon's own, else the player's choice.
AmmoType AmmoOf(const WeaponBehaviour& weapon)
{
    // STANDARD counts as "nothing chosen" at each stage. A skin with STANDARD on a weapon whose
    // permanent ammunition is INCENDIARY gives INCENDIARY, whatever the player selected.
    if (const AmmoType ammo = weapon.Definition().GetSkinAmmoBoost(); ammo != AmmoType::STANDARD)
        return ammo;
    if (weapon.PermanentSpecialAmmo() != AmmoType::STANDARD)
        return weapon.PermanentSpecialAmmo();
    return Ammo::SelectedAmmo(weapon.Definition().m_weaponIndex);
}

// Both explosive kinds share one set of sounds. An empty result means that the ammunition has none
// of its own, and AddAmmoSFX then loads nothing.
std::string_view SoundOf(AmmoType ammo)
{
    switch (ammo)
    {
    case AmmoType::EXPLOSIVE:
    case AmmoType::EXPLOSIVE_SHOTGUN:
        return "ExplosiveAmmo";
    case AmmoType::INCENDIARY:
        return "IncendiaryAmmo";
    default:
        return {};
    }
}

/// All templates that the level's ground and what stands on it are made of.
std::vector<SceneObject*> PrefabsOf(const LevelDefinition& level)
{
    // A copy, so adding the grounds below leaves the spawner's own list as it is.
    std::vector<SceneObject*> prefabs = GameContext::Instance()->WorldManager->m_propSpawner->PrefabList();
    // Many tiles can share one ground prefab, and the set keeps each once. It is ordered by
    // address, so callers must not rely on the order of the grounds.
    std::set<SceneObject*> grounds;
    // Tiles without a definition or without ground are passed over.
    for (const PendingTile& tile : level.m_pendingTiles)
        if (tile.m_tileDefinition && tile.m_tileDefinition->HasGround())
            grounds.insert(tile.m_tileDefinition->m_groundTileDefinition->m_groundPrefab.get());
    prefabs.insert(prefabs.end(), grounds.begin(), grounds.end());
    return prefabs;
}

// Searches the children of each prefab too, including inactive ones, so that a part switched on
// later in the run has its sound loaded as well. The list must hold no null, and several finds in
// one prefab are all returned.
template <typename T>
std::vector<T*> FindIn(const std::vector<SceneObject*>& prefabs)
{
    std::vector<T*> found;
    for (const SceneObject* const prefab : prefabs)
        for (T* const component : prefab->GetComponentsInChildren<T>(engine::Inactive::Include))
            found.push_back(component);
    return found;
}

/// "Cutscene_CH05_Attack" has its sounds in the folder of its chapter; empty for a name of another form.
std::string CutscenePath(std::string_view cutscene)
{
    // In "Cutscene_CH05_Attack", position 9 begins "CH05_Attack" and position 11 begins "05". The
    // path below the SFX folder becomes "Cutscene/Chapter05/CH05_AttackExternal".
    constexpr size_t FileName = 9;
    constexpr size_t Chapter = 11;
    constexpr size_t ChapterLength = 2;
    // A name needs at least 13 characters to hold both digits of the chapter. Without the test,
    // substr would throw on a name shorter than its start position.
    if (cutscene.size() < Chapter + ChapterLength)
        return {};
    return EffectsPath(
        StringUtils::Format(CutsceneFormat, cutscene.substr(Chapter, ChapterLength), cutscene.substr(FileName)));
}

} // namespace

// Only the mapping and the mix are described. The lists of loaded sounds are left out, being
// filled while the game runs.
void InGameAudioContent::Describe(engine::TypeBuilder<InGameAudioContent>& type)
{
    type.Field("m_soundEventPrefabMapping", &InGameAudioContent::m_soundEventPrefabMapping)
        .Field("m_cutsceneGameEndSFXSnapShot", &InGameAudioContent::m_cutsceneGameEndSFXSnapShot);
}

// Coming and going

SceneObject* InGameAudioContent::AddSFX(SceneObject* prefab)
{
    // Null is accepted so that callers can pass on the result of a failed lookup without testing
    // it first.
    if (!prefab)
        return nullptr;
    SceneObject* const sounds = GameContext::Instance()->AudioManager->AddSFX(*prefab);
    // What is noted is the object the AudioManager returned, not the prefab, because that object
    // is what RemoveAudio takes later.
    m_sfx.emplace_back(sounds);
    return sounds;
}

// Null for a missing prefab, with nothing logged here, whereas LoadMapped reports a mapped prefab
// that does not load.
SceneObject* InGameAudioContent::AddSFXIfThere(const std::string& path)
{
    return AddSFX(engine::Assets::Find<SceneObject>(EffectsPath(path)));
}

void InGameAudioContent::RemoveSFX(SceneObject* sounds)
{
    GameContext::Instance()->AudioManager->RemoveAudio(sounds);
    // Forgotten here as well, so that the sweep at the end of the run does not remove it a second
    // time.
    std::erase(m_sfx, sounds);
}

void InGameAudioContent::RemoveSFX()
{
    AudioManager& audio = *GameContext::Instance()->AudioManager;
    audio.RemoveGameSFXComponents();
    // The list is emptied before the first removal, and references whose object has already gone
    // are skipped.
    for (const auto& sounds : std::exchange(m_sfx, {}))
        if (sounds)
            audio.RemoveAudio(sounds.get());
    // The mapped prefabs are unloaded last, after the sounds added from them have been removed.
    // Only those that were loaded are touched.
    if (m_soundEventPrefabMapping)
        for (auto& [event, prefab] : m_soundEventPrefabMapping->GetDictionary())
            if (prefab.IsLoaded())
                prefab.Unload();
}

// May be called when no music was added, and a second call does nothing because the reference is
// cleared.
void InGameAudioContent::RemoveMusic()
{
    if (m_music)
        GameContext::Instance()->AudioManager->RemoveAudio(m_music.get());
    m_music = nullptr;
}

// Looks for a part of the name, so "ExplosiveAmmo" finds an object whose name contains
// "ExplosiveAmmoExternal". Upper and lower case must match.
bool InGameAudioContent::HasSFX(std::string_view partOfName) const
{
    return std::ranges::any_of(m_sfx, [partOfName](const engine::Ref<SceneObject>& sounds) {
        return sounds && sounds->Name().find(partOfName) != std::string::npos;
    });
}

SceneObject* InGameAudioContent::LoadMapped(std::string_view event)
{
    // The mapping must be set by now, as it is used here without a test.
    auto& mapping = m_soundEventPrefabMapping->GetDictionary();
    const auto found = mapping.find(event);
    // An event that the mapping does not know is passed over quietly. Only one that is known but
    // does not load is logged, further down.
    if (found == mapping.end())
        return nullptr;
    SceneObject* const prefab = found->second.Load(true);
    if (!prefab)
        ReportMissing(event);
    return prefab;
}

// Of every run

void InGameAudioContent::AddSFX()
{
    AddSFXIfThere(std::string(CommonEffects));
    // The character's audio ID is read at this moment, so a character chosen later needs the
    // sounds to be added again.
    AddSFXIfThere(StringUtils::Format(PlayerFormat, GameContext::Instance()->CharacterDataManager->CharacterAudioID()));
}

// Of a level

void InGameAudioContent::AddLevelSFX(const LevelDefinition& level, std::string_view atmosEvent, bool startsWithIntro)
{
    // Needs a level header, which is dereferenced at once. AddMusic and OverrideFootstepVolume can
    // do without one.
    const LevelDefinitionHeader& header = *GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    AddSFXIfThere(StringUtils::Format(LevelDialogueFormat, level.Name()));
    // The text of the enum value is part of the file name, so renaming a zombie type also changes
    // which prefab is looked for.
    AddSFXIfThere(StringUtils::Format(ZombieFormat, base::EnumToText(header.m_proxyZombiesType)));
    // Without a companion definition this is skipped. The prefab depends on the zombie type too,
    // so one companion can have different sounds for different enemies.
    if (const auto* companion = Utils::GetCompanionDefinition(Utils::GetCurrentLevelCompanion()))
        AddSFX(companion->GetAudioPrefab(header.m_proxyZombiesType));
    AddAmbientSFX(level, atmosEvent, startsWithIntro);
    AddFootstepSFX(level);
    OverrideFootstepVolume();
    AddCrateWeaponSFX();
    // These come through the mapping but are added with AddSFX, so unlike ambient sounds they are
    // noted in m_sfx. An unknown event yields null and is skipped.
    for (const std::string& event : level.m_requiredWeaponSFX)
        AddSFX(LoadMapped(event));
    AddSquadSFX();
    for (const std::string& path : level.m_additionalAudioPrefabs)
        AddSFX(engine::Assets::Find<SceneObject>(
            StringUtils::Format(Constants::ResourcePrefabFilePath, Constants::LevelAudioAssetBundle, path)));
    // Added for every level, whatever its definition asks for.
    AddAmbientSFX(Audio::FlareAtmos);
}

void InGameAudioContent::AddMusic()
{
    const auto header = GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    // The boss must already exist when this is called, otherwise the ordinary music is taken.
    std::string_view name = Boss::Instance() ? "BossMusicExternal" : "GameMusicExternal";
    // Comes after the test for a boss and so wins over it: a flashlight level with a boss gets the
    // flashlight music.
    if (header && header->m_isFlashlight)
        name = "FlashLightMusicExternal";
    // When the prefab is missing, m_music stays as it was and there is no error.
    if (const SceneObject* const prefab = engine::Assets::Find<SceneObject>(MusicPath(name)))
        m_music = GameContext::Instance()->AudioManager->AddMusic(*prefab);
}

void InGameAudioContent::AddAmbientSFX(const LevelDefinition& level, std::string_view atmosEvent, bool startsWithIntro)
{
    // With an intro the level's own atmosphere is not added here, but all the other ambient sounds
    // below are.
    if (!startsWithIntro)
        AddAmbientSFX(atmosEvent);
    for (const std::string& event : level.m_requiredAmbientSFX)
        AddAmbientSFX(event);
    // Triggers and overrides inside the prefabs name their own events, which are loaded now so
    // that they are ready when the player gets there. Several places may name the same event, and
    // the overload for a single event sorts out the repeats.
    const std::vector<SceneObject*> prefabs = PrefabsOf(level);
    for (const AtmosSoundTrigger* const place : FindIn<AtmosSoundTrigger>(prefabs))
        AddAmbientSFX(AtmosSoundManager::GetSoundEvent(place->Sound()));
    for (const AudioSustainTrigger* const place : FindIn<AudioSustainTrigger>(prefabs))
        AddAmbientSFX(place->EventName());
    for (const EnvironmentAtmosOverride* const place : FindIn<EnvironmentAtmosOverride>(prefabs))
        AddAmbientSFX(place->AudioOverride());
}

void InGameAudioContent::AddAmbientSFX(std::string_view event)
{
    AudioManager& audio = *GameContext::Instance()->AudioManager;
    // An event without a prefab, or whose prefab the AudioManager already holds, adds nothing, so
    // callers need not avoid repeats.
    if (const SceneObject* const prefab = LoadMapped(event); prefab && !audio.HasAmbientSFX(*prefab))
        audio.AddAmbientSFX(*prefab);
}

void InGameAudioContent::AddFootstepSFX(const LevelDefinition& level)
{
    // A copy, since the surfaces found on the tiles and props are appended to it.
    std::vector<std::string> surfaces = level.m_requiredFootstepSFX;
    for (const FootstepSurface* const ground : FindIn<FootstepSurface>(PrefabsOf(level)))
        surfaces.push_back(ground->SurfaceID());
    // Added for every level, even when no tile or prop names it.
    surfaces.emplace_back(EverywhereSurface);
    // Holds events and not surfaces, so two surfaces that share an event load it once.
    std::set<std::string> added;
    for (const std::string& surface : surfaces)
    {
        const auto step = m_footstepSurfaceToEventMap.find(surface);
        // The order matters: a surface missing from the map must be ruled out before its event is
        // read for the insertion.
        if (step == m_footstepSurfaceToEventMap.end() || !added.insert(step->second).second)
            continue;
        AudioManager& audio = *GameContext::Instance()->AudioManager;
        // Each surface brings two sounds, the step and the landing, whose name is the step's with
        // "Land" behind it. OnFootstep builds the landing's name in the same way, so the two must
        // change together.
        for (const std::string& event : {step->second, step->second + "Land"})
            if (const SceneObject* const prefab = LoadMapped(event); prefab && !audio.HasAmbientSFX(*prefab))
                audio.AddFootstepSFX(*prefab);
    }
}

void InGameAudioContent::OverrideFootstepVolume()
{
    auto overrides =
        BundledObject::CreateFromPath<BundledObjectOf<FootstepVolumeOverrides>>("level_audio:FootstepVolumeOverrides");
    const auto header = GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    const FootstepVolumeOverrides* const levels = overrides.Load(true);
    // Null when the overrides did not load, when there is no level header or when none applies to
    // this level. In each case the group's own volume is cleared below.
    const auto* const found = levels && header ? levels->GetRelevantOverride(*header) : nullptr;
    const auto group = engine::Sound::Mixer().FindGroup(FootstepGroup);
    if (group) // the level before may have had one
        engine::Sound::Mixer().SetOwnVolume(*group, found ? std::optional(found->m_volumeOverride) : std::nullopt);
    // Must stay last, because "found" points to data from the loaded overrides.
    overrides.Unload();
}

void InGameAudioContent::AddCrateWeaponSFX()
{
    // Crates often offer the same weapons, and the set makes each path load once.
    std::set<std::string> weapons;
    // Goes through what crates may offer and not what they will give, so the sounds are there
    // whichever choice is made.
    for (const WeaponCrate* const crate :
         FindIn<WeaponCrate>(GameContext::Instance()->WorldManager->m_propSpawner->PrefabList()))
        for (const WeaponCrate::WeaponChoice& choice : crate->WeaponChoices())
            if (weapons.insert(choice.m_weaponResourcePath).second)
                AddSFXIfThere(StringUtils::Format(WeaponFormat, choice.m_weaponResourcePath));
}

void InGameAudioContent::AddSquadSFX()
{
    const LevelDefinitionHeader& header = *GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    const std::vector<CompanionDefinition*> members = header.m_levelSquadData.CompanionDefinitions();
    // Without a squad, the soldiers' common sounds and the general dialogue are left out too.
    if (members.empty())
        return;
    AddSFXIfThere(std::string(SoldiersInGeneral));
    for (const CompanionDefinition* const member : members)
        AddSFX(member->GetAudioPrefab(header.m_proxyZombiesType));
    AddSFXIfThere(std::string(GeneralDialogue));
}

// Of a weapon

void InGameAudioContent::AddWeaponSFX(const WeaponBehaviour& weapon)
{
    const WeaponDefinition& definition = weapon.Definition();
    // A weapon of no class gets no sounds, not even those of its ammunition.
    if (definition.m_class == WeaponClass::NONE)
        return;
    // An override is a complete path and is used as it stands, while a definition's name is put
    // into the weapon format below the SFX folder.
    const std::string path = weapon.AudioPrefabOverride.empty()
                                 ? EffectsPath(StringUtils::Format(WeaponFormat, definition.Name()))
                                 : weapon.AudioPrefabOverride;
    SceneObject* const prefab = engine::Assets::Find<SceneObject>(path);
    // Returns before the ammunition is looked at, so a weapon without a prefab adds nothing at
    // all.
    if (!prefab)
    {
        engine::Log::Error("InGameAudio: no audio prefab for " + definition.Name());
        return;
    }
    if (!HasSFX(prefab->Name()))
        AddSFX(prefab);
    // Done even when the weapon's sounds were there already, so the same weapon with other
    // ammunition still gets the sounds of that ammunition.
    AddAmmoSFX(weapon);
}

void InGameAudioContent::AddAmmoSFX(const WeaponBehaviour& weapon)
{
    const std::string_view name = SoundOf(AmmoOf(weapon));
    // Weapons with the same kind of ammunition share one set, which the first of them brings in.
    if (!name.empty() && !HasSFX(name))
        AddSFXIfThere(StringUtils::Format(AmmoFormat, name));
}

// Of scenes

void InGameAudioContent::AddIntroCutsceneSFX()
{
    AddSFXIfThere(std::string(IntroCutscene));
}

void InGameAudioContent::AddGameEndCutsceneSFX(int ending)
{
    AddSFXIfThere(StringUtils::Format(GameEndCutsceneFormat, ending));
    // Happens whether or not the prefab was found, so the mix changes even for an ending without
    // sounds.
    m_cutsceneGameEndSFXSnapShot.MoveTo(GameEndMixTime);
}

void InGameAudioContent::AddDogCutSceneSFX()
{
    AddSFXIfThere(std::string(DogCutscene));
}

// The result can be given to RemoveSFX to take away this scene's sounds alone, before the end of
// the run.
SceneObject* InGameAudioContent::AddCutsceneAudio(const CutsceneDefinition& cutscene)
{
    const std::string& name = cutscene.m_audioPrefab;
    // A name given by the cutscene is looked up directly in the "Cutscene" folder, without a
    // chapter folder or an "External" ending being added.
    return AddSFX(engine::Assets::Find<SceneObject>(name.empty() ? CutscenePath(cutscene.Name())
                                                                 : EffectsPath("Cutscene/" + name)));
}
