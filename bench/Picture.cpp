// What a frame of the country road costs at 1280 × 720: 40 walkers among the scenery, with fog, shadows and a HUD, on
// the lowest quality tier and with the whole look. Each line is the mean of 300 frames that nobody waits for; the
// quietest of several rounds counts, as other programs may run. The last frame of each tier is saved as a picture.
//
//     bench_Picture [rounds]
#include "engine/picture/Picture.h"
#include "Target.h"
#include "engine/Engine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/AssetBundle.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/CanvasPicture.h"
#include "engine/picture/Light.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/drawing/DrawList.h"
#include "support/Folders.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

using namespace engine;

namespace
{

constexpr int Walkers = 40;
constexpr int Frames = 300;

struct Thing
{
    const char* model; // in the bundle level_environment
    Vector3 position;
    float yaw = 0.0f;
    float scale = 1.0f;
};

// Positions are in the same space as the road tiles, which begin at z = 0 and run forward from the
// eye. Yaw is in degrees.
constexpr Thing Landmarks[] = {
    {"Buildings/Models/Barn", {15.5f, 0.1f, 37}, 28},        {"Buildings/Models/Silo", {24.5f, 1, 45}},
    {"Buildings/Models/Windmill", {-19, 0.3f, 62}, 18},      {"Props/Models/HayBale", {10.5f, 0.3f, 17}, 20},
    {"Props/Models/HayBale", {13.5f, 0.2f, 22.5f}, 70},      {"Props/Models/Car01", {-4.95f, -0.2f, 10.2f}, 118},
    {"Nature/Models/BareTree01", {-9.6f, 0.1f, 21}, 30},     {"Nature/Models/BareTree02", {9.8f, 0, 29}, 100, 0.8f},
    {"Nature/Models/BareTree03", {-14, 0.3f, 44}, 10, 1.1f}, {"Nature/Models/BareTree01", {-28, 0.3f, 58}, 200, 1.2f},
};
// PlaceZombie goes through these in turn and picks the walk by how the name begins, so a new kind
// with another beginning gets "walk01". With 40 walkers the first five names come six times, the
// last two five times.
constexpr const char* Dead[] = {"Walker01", "Runner01", "Strong01", "Armoured01", "Runner02", "Walker02", "Walker03"};

/// A country road of the game's own models. The dead and the player come later, so that the scenery can be counted
/// alone.
class Road
{
public:
    // The bundles come first, as everything placed afterwards is looked up in them by name.
    // People, hands and HUD are left to AddPeople.
    Road()
    {
        for (const char* bundle : {"weapons", "level_environment", "level_weapons", "level_zombies"})
            AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle);
        for (const Thing& thing : Landmarks)
            Place(thing);
        for (int tile = 0; tile < 5; ++tile)
            PlaceTile(tile);
        for (int tree = 0; tree < 60; ++tree)
            Place({"Nature/Models/Pine01", {Spread(tree, 7, 230), 0, 88 + Spread(tree, 11, 36)}, 0, 0.9f});
        AddLights();
        AddEye();
    }
    // The HUD was handed to Picture, yet it is a member of Road, so it has to be withdrawn before
    // its memory goes.
    ~Road() { Picture::Remove(m_hud); }

    void AddPeople()
    {
        for (int i = 0; i < Walkers; ++i)
            PlaceZombie(i);
        AddHands();
        AddHud();
    }

    /// In its finest form, all of it.
    size_t SceneryTriangles() const { return m_sceneryTriangles; }

    /// How many of the dead moved a hand since the last call.
    size_t CountMovedHands()
    {
        size_t moved = 0;
        for (Hand& hand : m_hands)
        {
            const Vector3 place = hand.node->Transform().Position();
            moved += place != hand.place;
            hand.place = place;
        }
        return moved;
    }

private:
    /// Evenly over a width around 0, the same every time.
    static float Spread(int index, int step, float width)
    {
        // The remainder runs from 0 to 100, so the result goes from minus half the width to plus
        // half. For index 1, step 7 and width 230: 91 / 100 - 0.5 = 0.41, times 230 is 94.3. As
        // 101 is a prime, the 60 pines all get different places.
        return (static_cast<float>(index * step * 13 % 101) / 100 - 0.5f) * width;
    }

