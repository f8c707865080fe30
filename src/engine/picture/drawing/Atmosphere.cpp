/*
 * Places clouds and fog banks by hashing their number or grid cell, so that the same input gives
 * the same shapes again without any stored state. Clouds are built once, on the first draw, and
 * stay in a vertex buffer. Banks are worked out anew on each call into m_banks; the returned
 * reference shows that one list, which the next call overwrites.
 */
#include "engine/picture/drawing/Atmosphere.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/RenderView.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/picture/drawing/VertexAttribute.h"

#include <cmath>

namespace engine
{

namespace
{

constexpr int Clouds = 32;
constexpr int CloudPieces = 9;
constexpr float CloudDistance = 480.0f; // metres; only the angle counts

constexpr float BankCell = 16.0f;  // metres; each holds one bank
constexpr int BankReach = 5;       // cells in each direction
constexpr float WindSpeed = 0.35f; // metres a second

/// The same number for the same input, from 0 to 1: the air must not use up the game's random numbers.
float Chance(int a, int b)
{
    uint32_t hash = static_cast<uint32_t>(a) * 0x9e3779b1u ^ static_cast<uint32_t>(b) * 0x85ebca77u;
    hash = (hash ^ hash >> 15) * 0x2c1b3c6du;
    hash ^= hash >> 13;
    // 24 bits fit a float exactly, and dividing by the largest value lets both 0 and 1 occur.
    return static_cast<float>(hash & 0xffffff) / static_cast<float>(0xffffff);
}

// Goes to the vertex buffer as it is. Opacity and brightness are read as one attribute of two
// floats, so they must stay next to each other in this order.
struct CloudCorner
{
    Vector3 direction; // times the distance
    float opacity;
    float brightness; // between the dark and the bright colour of clouds
};

} // namespace

// Each cloud is a strip of 9 quads with 6 corners each, which makes 32 * 9 * 6 = 1728 corners in
// all.
void Atmosphere::MakeClouds()
{
    std::vector<CloudCorner> corners;
    for (int cloud = 0; cloud < Clouds; ++cloud)
    {
        const auto chance = [&](int what) { return Chance(cloud, what); };
        // Every cloud has a sector of 360 / 32 = 11.25 degrees to itself and lies somewhere within
        // it, so they spread all around. Cloud 8 with a chance of 0.5 is turned by 95.625 degrees.
        const Quaternion turn = Quaternion::Euler(0, 360.0f * (static_cast<float>(cloud) + chance(0)) / Clouds, 0);
        // Against the distance of 480 this puts the middle line about 5 to 22 degrees above the
        // horizon.
        const float height = Lerp(45, 190, chance(1));
        const float width = Lerp(180, 420, chance(2));
        const float thickness = Lerp(5, 15, chance(3));
        const float opacity = Lerp(0.44f, 1.0f, chance(4));
        const float brightness = Lerp(0.1f, 0.6f, chance(5));
        const auto corner = [&](int piece, bool top) {
            const float share = static_cast<float>(piece) / CloudPieces;
            // Zero at both ends and greatest in the middle, so the strip tapers off on either
            // side.
            const float swell = base::Sin(share * Pi);
            // Depends only on cloud, piece and edge: the right side of one quad gets the same
            // corners as the left side of the next, and no gap opens. The factor 64 exceeds the 10
            // corner positions, so clouds don't share these numbers.
            const float ragged = Chance(cloud * 64 + piece, top);
            // The underside is much flatter than the top. With a thickness of 10 and a swell of 1
            // the top rises by 5.5 to 10 and the underside sinks by 1.1 to 2.2.
            const float y =
                top ? thickness * swell * Lerp(0.55f, 1, ragged) : -thickness * 0.22f * swell * Lerp(0.5f, 1, ragged);
            return CloudCorner{turn * Vector3((share - 0.5f) * width, height + y, CloudDistance),
                               opacity * (top ? 1.0f : 0.35f), brightness};
        };
        for (int piece = 0; piece < CloudPieces; ++piece)
        {
            const CloudCorner quad[] = {corner(piece, false), corner(piece, true), corner(piece + 1, true),
                                        corner(piece + 1, false)};
            for (const int index : {0, 1, 2, 0, 2, 3})
                corners.push_back(quad[index]);
        }
    }
    m_cloudCornerCount = static_cast<GLsizei>(corners.size());
    m_clouds.Create();
    glBindVertexArray(m_clouds.Name());
    m_cloudCorners.Create();
    glBindBuffer(GL_ARRAY_BUFFER, m_cloudCorners.Name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(CloudCorner)), corners.data(),
                 GL_STATIC_DRAW);
    DescribeAttribute<CloudCorner>(0, 3, GL_FLOAT, offsetof(CloudCorner, direction));
    DescribeAttribute<CloudCorner>(1, 2, GL_FLOAT, offsetof(CloudCorner, opacity));
}

