#pragma once

#include "engine/objects/Component.h"
#include "utils/WaitForRegisteredSystems.h"

/// Opens and closes a run. The player gets controls and weapon once the level is there, and leaves when the run is
/// decided.
///
/// No level has cutscenes yet, so nothing plays before or after.
class CutsceneManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(CutsceneManager, engine::Component)

public:
    bool IsPlayingCutscene() const { return m_isPlaying; }

    /// Holds back the end of a decided run.
    WaitForRegisteredSystems WaitForOutroGoAhead;
    bool m_isPlaying = false;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void OnWorldManagerLoaded();
    void GiveControls() const;
    void OnRunOver();
    engine::Routine StartOutro();
};