    template <typename T>
    static T* Load(const char* bundle, const std::string& path)
    {
        // The bundle must be among those that the constructor loads.
        return AssetBundle::Find(bundle)->Load<T>(path);
    }

    void Place(const Thing& thing)
    {
        SceneObject* object = Instantiate(*Load<SceneObject>("level_environment", thing.model));
        object->Transform().SetLocal(thing.position, Quaternion::Euler(0, thing.yaw, 0), Vector3::One() * thing.scale);
        // Three indices make a triangle. Every placed copy is counted again, whether or not it is
        // in view, so this sum may differ from what Picture counts as drawn.
        m_sceneryTriangles += Load<Mesh>("level_environment", thing.model)->Data()->indices.size() / 3;
    }

    /// Twenty metres of road with its verges, fields, fences, and a pole.
    void PlaceTile(int tile)
    {
        const float start = 20.0f * static_cast<float>(tile);
        const std::string number = std::to_string(tile % 3 + 1);
        // The name is a temporary string that lives until the end of this statement. That is
        // enough, because Place uses the pointer only during the call and keeps nothing of the
        // Thing.
        Place({("Roads/Models/CountryRoad0" + number).c_str(), {0, 0, start}});
        Place({tile % 2 ? "Roads/Models/Verge02" : "Roads/Models/Verge01", {0, 0, start}});
        // Corn stands on the first three tiles only and stubble on the first two, the ones nearest
        // to the eye.
        if (tile < 3)
            Place({"Roads/Models/Corn01", {0, 0, start}});
        if (tile < 2)
            Place({"Roads/Models/Stubble01", {0, 0, start}});
        // Posts are 2.5 apart, from 2.6 to 20.1 past the start of the tile. The next tile begins
        // its own at 22.6, so the fence runs on without a gap or a double post.
        for (int post = 0; post < 8; ++post)
            for (const float side : {-6.4f, 6.4f})
                Place({"Props/Models/Fence", {side, 0.14f, start + 2.6f + 2.5f * static_cast<float>(post)}});
        Place({"Props/Models/Pole", {5.15f, -0.3f, start + 14.5f}});
        // Wires begin at the pole of the tile before: for the tile at 20 that is 20 - 5.5 = 14.5,
        // just where the first tile has its pole. Moving the poles means moving this too.
        Place({"Props/Models/Wires", {5.15f, 0, start - 5.5f}});
    }

    void PlaceZombie(int index)
    {
        const std::string kind = Dead[static_cast<size_t>(index) % std::size(Dead)];
        const char* walk = kind.starts_with("Runner")     ? "run01"
                           : kind.starts_with("Strong")   ? "walk_strong01"
                           : kind.starts_with("Armoured") ? "walk_armoured01"
                                                          : "walk01";
        SceneObject* zombie = Instantiate(*Load<SceneObject>("level_zombies", "Zombies/Models/" + kind));
        // The walkers stand in a column from 4.7 to 47.6 ahead, 1.1 apart, and up to 2.5 to either
        // side. The first has a place of its own, as Spread would put index 0 at the very edge.
        const float distance = 4.7f + 1.1f * static_cast<float>(index);
        zombie->Transform().SetPosition({index == 0 ? -1.3f : Spread(index, 5, 5), 0.03f, distance});
        ClipPlayer* player = zombie->AddComponent<ClipPlayer>();
        player->AddClip(Load<AnimationClip>("level_zombies", std::string("Zombies/Animations/") + walk), "walk");
        player->Play("walk");
        // Each starts 0.17 seconds further into the clip than the one before, so that they do not
        // all walk in step.
        player->SetClipTime("walk", 0.17f * static_cast<float>(index));
        m_hands.push_back({zombie->FindBelowByName("hand_R"), {}});
    }

    // Takes the values of all kinds of light alike. A sun needs no position or range, and a point
    // light shines every way, so the callers pass zeros or any direction there.
    static void AddLight(LightKind kind, const char* colour, float intensity, const Vector3& position,
                         const Vector3& direction, float range)
    {
        SceneObject* object = SceneObject::Create("Light");
        object->Transform().SetPositionAndRotation(position, Quaternion::LookRotation(direction));
        Light* light = object->AddComponent<Light>();
        Colour parsed;
        Colour::TryParseHtml(colour, parsed);
        light->SetKind(kind);
        light->SetColour(parsed);
        light->SetIntensity(intensity);
        light->SetRange(range);
        light->SetSpotAngle(72);
    }

