// What a frame of the country road costs at 1280 × 720: 40 walkers among the scenery, with fog, shadows and a HUD, on
// the lowest quality tier and with the whole look. Each line is the mean of 300 frames that nobody waits for; the
// quietest of several rounds counts, as other programs may run. The last frame of each tier is saved as a picture.
#include "engine/picture/Picture.h"
#include "engine/Engine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/AssetBundle.h"
#include "engine/data/Json.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/CanvasPicture.h"
#include "engine/picture/Light.h"
#include "engine/picture/drawing/DrawList.h"
#include "support/Folders.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

using namespace engine;

namespace
{

constexpr int Walkers = 40;
constexpr int Frames = 300;

Vector3 ReadVector(const DataNode& data)
{
    const auto part = [&](size_t i) { return static_cast<float>(data.Items()[i].AsNumber().value_or(0.0)); };
    return data.Items().size() == 3 ? Vector3(part(0), part(1), part(2)) : Vector3();
}

DataNode ReadJson(const std::string& file)
{
    std::ifstream stream(SourceRoot() / file);
    return ParseJson(std::string((std::istreambuf_iterator<char>(stream)), {}), file);
}

/// The road as docs/levels has it, built from the packed models.
class Road
{
public:
    Road()
    {
        for (const char* bundle : {"level_environment", "level_weapons", "level_zombies"})
            AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle);
        const DataNode level = ReadJson("docs/levels/DuskRoad.json");
        for (const char* group : {"ground", "fences", "poles", "farm", "trees"})
            for (const DataNode& thing : level[group].Items())
                Place(thing);
        const DataNode::List& zombies = level["zombies"].Items();
        for (size_t i = 0; i < Walkers; ++i)
            PlaceZombie(zombies[i % zombies.size()], i / zombies.size());
        AddLights(level["lights"]);
        AddCameras(level);
        AddHud();
    }
    ~Road() { Picture::Remove(m_hud); }

private:
    template <typename T>
    static T* Find(const std::string& path)
    {
        const size_t slash = path.find('/');
        AssetBundle* bundle = AssetBundle::Find(path.substr(0, slash));
        return bundle && bundle->Contains(path.substr(slash + 1)) ? bundle->Load<T>(path.substr(slash + 1)) : nullptr;
    }

    /// The model at its place.
    static SceneObject* Place(const DataNode& thing, SceneObject* parent = nullptr)
    {
        SceneObject* object = Instantiate(*Find<SceneObject>(thing["model"].Text()), parent);
        const float scale = static_cast<float>(thing["scale"].AsNumber().value_or(1.0));
        object->Transform().SetLocal(ReadVector(thing["at"]), Quaternion::Euler(ReadVector(thing["turn"])),
                                     Vector3::One() * scale);
        return object;
    }

    static void PlaceZombie(const DataNode& thing, size_t row)
    {
        SceneObject* zombie = Place(thing);
        zombie->Transform().Translate(Vector3(row % 2 ? 0.9f : -0.7f, 0, 5.0f) * static_cast<float>(row),
                                      Transform::Space::World);
        ClipPlayer* player = zombie->AddComponent<ClipPlayer>();
        player->AddClip(Find<AnimationClip>(thing["clip"].Text()), "walk");
        player->Play("walk");
        player->SetClipTime("walk", static_cast<float>(thing["from"].AsNumber().value_or(0.0)));
    }

    static void AddLights(const DataNode& lights)
    {
        SceneObject* sun = SceneObject::Create("Sun");
        sun->Transform().SetRotation(Quaternion::LookRotation({0.36f, -0.17f, -0.92f}));
        Light* light = sun->AddComponent<Light>();
        light->SetKind(LightKind::Sun);
        light->SetColour(Colour::FromBytes(0xE2, 0xDD, 0xD4));
        light->SetIntensity(2.0f);
        for (const DataNode& lamp : lights.Items())
        {
            SceneObject* object = SceneObject::Create("Lamp");
            object->Transform().SetPosition(ReadVector(lamp["at"]));
            light = object->AddComponent<Light>();
            Colour colour;
            Colour::TryParseHtml(lamp["colour"].Text(), colour);
            light->SetColour(colour);
            light->SetIntensity(static_cast<float>(*lamp["strength"].AsNumber()));
            light->SetRange(static_cast<float>(*lamp["range"].AsNumber()));
            if (!lamp["cone"].AsNumber())
                continue;
            light->SetKind(LightKind::Spot);
            light->SetSpotAngle(static_cast<float>(*lamp["cone"].AsNumber()) * 2);
            object->Transform().SetRotation(Quaternion::LookRotation(ReadVector(lamp["direction"])));
        }
    }