void Atmosphere::DrawClouds(PassStateSwitch& state, uint32_t keywords, const ShaderValues& globals)
{
    if (!m_clouds.Exists())
        MakeClouds();
    const Shader& shader = Shader::BuiltIn("Sky");
    const int pass = shader.FindPass("Clouds");
    // A shader without this pass draws no clouds.
    if (pass < 0)
        return;
    const ShaderProgram* program = shader.Program(pass, keywords);
    program->Use();
    state.Apply(shader.State(pass));
    const ShaderValues* sources[] = {&globals};
    program->Apply(sources);
    glBindVertexArray(m_clouds.Name());
    glDrawArrays(GL_TRIANGLES, 0, m_cloudCornerCount);
}

const RenderSprites& Atmosphere::FogBanks(const RenderWorld& world, const RenderView& view)
{
    const SceneLook& look = world.look;
    m_banks.sprites.clear();
    m_banks.fadePower = 1.5f;
    m_banks.fogged = 0.4f;
    const float reach = BankCell * BankReach;
    m_banks.bounds = {view.position, {reach, reach, reach}};

    // The whole grid moves along x with the wind, so the camera's cell is sought with the drift
    // taken off and each bank keeps its numbers while it travels. After 100 seconds the drift is
    // 35 metres: a camera at x = 40 is in cell 0, whose bank lies between 35 and 51.
    const float drift = world.time * WindSpeed;
    const int middleX = static_cast<int>(std::floor((view.position.x - drift) / BankCell));
    const int middleZ = static_cast<int>(std::floor(view.position.z / BankCell));
    const uint32_t colour = look.fogBanks.colour.Packed() & 0xffffff;
    for (int z = middleZ - 1; z <= middleZ + BankReach; ++z)
        for (int x = middleX - 2; x <= middleX + 2; ++x)
        {
            // The factor 31 is larger than the number of chances taken, so neighbours along x
            // don't share any.
            const auto chance = [&](int what) { return Chance(x * 31 + what, z); };
            Billboard bank;
            bank.position = {(static_cast<float>(x) + chance(0)) * BankCell + drift,
                             look.heightFogGround + Lerp(0.1f, 0.9f, chance(1)),
                             (static_cast<float>(z) + chance(2)) * BankCell};
            // Nearness and distance both fade a bank: it is invisible up to 8 metres, full from 16
            // to 64 and gone at 80. At 12 or at 72 metres it has half its opacity.
            const float away = Distance(bank.position, view.position);
            // Nobody walks into a wall of fog, and none appears from nowhere.
            const float near = Clamp01((away - 8.0f) / 8.0f);
            const float far = Clamp01((reach - away) / BankCell);
            const float opacity = Lerp(0.1f, 0.26f, chance(3)) * look.fogBanks.strength * near * far;
            if (opacity < 0.01f)
                continue;
            bank.width = Lerp(12, 26, chance(4));
            bank.height = Lerp(1.6f, 3.4f, chance(5));
            bank.noise = 1.0f + 8.0f * chance(6);
            // The opacity takes the top byte, which the mask on the colour left free: 0.2 becomes
            // 51.
            bank.colour = colour | static_cast<uint32_t>(opacity * 255.0f) << 24;
            m_banks.sprites.push_back(bank);
        }
    return m_banks;
}

} // namespace engine