    static void AddLights()
    {
        // The direction drops only 0.17 for about one of length, so the sun stands some 10 degrees
        // above the horizon. It shines towards negative z, against the view, and shadows fall long
        // and towards the eye.
        AddLight(LightKind::Sun, "#e2ddd4", 2, {}, {0.36f, -0.17f, -0.92f}, 0);
        AddLight(LightKind::Spot, "#ffc47a", 46, {-2.9f, 0.7f, 9.6f}, {0.88f, -0.16f, -0.46f}, 15);
        AddLight(LightKind::Point, "#ffa552", 46, {13, 3.2f, 34.4f}, Vector3::Forward(), 20);
        AddLight(LightKind::Point, "#ff9a48", 46, {11.6f, 1.7f, 31}, Vector3::Forward(), 17);
    }

    void AddEye()
    {
        m_eye = SceneObject::Create("Eye");
        m_eye->SetTag("MainCamera");
        m_eye->Transform().SetPositionAndRotation({0.15f, 1.7f, 0}, Quaternion::Euler(1.6f, -2.2f, 0));
        Camera* camera = m_eye->AddComponent<Camera>();
        camera->SetFieldOfView(50);
        // Everything but the held layer. Without this the pistol and arms would be drawn here too,
        // besides the camera that AddHands makes for them.
        camera->SetCullingMask(~(1u << HeldLayer));
    }

    // A second camera, below the eye so that it moves along, draws only what is held. It comes
    // after the first by its depth and clears only the depth buffer: the road stays in the
    // picture, but nothing of it can cover the hands.
    void AddHands()
    {
        SceneObject* hands = SceneObject::Create("Hands", m_eye);
        hands->Transform().SetLocal({}, {}, Vector3::One());
        Camera* camera = hands->AddComponent<Camera>();
        camera->SetFieldOfView(45);
        camera->SetNearPlane(0.02f);
        camera->SetFarPlane(10);
        camera->SetDepth(1);
        camera->SetClear(CameraClear::DepthOnly);
        camera->SetCullingMask(1u << HeldLayer);
        for (const char* model : {"Models/Pistol01", "Models/Arms"})
        {
            SceneObject* object = Instantiate(*Load<SceneObject>("weapons", model), hands);
            object->Transform().SetLocal({0.15f, -0.122f, 0.6f}, Quaternion::Euler(-7, -6, 3), Vector3::One());
            // Covers the children of the model as well, since the masks of both cameras go by
            // layer. A part left on another layer would be drawn by the wrong one.
            object->SetLayerOfAll(HeldLayer);
        }
    }

    /// Bars, plates and letters, as many as a run shows.
    void AddHud()
    {
        // Adds a rectangle as two triangles that share the diagonal from corner 0 to corner 2. The
        // indices count from 0 for each rectangle anew.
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
        // Six rows of twenty, 10 apart across and 12 between rows. Letter 45 is in column 5 of row
        // 2, at x = 590 and y = 656.
        for (int letter = 0; letter < 120; ++letter)
            add(540 + 10.0f * static_cast<float>(letter % 20), 680 - 12.0f * static_cast<float>(letter / 20), 7, 9,
                0x80e0ebf1);
        // The canvas points into this very object, so a Road must not be copied or moved once it
        // has a HUD.
        m_hud.picture = &m_controls;
        m_hud.onScreen = true;
        Picture::Add(m_hud);
    }

    struct Hand
    {
        SceneObject* node;
        Vector3 place;
    };

    static constexpr int HeldLayer = 5; // what the player holds

    size_t m_sceneryTriangles = 0;
    std::vector<Hand> m_hands;
    SceneObject* m_eye = nullptr;
    CanvasPicture m_controls;
    RenderCanvas m_hud;
};

// The huge starting values let the first round replace them, as Measure keeps the smaller of each.
struct Cost
{
    double frame = 1e9; // milliseconds
    double mainThread = 1e9;
    double allThreads = 1e9; // tells more than the first on a busy machine
};

