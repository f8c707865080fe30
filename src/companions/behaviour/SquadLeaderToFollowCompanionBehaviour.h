#pragma once

#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"

/// A leader whose followers keep beside it. It can carry things in its mouth.
class SquadLeaderToFollowCompanionBehaviour : public SquadLeaderCompanionBehaviour
{
    ENGINE_TYPE(SquadLeaderToFollowCompanionBehaviour, SquadLeaderCompanionBehaviour)

public:
    void OnBeforeInit(LevelDefinitionHeader& header, CompanionDefinition& definition) override;

    void ShowObjectsInMouth(bool show) const;

private:
    void SetFollowers();

    std::vector<engine::Ref<SceneObject>> m_objectsInMouth;
};
