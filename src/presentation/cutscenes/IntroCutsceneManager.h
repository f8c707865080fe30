#pragma once

#include "content/levels/LevelDefinition.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "presentation/cutscenes/CutsceneScreen.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class CharacterCapsule;
} // namespace engine
class CameraMirror;
class CappedCommandBufferList;

/// How it all begins, before the first run of the story: the title, the ride in the lorry, and what became of the
/// lorry. Then the run starts from where it stands.
class IntroCutsceneManager : public engine::Component
{
    ENGINE_TYPE(IntroCutsceneManager, engine::Component)

public:
    engine::Event<> OnCutsceneShot01Started;
    engine::Event<> OnCutsceneShot02Started;
    engine::Event<> OnCutsceneEnded;

    void SkipButtonOnClick();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using SceneObject = engine::SceneObject;

    /// A line of the script: silence before it, the key, how long it shows. Seconds.
    struct Line
    {
        float wait;
        std::string_view key;
        float hold;
    };
    static const std::vector<Line> RideLines;
    static const std::vector<Line> DitchLines;

    engine::Routine Play();
    engine::Routine SetUp();
    void ListenToSkipButton(bool listen);
    void OnPrewarmSubmitMeshes(engine::Camera& camera, CappedCommandBufferList& buffers,
                               const engine::Vector3& position, SceneObject& root);

    // The shots
    engine::Routine PlayTitle();
    engine::Routine PlayRide();
    engine::Routine PlayDitch();
    engine::Routine ShowLines(std::span<const Line> lines);
    void SetView(const ResourcesObject& light, float fieldOfView);
    void SetClipPlanes(float nearPlane, float farPlane) const;
    void RestoreClipPlanes() const;
    void EquipTruck(std::string_view weapon) const;

    // The road of the ride
    float RoadX() const;
    void CreateRoad();
    void DestroyRoad();
    engine::Routine LayRoad();
    engine::Routine Drive();

    // The end of the last shot
    engine::Routine RecedeBars();
    engine::Routine ReleaseZombies();
    engine::Routine WidenView();
    void PlacePlayerAtStart() const;
    void StartRun();

    // The title
    engine::Ref<SceneObject> m_cutscene00Prefab;
    float m_cutscene00StartZ = -7000.0f;
    float m_cutscene00Length = 10.0f; // seconds, as all lengths here
    ResourcesObject m_cutscene00LightingDef;
    float m_cutscene00cameraFOV = 34.0f; // degrees
    float m_cutscene00FadeOutLength = 0.3f;
    float m_cutscene00NearClippingPlaneOverride = -1.0f; // negative: as it is
    float m_cutscene00FarClippingPlaneOverride = -1.0f;

    // The ride
    float m_cutscene01Length = 24.66f;
    float m_cutscene01FadeInLength = 0.3f;
    engine::Ref<SceneObject> m_groundTilePrefab;
    int m_numGroundTilesNeeded = 3;
    float m_tileLength = 200.0f; // metres
    engine::Ref<SceneObject> m_finalGroundTilePrefab;
    float m_finalTileLength = 200.0f;
    int m_finalGroundTileNum = 6; // its place among all
    float m_truckSpeedKPH = 250.0f;
    float m_cutscene01StartZ = -5000.0f;
    ResourcesObject m_cutscene01LightingDef;
    float m_cutscene01cameraFOV = 34.0f;
    float m_cutscene01NearClippingPlaneOverride = -1.0f;
    float m_cutscene01FarClippingPlaneOverride = -1.0f;

    // The ditch
    float m_cutscene02Length = 31.0f;
    float m_cutscene02FadeInLength = 2.0f;
    float m_timeToZombieSpawnEnable = 15.0f;
    float m_blackBarsRecedeLength = 2.0f;
    ResourcesObject m_cutscene02LightingDef;
    float m_cutscene02cameraFOV = 34.0f;
    float m_cameraFOVLerpOutLength = 1.0f;

    // What was before
    std::string m_previousCameraLocatorTag;
    float m_prevCameraFOV = 25.0f;
    float m_prevCameraNearClippingPlane = -1.0f;
    float m_prevCameraFarClippingPlane = -1.0f;

    engine::Ref<CameraMirror> m_cameraMirror;
    engine::Ref<engine::CharacterCapsule> m_characterController;
    engine::Ref<const LevelDefinition> m_levelDefinition;
    engine::Ref<SceneObject> m_titleSet;
    engine::Ref<SceneObject> m_truckInterior;
    engine::Ref<SceneObject> m_truckExterior;
    std::vector<engine::Ref<SceneObject>> m_groundTiles;
    engine::Ref<SceneObject> m_finalGroundTile;
    float m_currentTileEndZ = 0.0f; // where the road ends
    std::vector<LevelLightingResource> m_lights;
    engine::RoutineHandle m_groundTileCoroutine;
    engine::RoutineHandle m_movePlayerCoroutine;
    bool m_introActive = false;
    CutsceneScreen::SkipByKeys m_skipByKeys;
};
