/*
 * Turns a sheet towards the camera and steps through the pictures of its texture, toggling a light
 * with each. OnStart checks the grid and remembers whether flipping is wanted, and OnUpdate calls
 * Flip whenever the interval has passed. A run without looping switches flipOn off at its end;
 * Init restores it for another run, and relies on OnStart having come first.
 */
#include "game/props/SuppliesBeacon.h"

#include "engine/log/Log.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/Texture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using engine::Quaternion;
using engine::Vector3;

namespace
{

constexpr std::string_view BeaconTexture = "_MainTex";

} // namespace

void SuppliesBeacon::Describe(engine::TypeBuilder<SuppliesBeacon>& type)
{
    type.Field("lightTexture", &SuppliesBeacon::lightTexture)
        .Field("picsPerX", &SuppliesBeacon::picsPerX)
        .Field("picsPerY", &SuppliesBeacon::picsPerY)
        .Field("framesPerFlip", &SuppliesBeacon::framesPerFlip)
        .Field("flipLoop", &SuppliesBeacon::flipLoop)
        .Field("flipOn", &SuppliesBeacon::flipOn)
        .Field("beaconLight", &SuppliesBeacon::beaconLight)
        .Field("lightOn", &SuppliesBeacon::lightOn)
        .Method("Init", &SuppliesBeacon::Init);
}

void SuppliesBeacon::OnStart()
{
    if (picsPerX < 1 || picsPerY < 1)
    {
        engine::Log::Error(Path() + ": a beacon needs a picture in each direction; it stays as it is");
        // Has to come before initialFlipOn is stored below, or Init would switch flipping back on
        // and ShowNextPicture could divide by zero.
        flipOn = false;
    }
    GetComponent<engine::Renderer>()->OwnMaterial().Values().Set(BeaconTexture, lightTexture.get());
    initialFlipOn = flipOn;
}

void SuppliesBeacon::Init()
{
    flipOn = initialFlipOn;
    m_nextPicture = 0;
    lastFlip = 0.0f;
}

void SuppliesBeacon::OnUpdate()
{
    FaceCamera();
    if (!flipOn)
    {
        // Kept at the present while off, so that setting flipOn starts with a full interval before
        // the first picture.
        lastFlip = engine::Time::Level();
        m_nextPicture = 0;
    }
    else if (engine::Time::Level() > lastFlip + framesPerFlip)
        Flip();
}

void SuppliesBeacon::FaceCamera() const
{
    const Quaternion camera = engine::Camera::Main()->Transform().Rotation();
    // Takes the camera's direction rather than its position, so the sheet lies parallel to the
    // screen, even at its edges.
    Transform().SetRotation(Quaternion::LookRotation(camera * -Vector3::Forward(), camera * Vector3::Up()));
}

void SuppliesBeacon::Flip()
{
    lastFlip = engine::Time::Level();
    if (m_nextPicture >= picsPerX * picsPerY)
    {
        m_nextPicture = 0;
        // When looping, the first picture follows in this same flip, without a gap.
        flipOn = flipLoop;
    }
    if (flipOn)
        ShowNextPicture();
    beaconLight->SetEnabled(lightOn);
}

void SuppliesBeacon::ShowNextPicture()
{
    // On a sheet of 4 by 2, picture 5 is in column 1 and row 1, which gives the offset (0.25,
    // −0.5). The row is negative because the rows count downwards from the top.
    const auto column = static_cast<float>(m_nextPicture % picsPerX);
    const auto row = static_cast<float>(m_nextPicture / picsPerX);
    GetComponent<engine::Renderer>()->OwnMaterial().SetTextureOffset(
        BeaconTexture, {column / static_cast<float>(picsPerX), -row / static_cast<float>(picsPerY)});
    lightOn = !lightOn;
    ++m_nextPicture;
}
