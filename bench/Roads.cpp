// Runs along every road, or the levels given, in several lanes, and tells what stops the player and what they run
// through, as seen: what stands up, but lets them pass. Grass, crops and leaves may. On a ride it tells what the
// vehicle drives through, and where leaves hang so low that they dissolve before the eyes. Each thing once, with a
// picture of it if there is a folder; at last, in how many frames.
//
//     bench_Roads [folder or "" [level...]]
#include "Crowd.h"
#include "Stages.h"
#include "base/Format.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/drawing/ShaderText.h"
#include "game/world/Tags.h"
#include "support/Shipped.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <span>

using namespace engine;

namespace
{

// Metres from the middle.
constexpr std::array Lanes = {0.0f, -2.2f, 2.2f, -5.0f, 5.0f, -9.0f, 9.0f, -13.0f, 13.0f, -17.0f, 17.0f, -21.0f, 21.0f};
constexpr float Speed = 18.0f;
// For each lane, should the player never get to the end.
constexpr int LongestRoad = 3000;         // frames
// For levels without a target distance.
constexpr float LongestEndless = 1000.0f; // metres

// From a point to a triangle. If the point lies above or below the triangle's inside, the distance
// to its plane counts, otherwise that to the nearest edge. For the corners (0,0,0), (1,0,0),
// (0,1,0) and the point (0.2, 0.2, 0.5) the normal is (0,0,1), and the result is 0.5 * 0.5 / 1 =
// 0.25.
float SquaredDistance(const Vector3& point, const Vector3& a, const Vector3& b, const Vector3& c)
{
    const Vector3 ab = b - a, ac = c - a, normal = Cross(ab, ac);
    // The squared length of the normal, which is four times the triangle's squared area. Dividing
    // by it below makes up for the normal not having length 1, without a root.
    const float area = normal.LengthSquared();
    const auto toEdge = [&](const Vector3& from, const Vector3& way) {
        // Clamping keeps the nearest place on the edge, between its ends. The tiny minimum avoids
        // a division by zero where two corners coincide.
        const float t = Clamp01(Dot(point - from, way) / std::max(way.LengthSquared(), 1e-9f));
        return (point - from - way * t).LengthSquared();
    };
    // Triangles without an area have no usable normal, so they are left to their edges.
    if (area > 1e-12f && Dot(Cross(ab, point - a), normal) >= 0.0f && Dot(Cross(c - b, point - b), normal) >= 0.0f &&
        Dot(Cross(a - c, point - c), normal) >= 0.0f)
        return Dot(point - a, normal) * Dot(point - a, normal) / area;
    return std::min({toEdge(a, ab), toEdge(b, c - b), toEdge(c, a - c)});
}

/// Whether something solid of this model is so close to the point.
bool Touches(const RenderItem& item, const Vector3& point, float reach)
{
    // How far the point lies beyond the box on each axis, negative within it. For a box from 0 to
    // 2 and a point at 2.5 that is 0.5. Most of a road is ruled out here, before its triangles are
    // looked at.
    const Vector3 outside = Max(item.bounds.Min() - point, point - item.bounds.Max());
    if (std::max({outside.x, outside.y, outside.z}) > reach)
        return false;
    const std::shared_ptr<const MeshData> mesh = item.mesh->Data();
    // The point goes into the model's space once, instead of every corner into the world.
    const Matrix4 toMesh = item.localToWorld.Inverse();
    const Vector3 own = toMesh.TransformPoint(point);
    // The reach has to shrink or grow with it: for a model at twice its size, 0.12 becomes 0.06.
    // It is measured along one direction, which takes the scale to be the same in all.
    const float ownReach = (toMesh.TransformPoint(point + Vector3::Up() * reach) - own).Length();
    const auto isSoft = [&](uint32_t corner) {
        // What sways, or has a ground value above 100, gives way. A mesh without surfaces is solid
        // throughout.
        return !mesh->surfaces.empty() && (mesh->surfaces[corner].ground > 100 || mesh->surfaces[corner].sway > 0);
    };
    // Written as i + 2 < size, since size - 2 would wrap around for an empty mesh.
    for (size_t i = 0; i + 2 < mesh->indices.size(); i += 3)
    {
        const uint32_t* corners = &mesh->indices[i];
        const Vector3 &a = mesh->positions[corners[0]], &b = mesh->positions[corners[1]],
                      &c = mesh->positions[corners[2]];
        // A comparison of boxes first, as the exact distance costs far more.
        if (std::min({a.y, b.y, c.y}) > own.y + ownReach || std::max({a.y, b.y, c.y}) < own.y - ownReach ||
            std::min({a.x, b.x, c.x}) > own.x + ownReach || std::max({a.x, b.x, c.x}) < own.x - ownReach ||
            std::min({a.z, b.z, c.z}) > own.z + ownReach || std::max({a.z, b.z, c.z}) < own.z - ownReach)
            continue;
        // One soft corner is enough for the whole triangle to let the player pass.
        if (SquaredDistance(own, a, b, c) < ownReach * ownReach && !isSoft(corners[0]) && !isSoft(corners[1]) &&
            !isSoft(corners[2]))
            return true;
    }
    return false;
}

/// Whether leaves hang so low before the eyes that a pattern of dots would fill the picture as they give way.
bool HangsBefore(const RenderItem& item, const Vector3& eyes, float feet)
{
    constexpr float Reach = 3.5f;   // metres
    constexpr float Highest = 2.2f; // above the feet
    const Vector3 outside = Max(item.bounds.Min() - eyes, eyes - item.bounds.Max());
    if (std::max({outside.x, outside.y, outside.z}) > Reach)
        return false;
    const std::shared_ptr<const MeshData> mesh = item.mesh->Data();
    // Each surface belongs to the position of the same index. A mesh without surfaces has no
    // leaves.
    for (size_t i = 0; i < mesh->surfaces.size(); ++i)
    {
        const Vector3 place = item.localToWorld.TransformPoint(mesh->positions[i]);
        // Only leaves ahead count, as the road runs along z. With the feet at 0 and the eyes at
        // 1.6, a leaf 2 m ahead counts at a height of 2.0, but not at 2.5.
        if (mesh->surfaces[i].sway > 0 && place.y < feet + Highest && place.z > eyes.z && Distance(place, eyes) < Reach)
            return true;
    }
    return false;
}

// One level, run once for each lane. Run steers and looks around after every step; whatever it
// finds goes through Tell, which counts it in Known. As that is shared by all roads, a model met
// on many levels is told of only once, where it was met first.
class Road
{
public:
    Road(SteppedGame& game, std::string folder, std::string level)
        : m_game(game), m_folder(std::move(folder)), m_level(std::move(level))
    {}

