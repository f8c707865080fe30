#pragma once

#include "engine/objects/Component.h"

class Boss;

/// The boss's entrance, its pain and its music.
class BossAudio : public engine::Component
{
    ENGINE_TYPE(BossAudio, engine::Component)

protected:
    void OnStart() override;

private:
    void OnIntroCutsceneFinished();
    void OnWritheStart();
    void OnWritheFinish();
    void OnRunCompleted();

    engine::Ref<Boss> m_boss;
};