    void AddCameras(const DataNode& level)
    {
        constexpr int held = 5; // the layer of what the player holds
        SceneObject* eye = SceneObject::Create("Eye");
        eye->SetTag("MainCamera");
        eye->Transform().SetLocal(ReadVector(level["camera"]["at"]),
                                  Quaternion::Euler(ReadVector(level["camera"]["turn"])), Vector3::One());
        Camera* camera = eye->AddComponent<Camera>();
        camera->SetFieldOfView(static_cast<float>(*level["camera"]["fieldOfView"].AsNumber()));
        camera->SetCullingMask(~(1u << held));

        Camera* hands = SceneObject::Create("Hands", eye)->AddComponent<Camera>();
        hands->GetObject()->Transform().SetLocal({}, {}, Vector3::One());
        hands->SetFieldOfView(45);
        hands->SetNearPlane(0.02f);
        hands->SetFarPlane(10);
        hands->SetDepth(1);
        hands->SetClear(CameraClear::DepthOnly);
        hands->SetCullingMask(1u << held);
        for (const DataNode& thing : level["view"].Items())
            Place(thing, hands->GetObject())->SetLayerOfAll(held);
    }

    /// Bars, plates and letters, as many as a run shows.
    void AddHud()
    {
        const auto add = [&](float x, float y, float width, float height, uint32_t colour) {
            const CanvasVertex corners[] = {{{x, y, 0}, colour, {}, {}},
                                            {{x, y + height, 0}, colour, {}, {}},
                                            {{x + width, y + height, 0}, colour, {}, {}},
                                            {{x + width, y, 0}, colour, {}, {}}};
            constexpr uint16_t indices[] = {0, 1, 2, 0, 2, 3};
            m_controls.Add(corners, indices, {});
        };
        add(976, 408, 272, 112, 0x991b150e);
        add(1040, 328, 208, 72, 0x991b150e);
        add(32, 624, 64, 64, 0x991b150e);
        add(976, 396, 180, 12, 0xffd1e1e8);
        for (int letter = 0; letter < 120; ++letter)
            add(540 + 10.0f * static_cast<float>(letter % 20), 680 - 12.0f * static_cast<float>(letter / 20), 7, 9,
                0x80e0ebf1);
        m_hud.picture = &m_controls;
        m_hud.onScreen = true;
        Picture::Add(m_hud);
    }

    CanvasPicture m_controls;
    RenderCanvas m_hud;
};

struct Cost
{
    double frame = 1e9; // milliseconds
    double mainThread = 1e9;
};

double MainThreadTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

Cost MeasureRound(Engine& engine)
{
    const auto start = std::chrono::steady_clock::now();
    const double busy = MainThreadTime();
    for (int frame = 0; frame < Frames; ++frame)
        engine.Step(1.0f / 60);
    const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    return {time.count() / Frames, (MainThreadTime() - busy) / Frames};
}

void Save(const Image& picture, const std::string& file)
{
    const std::vector<uint8_t> png = picture.ToPng(Image::Channels::Colour);
    std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
    std::printf("            %s, %d x %d\n", file.c_str(), picture.width, picture.height);
}

void Measure(EngineSettings::Display display, const PictureQuality& quality, const std::string& name, int rounds)
{
    Engine engine(
        {.display = display, .title = {}, .contentFolder = (BuildRoot() / "content").string(), .dataFolder = {}});
    Road road;
    Picture::Quality() = quality;
    for (int frame = 0; frame < 40; ++frame)
        engine.Step(1.0f / 60);
    Cost quietest;
    for (int round = 0; round < rounds; ++round)
    {
        const Cost cost = MeasureRound(engine);
        quietest = {std::min(quietest.frame, cost.frame), std::min(quietest.mainThread, cost.mainThread)};
    }
    const PictureCounters& counters = Picture::Counters();
    std::printf("%-10s %6.2f ms a frame, %5.2f ms of the main thread; %zu triangles, %zu more in the shadow map, "
                "%zu draws, %zu state changes\n",
                name.c_str(), quietest.frame, quietest.mainThread, counters.triangles - counters.shadowTriangles,
                counters.shadowTriangles, counters.draws, counters.stateChanges);
    if (display != EngineSettings::Display::None)
        Save(Picture::Capture(), "picture-" + name + ".png");
}

} // namespace

int main(int count, char** arguments)
{
    const int rounds = count > 1 ? std::atoi(arguments[1]) : 3;
    Measure(EngineSettings::Display::None, {}, "not drawn", rounds);
    Measure(EngineSettings::Display::OffScreen, PictureQuality::Lowest(), "lowest", rounds);
    Measure(EngineSettings::Display::OffScreen, {}, "whole", rounds);
}
