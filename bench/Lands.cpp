// What a frame of the levels' own ground costs at 1280 × 720 in each of its lights, on the lowest quality tier and with
// the whole look. The last frame of each is saved as a picture: hold them side by side after a change to the look.
//
//     bench_Lands [frames]
#include "app/GameTypes.h"
#include "content/levels/LevelLightingDefinition.h"
#include "engine/Engine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/AssetBundle.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "graphics/camera/BloomData.h"
#include "support/Folders.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <string>

using namespace engine;

namespace
{

// The ground is a path below Tiles/ and the light one below LevelLightDefinitions/, both in the
// bundle level_environment.
struct Land
{
    const char* name;
    const char* ground;
    const char* light;
    bool torch;
};

constexpr Land Lands[] = {
    {"country", "Country/CountryTile01Ground", "Dusk", false},
    {"forest", "Forest/ForestTile01Ground", "Night", true},
    {"town", "Town/TownTile01Ground", "Dawn", false},
};
// The eye's camera leaves this layer out and the camera of the hands draws nothing else, so weapon
// and arms appear once.
constexpr int HeldLayer = 5;

// The bundle has to be loaded already, as Measure sees to before it builds the scene.
template <typename T>
T* Load(const char* bundle, const std::string& path)
{
    return AssetBundle::Find(bundle)->Load<T>(path);
}

// Eighteen walkers in a fixed arrangement, so that times and pictures can be compared between
// runs.
void AddCrowd()
{
    constexpr const char* kinds[] = {"Walker01", "Runner01", "Strong01", "Armoured01", "Runner02", "Walker02"};
    for (int i = 0; i < 18; ++i)
    {
        SceneObject* zombie =
            Instantiate(*Load<SceneObject>("level_zombies", std::string("Zombies/Models/") + kinds[i % 6]));
        // Scatters them from -3 to 3 in steps of a half, without chance: 1 gives 37 % 13 = 11 and
        // so 2.5, 2 gives 9 and so 1.5. The first is placed by hand instead.
        const float aside = static_cast<float>(i * 37 % 13) / 2 - 3;
        // The nearest stands at 3.2 and the last at 3.2 + 2.1 * 17 = 38.9.
        zombie->Transform().SetPosition({i == 0 ? -0.7f : aside, 0, 3.2f + 2.1f * static_cast<float>(i)});
        ClipPlayer* player = zombie->AddComponent<ClipPlayer>();
        player->AddClip(Load<AnimationClip>("level_zombies", "Zombies/Animations/walk01"), "walk");
        player->Play("walk");
        // Each starts 0.17 seconds further into the walk than the one before, so they do not move
        // in step.
        player->SetClipTime("walk", 0.17f * static_cast<float>(i));
    }
}

// Two cameras in one place: the eye for the world, and its child for what the hands hold.
void AddPlayer(bool torch)
{
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetTag("MainCamera");
    eye->Transform().SetPositionAndRotation({0, 1.7f, 0}, Quaternion::Euler(1.6f, 0, 0));
    Camera* camera = eye->AddComponent<Camera>();
    camera->SetFieldOfView(50);
    camera->SetCullingMask(~(1u << HeldLayer));
    if (torch)
    {
        SceneObject* beam = SceneObject::Create("Torch", eye);
        beam->Transform().SetLocal({-0.3f, -0.3f, 0.3f}, Quaternion::Euler(2, 3, 0), Vector3::One());
        Light* light = beam->AddComponent<Light>();
        light->SetKind(LightKind::Torch);
        Colour colour;
        Colour::TryParseHtml("#ffecd0", colour);
        light->SetColour(colour);
        light->SetIntensity(19);
        light->SetRange(40);
    }
    SceneObject* hands = SceneObject::Create("Hands", eye);
    hands->Transform().SetLocal({}, {}, Vector3::One());
    camera = hands->AddComponent<Camera>();
    camera->SetFieldOfView(45);
    camera->SetNearPlane(0.02f);
    camera->SetFarPlane(10);
    // Drawn after the eye, and clearing only the depth: the world's picture stays, yet nothing in
    // it can cover the hands, however near it is.
    camera->SetDepth(1);
    camera->SetClear(CameraClear::DepthOnly);
    camera->SetCullingMask(1u << HeldLayer);
    OverwriteFromJson(R"({"m_eyeLight": [0.5, 0.5, 0.52, 1]})", *camera);
    for (const char* model : {"Models/Pistol01", "Models/Arms"})
    {
        SceneObject* object = Instantiate(*Load<SceneObject>("weapons", model), hands);
        object->Transform().SetLocal({0.15f, -0.122f, 0.6f}, Quaternion::Euler(-7, -6, 3), Vector3::One());
        // For the whole model with its children; a part left on another layer would be drawn by
        // the eye's camera.
        object->SetLayerOfAll(HeldLayer);
    }
}

// Builds the scene in an engine of its own, counts the scenery, adds the crowd, measures the
// frames and saves the last one. The order matters, since counters and picture both tell of the
// latest frame.
void Measure(const Land& land, int level, int frames)
{
    Engine engine({.display = EngineSettings::Display::OffScreen,
                   .title = {},
                   .contentFolder = (BuildRoot() / "content").string(),
                   .dataFolder = {}});
    for (const std::string& bundle : AssetBundle::Find(AssetBundle::BuiltIn)->Dependencies())
        AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle);
    QualityLevels::Select(level);
    // Two tiles in a row, starting at -10 and 90, so the ground begins behind the player and goes
    // on far ahead.
    for (int tile = 0; tile < 2; ++tile)
        Instantiate(*Load<SceneObject>("level_environment", std::string("Tiles/") + land.ground),
                    Vector3(-60, 0, 100.0f * static_cast<float>(tile) - 10), Quaternion::Identity());
    const auto* light =
        Load<LevelLightingDefinition>("level_environment", std::string("LevelLightDefinitions/") + land.light);
    // Look, grade and glare belong to the picture as a whole, so all three are set for each land.
    // A light without its own bloom gets a default Glare and not the one of the land before.
    Picture::Look() = light->Look(level == 0 ? QualitySetting::Low : QualitySetting::High);
    Picture::Grade() = light->m_grade;
    Picture::Glare() = light->m_bloomOverride ? light->m_bloomOverride->Glare() : Glare();
    Instantiate(*light->m_lightingPrefab);
    AddPlayer(land.torch);
    // One frame without the crowd, to count the triangles of scenery and hands alone. Those drawn
    // for shadows are taken off.
    engine.Step(1.0f / 60);
    const size_t scenery = Picture::Counters().triangles - Picture::Counters().shadowTriangles;
    AddCrowd();
    // Twenty frames go unmeasured, so that the first ones with the crowd do not weigh on the
    // average.
    for (int frame = 0; frame < 20; ++frame)
        engine.Step(1.0f / 60);
    // std::clock adds up the processor time of all threads, the steady clock tells the time that
    // passed. 12 ms against 6 means that two cores were busy on average.
    const std::clock_t busy = std::clock();
    const auto start = std::chrono::steady_clock::now();
    for (int frame = 0; frame < frames; ++frame)
        engine.Step(1.0f / 60);
    const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    const double allThreads = static_cast<double>(std::clock() - busy) * 1000 / CLOCKS_PER_SEC;
    const PictureCounters& counters = Picture::Counters();
    const std::string file = std::string("land-") + land.name + "-" + QualityLevels::Names()[level] + ".png";
    std::printf(
        "%-8s %-10s %6.2f ms a frame, %6.2f ms of all threads; %zu triangles of scenery and hands, %zu draws; %s\n",
        land.name, QualityLevels::Names()[level].c_str(), time.count() / frames, allThreads / frames, scenery,
        counters.draws, file.c_str());
    // After both clocks were read, so that capturing and packing the picture cost the frames
    // nothing. The file goes to the working directory.
    const std::vector<uint8_t> png = Picture::Capture().ToPng(Image::Channels::Colour);
    std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
}

} // namespace

int main(int count, char** arguments)
{
    // Once and ahead of everything else, since the bundles hold objects of the game's own types.
    RegisterGameTypes();
    const int frames = count > 1 ? std::atoi(arguments[1]) : 300;
    for (const Land& land : Lands)
        for (const int level : {0, 2})
            Measure(land, level, frames);
}
