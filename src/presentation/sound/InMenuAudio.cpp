/*
 * Plays the hub's music or that of the other menus, and keeps the menu sounds loaded only around
 * the menu phase. Phase events of the UI manager load and unload the sounds, while its screen,
 * popup and focus events choose the music by name. PlayMusic needs the listener that entering the
 * phase sets and unloading clears, so the same events outside the menus start nothing.
 */
#include "presentation/sound/InMenuAudio.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/objects/Objects.h"
#include "engine/sound/SoundListener.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <utility>

namespace
{

constexpr const char* MusicPrefabPath = "audio:Prefabs/Audio/Music/MenuMusicExternal";
constexpr const char* SFXPrefabPath = "audio:Prefabs/Audio/SFX/MenuSFXExternal";

const engine::SceneObject* LoadMenuSounds(const char* path)
{
    return AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(path);
}

std::string EventOf(InMenuAudio::Music music)
{
    // The event is the prefix followed by the enum value's name, so renaming a value changes which
    // event is asked for.
    return std::string(Audio::MusicInMenuPrefix) + base::EnumToText(music);
}

} // namespace

void InMenuAudio::OnStart()
{
    engine::SurviveSceneLoads(GetObject());
    UIManager& ui = *GameContext::Instance()->UIManager;
    ui.OnPhaseChangeBegin.Add(this, &InMenuAudio::OnPhaseChangeBegin);
    ui.OnPhaseChangeEnd.Add(this, &InMenuAudio::OnPhaseChangeEnd);
    ui.OnScreenEnterEvent.Add(this, &InMenuAudio::TriggerMusicBasedOnScene);
    ui.OnPopupEnterEvent.Add(this, &InMenuAudio::TriggerMusicBasedOnScene);
    ui.OnFocusRegainedEvent.Add(this, &InMenuAudio::TriggerMusicBasedOnScene);
}

void InMenuAudio::OnPhaseChangeBegin(std::string_view, bool, std::string_view)
{
    UnloadMenuAudio();
}

void InMenuAudio::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view scene)
{
    if (phase == Constants::MenuPhaseName && scene != "ReloadScreen")
        OnEnterMenuPhase(booting, scene);
}

void InMenuAudio::OnEnterMenuPhase(bool booting, std::string_view scene)
{
    const engine::SoundListener* const listener = engine::SoundListener::Active();
    if (!listener)
        return;
    // The members are overwritten below, after which sounds still held in them could not be
    // removed any more.
    UnloadMenuAudio();
    s_audioListener = listener->GetObject();
    AudioManager& audio = *GameContext::Instance()->AudioManager; // another one each time the menus are entered
    if (const engine::SceneObject* const music = LoadMenuSounds(MusicPrefabPath))
        m_musicObject = audio.AddMusic(*music);
    if (const engine::SceneObject* const effects = LoadMenuSounds(SFXPrefabPath))
        m_sfxObject = audio.AddSFX(*effects);
    const bool isFirstStart = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::NUFStep).ToInt32() == 0;
    // When the game boots at step 0, no music starts here; a later screen, popup or focus event
    // starts it.
    if (!booting || !isFirstStart)
        TriggerMusicBasedOnScene(scene);
}

void InMenuAudio::UnloadMenuAudio()
{
    // Has to come before the listener is cleared, because the event is stopped on that listener.
    StopCurrentMusic();
    m_musicBegan.reset();
    s_audioListener = nullptr;
    const auto audio = GameContext::Instance()->AudioManager;
    // Both members are emptied before anything is removed, so a second unload in a row finds
    // nothing to do.
    for (const auto& sounds : {std::exchange(m_musicObject, nullptr), std::exchange(m_sfxObject, nullptr)})
        if (sounds && audio)
            audio->RemoveAudio(sounds.get());
}

void InMenuAudio::TriggerMusicBasedOnScene(std::string_view name)
{
    PlayMusic(name == Constants::PlayerHubScreenName ? Music::Hub : Music::Menu);
}

void InMenuAudio::PlayMusic(Music music)
{
    // Asking for the music that already plays changes nothing, so going from one ordinary menu
    // screen to another does not restart it.
    if (!s_audioListener || music == m_currentMusic)
        return;
    StopCurrentMusic();
    m_currentMusic = music;
    if (music == Music::None)
        return;
    // One takes over from the other where it would be by now: a popup does not wind the hub's back.
    if (!m_musicBegan)
        m_musicBegan = engine::Time::Real();
    // If the menu music began at 100 s and the hub takes over at 130 s, the hub's music starts 30
    // s in.
    Audio::PlaySoundEvent(EventOf(music), Listener(), static_cast<float>(engine::Time::Real() - *m_musicBegan));
}

void InMenuAudio::StopCurrentMusic()
{
    if (m_currentMusic != Music::None)
        Audio::StopSoundEvent(EventOf(m_currentMusic), Listener());
    m_currentMusic = Music::None;
}
