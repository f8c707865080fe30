/*
 * Sets up an engine without a window, a main camera and plain light, for tests that go through
 * scene objects instead of the bare renderer. A test places things with Show, changes them, and
 * calls Step to advance the engine and get the picture.
 */
#pragma once

#include "engine/picture/BuiltInShaders.h"
#include "engine/picture/Square.h"

#include "engine/Engine.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"

#include <gtest/gtest.h>

namespace engine::test
{

/// A camera at the origin that looks along +Z, 90 degrees wide, into darkness; red squares to show it.
class PictureOfScene : public testing::Test
{
protected:
    PictureOfScene()
    {
        // Look and grade are reached through static calls, so they are set here anew for each
        // test.
        Picture::Look() = PlainLook();
        Picture::Grade() = {1.0f, 0.0f, 1.0f, 0.0f, {}, {}};
        m_red.SetData(Square(0x000000ff));
        m_eye = SceneObject::Create("Eye");
        m_eye->SetTag("MainCamera");
        m_camera = m_eye->AddComponent<Camera>();
        m_camera->SetFieldOfView(90);
        m_camera->SetClear(CameraClear::Colour);
    }

    MeshRenderer& Show(const Vector3& position, float scale = 1)
    {
        SceneObject* object = SceneObject::Create("Thing");
        object->Transform().SetLocal(position, Quaternion::Identity(), Vector3::One() * scale);
        MeshRenderer* renderer = object->AddComponent<MeshRenderer>();
        renderer->SetSharedMesh(&m_red);
        return *renderer;
    }

    // Advances by 0.02 seconds; tests that wait for a fade or a clip count in these steps.
    Image Step()
    {
        m_engine.Step(0.02f);
        return Picture::Capture();
    }

    // Stands before the engine so that it is destroyed after it, as renderers in the scene still
    // point to it.
    Mesh m_red;
    Engine m_engine{{.display = EngineSettings::Display::OffScreen,
                     .width = 64,
                     .height = 64,
                     .title = {},
                     .contentFolder = "/nowhere",
                     .dataFolder = {}}};
    BuiltInShaders m_shaders;
    SceneObject* m_eye;
    Camera* m_camera;
};

} // namespace engine::test