// Milliseconds of processor time on the given clock: 2 seconds and 500,000,000 nanoseconds give
// 2500. Time spent asleep or waiting does not count on the two clocks used here.
double TimeOf(clockid_t threads)
{
    timespec time;
    clock_gettime(threads, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Gives means per frame, not sums. The time of all threads can exceed that of the frame, when
// several work at once.
Cost MeasureRound(Engine& engine)
{
    const auto start = std::chrono::steady_clock::now();
    const double main = TimeOf(CLOCK_THREAD_CPUTIME_ID);
    const double all = TimeOf(CLOCK_PROCESS_CPUTIME_ID);
    // The step is a fixed sixtieth of a second however long the frame really took, so every round
    // plays the same five seconds' worth of game time.
    for (int frame = 0; frame < Frames; ++frame)
        engine.Step(1.0f / 60);
    const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    return {time.count() / Frames, (TimeOf(CLOCK_THREAD_CPUTIME_ID) - main) / Frames,
            (TimeOf(CLOCK_PROCESS_CPUTIME_ID) - all) / Frames};
}

void Save(const Image& picture, const std::string& file)
{
    const std::vector<uint8_t> png = picture.ToPng(Image::Channels::Colour);
    std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
    std::printf("            %s, %d x %d\n", file.c_str(), picture.width, picture.height);
}

// One engine per call, built before the road and destroyed after it, since the road's objects and
// HUD need it on both occasions. The quality is a setting of Picture as a whole, so each call sets
// its own.
void Measure(EngineSettings::Display display, const PictureQuality& quality, const std::string& name, double limit,
             int rounds)
{
    Engine engine(
        {.display = display, .title = {}, .contentFolder = (BuildRoot() / "content").string(), .dataFolder = {}});
    Road road;
    Picture::Quality() = quality;
    // A single frame before anyone is added, so that the counters hold the scenery alone. Shadow
    // triangles are part of the total and are taken off, here and in the report below.
    engine.Step(1.0f / 60);
    const size_t scenery = Picture::Counters().triangles - Picture::Counters().shadowTriangles;
    road.AddPeople();
    // These frames let the newcomers settle in and are not measured, so that what happens only at
    // first does not weigh on a round.
    for (int frame = 0; frame < 40; ++frame)
        engine.Step(1.0f / 60);
    Cost quietest;
    for (int round = 0; round < rounds; ++round)
    {
        const Cost cost = MeasureRound(engine);
        // Each figure is the least by itself, so the three may come from different rounds: 10 and
        // 6 ms, then 9 and 7, give 9 and 6.
        quietest = {std::min(quietest.frame, cost.frame), std::min(quietest.mainThread, cost.mainThread),
                    std::min(quietest.allThreads, cost.allThreads)};
    }
    if (display == EngineSettings::Display::None)
        std::printf("%zu of %d walkers move among %zu triangles of scenery\n", road.CountMovedHands(), Walkers,
                    road.SceneryTriangles());
    // The counters tell of the last frame only, unlike the times, which are means over a round.
    const PictureCounters& counters = Picture::Counters();
    std::printf("%-10s %6.2f ms a frame, %5.2f ms of the main thread, %5.2f ms of all; %zu triangles, %zu of them "
                "scenery, %zu more in "
                "the shadow map, %zu draws, %zu state changes\n",
                name.c_str(), quietest.frame, quietest.mainThread, quietest.allThreads,
                counters.triangles - counters.shadowTriangles, scenery, counters.shadowTriangles, counters.draws,
                counters.stateChanges);
    TellTarget("a frame of the country road, " + name, quietest.frame, limit, "ms");
    if (display != EngineSettings::Display::None)
        Save(Picture::Capture(), "picture-" + name + ".png");
}

} // namespace

// The first run has no display, so it shows what the game costs apart from drawing. Default
// quality settings stand for the whole look. The limits are milliseconds a frame: 1, 15 and 45.
int main(int count, char** arguments)
{
    const int rounds = count > 1 ? std::atoi(arguments[1]) : 3;
    Measure(EngineSettings::Display::None, {}, "not drawn", 1, rounds);
    Measure(EngineSettings::Display::OffScreen, QualityLevels::Settings(0), "lowest", 15, rounds);
    Measure(EngineSettings::Display::OffScreen, {}, "whole", 45, rounds);
}
