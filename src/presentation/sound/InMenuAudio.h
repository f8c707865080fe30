#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <optional>
#include <string_view>

/// The music of the menus: the hub has its own. With their other sounds it is only loaded while they are there.
class InMenuAudio : public engine::Component
{
    ENGINE_TYPE_PLAIN(InMenuAudio, engine::Component)

public:
    enum class Music : int32_t
    {
        None,
        Menu,
        Hub,
    };
    ENUM_NAMES_IN_CLASS(Music, None, Menu, Hub)

    static engine::SceneObject* Listener() { return s_audioListener.get(); }

    void PlayMusic(Music music);
    void StopCurrentMusic();
    void TriggerMusicBasedOnScene(std::string_view name);

protected:
    void OnStart() override;

private:
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view scene);
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view scene);
    void OnEnterMenuPhase(bool booting, std::string_view scene);
    void UnloadMenuAudio();

    static inline engine::Ref<engine::SceneObject> s_audioListener; // where the music comes from; none during runs
    engine::Ref<engine::SceneObject> m_musicObject;
    engine::Ref<engine::SceneObject> m_sfxObject;
    Music m_currentMusic = Music::None;
    std::optional<double> m_musicBegan; // in real time, since the menus were entered
};