    void Run(float lane)
    {
        m_lane = lane;
        // The last lane may have left a place far down the road here, which would blind this one
        // up to there.
        m_seesFrom = 0.0f;
        m_game.EnterRun(m_level);
        MakeInvincible();
        const Ref<WorldManager> world = SteppedGame::World();
        const Ref<PlayerMovement> player = world->m_playerMovement;
        const int target = world->m_levelDefinitionHeader->m_targetDistance;
        // A target of 500 ends the run past 498.
        const float end = target > 0 ? static_cast<float>(target) - 2.0f : LongestEndless;
        player->SetSpeedOverride(Speed);
        float best = 0.0f;
        int rest = 0;
        for (int frame = 0; frame < LongestRoad; ++frame)
        {
            SteppedGame::ClearTheRoad();
            const Vector3 place = Place();
            if (place.z > end)
                break;
            // Full input from a metre away, less the nearer the lane is, so that the player
            // settles on it instead of swinging about: for lane 5, 1 at x = 3.5 and 0.3 at x =
            // 4.7.
            player->SetHorizontalInputOverride(std::clamp(lane - place.x, -1.0f, 1.0f));
            m_game.Step();
            const bool rides = player->OnVehicle();
            rides ? LookAroundVehicle(*player->Vehicle()) : LookAroundPlayer();
            // Counts the frames in a row that gain no more than 0.15 m on the farthest place so
            // far. It has to come before best is raised, or no frame would ever show a gain.
            rest = Place().z > best + 0.15f ? 0 : rest + 1;
            best = std::max(best, Place().z);
            // That is nine frames without headway. On a vehicle, at a mounted gun or with the
            // movement disabled, standing still need not mean that something is in the way.
            if (rest > 8 && player->Enabled() && !rides && !player->IsOperatingMountedGun())
            {
                TellWhatStops();
                // Asked for again, because TellWhatStops may have stepped the game for a picture.
                const Vector3 stuck = Place();
                // Lifted over the obstacle and set down 3 m on, so that one thing in the way does
                // not end the lane.
                player->Transform().SetPosition({stuck.x, stuck.y + 0.6f, stuck.z + 3.0f});
                // The player may land inside what stopped them, which would then be reported as
                // run through.
                m_seesFrom = stuck.z + 12.0f; // until it is behind
                rest = 0;
            }
        }
        m_game.LeaveRun();
    }

private:
    static Vector3 Place() { return SteppedGame::World()->m_playerPhysics->Transform().Position(); }

