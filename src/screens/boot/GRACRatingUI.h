#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

/// The notice of the game's rating that the law of Korea asks for when the game starts.
class GRACRatingUI : public engine::Component
{
    ENGINE_TYPE(GRACRatingUI, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::SceneObject> m_gracObject; // empty: its own
};
