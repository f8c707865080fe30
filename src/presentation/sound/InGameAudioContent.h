#pragma once

#include "content/levels/LevelDefinition.h"
#include "engine/objects/Component.h"
#include "engine/sound/SoundSnapshot.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class CutsceneDefinition;
class SoundEventPrefabMapping;
class WeaponBehaviour;

/// Brings in the sounds that a run needs, by level, player, company and weapons, and takes them away after it.
class InGameAudioContent : public engine::Component
{
    ENGINE_TYPE(InGameAudioContent, engine::Component)

public:
    using SceneObject = engine::SceneObject;

    /// Its sounds, and those of the ammunition in it. For one that is there already it does nothing.
    void AddWeaponSFX(const WeaponBehaviour& weapon);
    void AddIntroCutsceneSFX();
    /// Also turns down all else.
    void AddGameEndCutsceneSFX(int ending);
    void AddDogCutSceneSFX();
    /// By the cutscene's name, unless it names its sounds itself. None when it has none.
    SceneObject* AddCutsceneAudio(const CutsceneDefinition& cutscene);
    void RemoveSFX(SceneObject* sounds);

protected:
    /// Those of every run.
    void AddSFX();
    void AddLevelSFX(const LevelDefinition& level, std::string_view atmosEvent, bool startsWithIntro);
    /// Unless they are there.
    void AddAmbientSFX(std::string_view event);
    void AddMusic();
    void RemoveSFX();
    void RemoveMusic();

    std::map<std::string, std::string, std::less<>> m_footstepSurfaceToEventMap;
    engine::SoundSnapshot m_cutsceneGameEndSFXSnapShot{"Effects", "GameEndCutscene"};

private:
    SceneObject* AddSFX(SceneObject* prefab);
    /// From "Prefabs/Audio/SFX/"; nothing when it is missing.
    SceneObject* AddSFXIfThere(const std::string& path);
    void AddAmmoSFX(const WeaponBehaviour& weapon);
    void AddSquadSFX();
    void AddCrateWeaponSFX();
    void AddAmbientSFX(const LevelDefinition& level, std::string_view atmosEvent, bool startsWithIntro);
    void AddFootstepSFX(const LevelDefinition& level);
    void OverrideFootstepVolume();
    /// None for an event that the mapping does not know.
    SceneObject* LoadMapped(std::string_view event);
    bool HasSFX(std::string_view partOfName) const;

    engine::Ref<SoundEventPrefabMapping> m_soundEventPrefabMapping;
    engine::Ref<SceneObject> m_music;
    std::vector<engine::Ref<SceneObject>> m_sfx;
};