    void Tell(const std::string& kind, const std::string& thing)
    {
        // A new entry starts at zero. Later meetings only count, as the same thing is met frame
        // after frame.
        int& times = Known()[kind + " " + thing];
        if (++times > 1)
            return;
        const Vector3 place = Place();
        std::printf("%-8s %-60s %s lane %4.1f at %5.1f %6.1f\n", kind.c_str(), thing.c_str(), m_level.c_str(),
                    double{m_lane}, double{place.x}, double{place.z});
        std::fflush(stdout);
        if (m_folder.empty())
            return;
        // Almost at a standstill while the frames for the picture are stepped, so that it shows
        // the place where the thing was met. The speed is set back below.
        SteppedGame::World()->m_playerMovement->SetSpeedOverride(0.01f);
        Picture::SetDrawing(true);
        m_game.Step(3);
        std::string file = thing;
        // A slash in a name would otherwise be taken for a folder.
        std::ranges::replace(file, '/', '-');
        m_game.SavePicture(base::Format("{0}/{1} {2} {3}.png", m_folder, kind, file, m_level));
        Picture::SetDrawing(false);
        SteppedGame::World()->m_playerMovement->SetSpeedOverride(Speed);
    }

    void TellWhatStops()
    {
        const Vector3 place = Place();
        std::array<PhysicsHit, 32> hits;
        std::string thing = "nothing";
        // Tried at both heights, the lower one last. As nearest starts afresh for each, a hit at
        // 0.6 m replaces whatever was found at 1.4 m.
        for (const float height : {1.4f, 0.6f})
        {
            const int count =
                Physics::CastSphere(hits, place + Vector3::Up() * height, 0.35f, Vector3::Forward(), 1.0f);
            // Beyond the 1 m of the cast, so that the first hit that counts is always taken.
            float nearest = 10.0f;
            for (const PhysicsHit& hit : std::span(hits).first(static_cast<size_t>(count)))
            {
                const SceneObject* object = hit.Object();
                // Triggers stop nobody, and the player's own colliders lie where the cast begins.
                if (hit.collider->IsTrigger() || object->IsBelow(SteppedGame::World()->m_playerPhysics.get()) ||
                    hit.distance > nearest)
                    continue;
                nearest = hit.distance;
                thing = NameOf(*object);
            }
        }
        Tell("stopped", thing);
    }

    /// By its model, which many stretches share.
    static std::string NameOf(const SceneObject& object)
    {
        const auto* form = object.GetComponentInChildren<Renderer>();
        return form && form->SharedMesh() ? form->SharedMesh()->Name() : object.Name();
    }

    // Visits what is in the picture and looks solid, apart from the player, what they can jump
    // over and what changes its shape. With but, everything below that object is left out too; it
    // may be null.
    template <typename Visitor>
    static void ForEachSolidThing(const SceneObject* but, Visitor&& visit)
    {
        const SceneObject* player = SteppedGame::World()->m_playerPhysics.get();
        for (Renderer* renderer : Renderer::All())
        {
            const SceneObject* object = renderer->GetObject();
            const bool isJumped = object->HasTag(Constants::TagJumpable);
            if (!renderer->SharedMesh() || renderer->ChangesShape() || isJumped || object->IsBelow(player) ||
                (but && object->IsBelow(but)))
                continue;
            const RenderItem* item = renderer->CurrentItem();
            // Things without a material count as solid.
            const bool isClear =
                renderer->SharedMaterial() && renderer->SharedMaterial()->Order() >= ShaderText::Transparent;
            if (item && item->inPicture && !isClear)
                visit(*item, *object);
        }
    }

    void LookAroundPlayer()
    {
        const Vector3 feet = Place();
        // Still too near to the last thing that stopped the player.
        if (feet.z < m_seesFrom)
            return;
        const Vector3 eyes = Camera::Main()->Transform().Position(); // thrown about by what one brushes past
        ForEachSolidThing(nullptr, [&](const RenderItem& item, const SceneObject& object) {
            // The eyes come first: a thing they are in is not reported for the body as well. The
            // body is tried at two heights, 1.2 m and 0.75 m.
            if (Touches(item, eyes, 0.15f))
                Tell("eyes in", NameOf(object));
            else if (Touches(item, feet + Vector3::Up() * 1.2f, 0.12f) ||
                     Touches(item, feet + Vector3::Up() * 0.75f, 0.12f))
                Tell("body in", NameOf(object));
        });
        // Leaves need a round of their own, since Touches lets everything soft pass.
        for (Renderer* renderer : Renderer::All())
        {
            const Material* material = renderer->SharedMaterial();
            if (!material || !material->Name().starts_with("Leaves"))
                continue;
            const RenderItem* item = renderer->CurrentItem();
            if (item && item->inPicture && HangsBefore(*item, eyes, feet.y))
                Tell("leaves", NameOf(*renderer->GetObject()));
        }
    }

    void LookAroundVehicle(const SceneObject& vehicle)
    {
        const Vector3 seat = Place();
        // Nine points, 1.5 m ahead of the seat, stand for the front of the vehicle: three across
        // its width at three heights. The vehicle itself is left out, or it would be found at
        // once.
        ForEachSolidThing(&vehicle, [&](const RenderItem& item, const SceneObject& object) {
            for (const float aside : {-0.9f, 0.0f, 0.9f})
                for (const float up : {-0.4f, 0.8f, 1.7f})
                    if (Touches(item, seat + Vector3(aside, up, 1.5f), 0.25f))
                        Tell("drives", NameOf(object));
        });
    }

public:
    /// How often each was met, on all roads.
    static std::map<std::string, int>& Known()
    {
        static std::map<std::string, int> known;
        return known;
    }

private:
    SteppedGame& m_game;
    std::string m_folder;
    std::string m_level;
    float m_lane = 0.0f;
    // LookAroundPlayer reports nothing before this z.
    float m_seesFrom = 0.0f;
};

} // namespace

int main(int count, char** arguments)
{
    const std::string folder = count > 1 ? arguments[1] : "";
    // Without a folder there are no pictures, so no display is needed.
    SteppedGame game({.display = folder.empty() ? EngineSettings::Display::None : EngineSettings::Display::OffScreen,
                      .width = 640,
                      .height = 360,
                      .frame = PhoneFrame});
    // Off except while Tell takes a picture, as drawing every frame would only take time.
    Picture::SetDrawing(false);
    game.StartMenus();
    // The levels begin at the third argument. std::min keeps the range empty, not reversed, if
    // there is not even a folder.
    std::vector<std::string> roads(arguments + std::min(count, 2), arguments + count);
    if (roads.empty())
        roads = ShippedRoads();
    for (const std::string& level : roads)
    {
        Road road(game, folder, level);
        for (const float lane : Lanes)
            road.Run(lane);
        // To stderr, so that the progress stays out of a report sent to a file.
        std::fprintf(stderr, "%s done\n", level.c_str());
    }
    // Sorted by kind and then by name, as the keys begin with the kind.
    for (const auto& [thing, times] : Road::Known())
        std::printf("%5d %s\n", times, thing.c_str());
}
