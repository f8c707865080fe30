/*
 * Reads a model's JSON file and the files it includes into one flat Blueprint of nodes and painted
 * faces. ReadFile sets up names and nodes before it reads parts; each part then passes through its
 * repeats and its mirrored side to become a group, an included file or a shape. Site is copied on
 * the way down, so that placement, style and seed reach what is nested but not its neighbours,
 * whereas nodes and faces gather in the reader. Random draws come from seeds that follow from a
 * part's place in the file.
 */
#include "pack/meshes/PartReader.h"

#include "engine/maths/Numbers.h"
#include "pack/meshes/FileReader.h"
#include "pack/meshes/ShapeReader.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <utility>

namespace pack
{

using engine::Matrix4;
using engine::Quaternion;
using engine::Vector3;

namespace
{

// A file may include itself as long as a "when" ends it within this depth.
constexpr int DeepestInclude = 24;
constexpr size_t MostFaces = 200'000;
constexpr const char* Ending = ".mesh.json";
constexpr uint64_t ColourStream = 7; // keeps colours as they are when a part's formulas draw more numbers

/// How a part looks; parts in a group take it from the group unless they say otherwise.
struct Style
{
    std::vector<Vector3> colours{Vector3(0.216f, 0.216f, 0.216f)};
    std::optional<Vector3> tip; // the colour goes over to this towards the part's top
    float variation = 0.05f;
    float glow = 0.0f;
    float gloss = 0.0f;
    float ground = 0.0f;
    std::optional<std::pair<float, float>> sway; // metres from the root, at the part's foot and at its top
    bool shaded = true;
    bool twoSided = false;
    int furthestLevel = -1;
};

/// Where a part stands: the node that carries it, and the way from the part's space to the node's.
struct Site
{
    int node = -1;
    Matrix4 placement;
    Matrix4 nodeFrame;   // size and side of the nodes of this file
    bool onLeft = false; // mirrored an odd number of times: right is left
    Style style;
    uint64_t seed = 0;
    int depth = 0;
};

/// "hand_R" on the left side is "hand_L".
std::string OnSide(std::string name, bool onLeft)
{
    // Names without such an ending stay as they are, so mirroring a node "tail" fails, because its
    // twin asks for the same name.
    if (onLeft && (name.ends_with("_L") || name.ends_with("_R")))
        name.back() = name.back() == 'L' ? 'R' : 'L';
    return name;
}

/// The order seen from behind. The first corner stays, so that a bent face folds along the same edge on both sides.
template <typename Values>
void TurnOver(Values& ofCorners)
{
    // Corners 0 1 2 3 become 0 3 2 1. An empty list has no first corner to step over.
    if (!ofCorners.empty())
        std::reverse(ofCorners.begin() + 1, ofCorners.end());
}

double SideOf(const Site& site)
{
    return site.onLeft ? -1 : 1;
}

const Matrix4& Mirror()
{
    static const Matrix4 s_mirror = Matrix4::Scale({-1, 1, 1});
    return s_mirror;
}

// The volume that the unit cube takes on, negative when the matrix mirrors: a scale of 2, 3, 4
// gives 24, and Mirror() gives -1.
float Determinant(const Matrix4& m)
{
    const Vector3 x = m.TransformDirection(Vector3::Right());
    const Vector3 y = m.TransformDirection(Vector3::Up());
    const Vector3 z = m.TransformDirection(Vector3::Forward());
    return Dot(Cross(x, y), z);
}

class ModelReader
{
public:
    ModelReader(const ReadText& read, int level) : m_files(read), m_level(level) {}

    // Works once for each reader, as it moves the result out and leaves the node names behind.
    // Settings are read from the outermost file alone; it has no caller, so an empty scope stands
    // in.
    Blueprint Read(const std::string& path)
    {
        const Json& file = m_files.Load(path, path);
        Dice dice(0);
        Scope none(dice);
        ReadSettings(file, path, none);
        ReadFile(file, path, none, nullptr, {}, Site());
        m_result.files = m_files.Paths();
        return std::move(m_result);
    }

private:
    /// What holds for a whole model and not for a piece of it.
    void ReadSettings(const Json& file, const std::string& path, const Scope& scope)
    {
        Entry entry(file, scope, path);
        m_result.isPiece = entry.Flag("piece", false);
        m_result.dropsHidden = entry.Flag("dropHidden", true);
        m_result.castsShadow = entry.Flag("castsShadow", true);
        m_result.isStill = entry.Flag("still", false);
        // Each height adds one level to the finest, so the default makes three and an empty list
        // leaves one. SmallestPart in MeshBuilder.cpp has entries for no more than four heights.
        if (const Json* levels = entry.Find("levels"))
            m_result.levelHeights = ReadNumbers(*levels, scope, entry.Place("levels"), 0, 4);
        else
            m_result.levelHeights = {0.25f, 0.08f};
        if (const Json* occlusion = entry.Find("occlusion"))
        {
            Entry settings(*occlusion, scope, entry.Place("occlusion"));
            m_result.occlusionReach = static_cast<float>(settings.Number("reach", m_result.occlusionReach));
            m_result.occlusionStrength = static_cast<float>(settings.Number("strength", m_result.occlusionStrength));
            m_result.standsOnGround = settings.Flag("ground", true);
            settings.CheckNothingLeft();
        }
    }

    // The order matters: nodes are worked out with the names set before them, and parts need both
    // names and nodes. The file's scope has no parent, so the caller's names do not leak in; they
    // are only passed to ReadValues together with "with". The site is a copy, so the frame that
    // ReadNodes sets holds for this file and what is nested in it.
    void ReadFile(const Json& file, const std::string& path, const Scope& caller, const Json* with,
                  const std::string& withPlace, Site site)
    {
        if (site.depth > DeepestInclude)
            Fail(path, "includes itself without end");
        Dice dice(site.seed);
        Scope scope(dice);
        Entry entry(file, scope, path);
        // Looked up only so that CheckNothingLeft knows them; in an included file they have no
        // effect.
        for (const char* setting : {"piece", "dropHidden", "castsShadow", "still", "levels", "occlusion", "about"})
            entry.Find(setting);

        scope.Set("level", static_cast<double>(m_level));
        scope.Set("side", SideOf(site));
        ReadValues(entry.Find("values"), entry.Place("values"), scope, caller, with, withPlace);
        if (entry.Has("uses"))
        {
            const std::string used = RelativePath(path, entry.Text("uses") + Ending);
            const Json& formulas = m_files.Load(used, entry.Place("uses"));
            // Nothing but the formulas is taken from a used file, and this file's own are read
            // after them.
            ReadFormulas(formulas.contains("formulas") ? &formulas["formulas"] : nullptr, used, scope);
        }
        ReadFormulas(entry.Find("formulas"), entry.Place("formulas"), scope);
        if (const Json* nodes = entry.Find("nodes"))
            ReadNodes(*nodes, entry.Place("nodes"), scope, site);
        if (const Json* parts = entry.Find("parts"))
            ReadParts(*parts, entry.Place("parts"), scope, site, path);
        entry.CheckNothingLeft();
    }

    void ReadNodes(const Json& nodes, const std::string& place, const Scope& scope, Site& site)
    {
        if (!nodes.is_object())
            Fail(place, "an object {…} belongs here");
        // Nodes have no scale of their own, so the cube root of the volume makes one even size: a
        // scale of 1, 1, 8 counts as 2. The site belongs to ReadFile, so the parts read next see
        // this frame.
        site.nodeFrame = Matrix4::Scale(Vector3::One() * std::cbrt(std::abs(Determinant(site.placement))));
        if (site.onLeft)
            site.nodeFrame = Mirror() * site.nodeFrame;
        const Site outside = site;
        for (const auto& [name, node] : nodes.items())
        {
            Entry entry(node, scope, place + "." + name);
            entry.Find("about");
            const std::string parent = entry.Text("in");
            const Vector3 position = entry.Vector("at");
            const Quaternion rotation = Quaternion::Euler(entry.Vector("turn"));
            const bool mirrored = entry.Flag("mirrored", false);
            entry.CheckNothingLeft();
            AddNode(name, parent, position, rotation, outside, entry.Place());
            if (mirrored)
            {
                // Flips the side rather than setting it: a twin inside a mirrored file is on the
                // right again.
                Site twin = outside;
                twin.onLeft = !twin.onLeft;
                twin.placement = twin.placement * Mirror();
                twin.nodeFrame = twin.nodeFrame * Mirror();
                AddNode(name, parent, position, rotation, twin, entry.Place());
            }
        }
    }

    /// A node's space is mirrored and sized like the file it comes from, and its own placement follows suit.
    void AddNode(const std::string& name, const std::string& parent, const Vector3& position,
                 const Quaternion& rotation, const Site& site, const std::string& place)
    {
        ModelNode node;
        node.name = OnSide(name, site.onLeft);
        if (m_nodes.contains(node.name))
            Fail(place, "there is a node \"" + node.name + "\" already");
        // Below a parent, the file's position is already counted and only size and side remain. In
        // a file placed at x = 3 with size 2, a node at (0, 1, 0) lands at (3, 2, 0), but at (0,
        // 2, 0) when it has a parent.
        const Matrix4& frame = parent.empty() ? site.placement : site.nodeFrame;
        node.parent = parent.empty() ? site.node : FindNode(OnSide(parent, site.onLeft), place);
        node.position = frame.TransformPoint(position);
        // Frame and inverse cancel the even size and the mirroring, which a quaternion cannot
        // hold: on a mirrored side, a turn of 30 degrees about y comes out as -30.
        const Matrix4 turned = frame * Matrix4::TRS({}, rotation, Vector3::One()) * site.nodeFrame.Inverse();
        node.rotation = Quaternion::LookRotation(turned.TransformDirection(Vector3::Forward()),
                                                 turned.TransformDirection(Vector3::Up()));
        // Entered only after the parent was looked up, so that a node cannot be its own parent.
        m_nodes[node.name] = static_cast<int>(m_result.nodes.size());
        m_result.nodes.push_back(std::move(node));
    }

    int FindNode(const std::string& name, const std::string& place) const
    {
        // Covers the nodes of all files read so far, so an included file can name those of the
        // file around it.
        const auto found = m_nodes.find(name);
        if (found == m_nodes.end())
            Fail(place, "there is no node \"" + name + "\" up to here");
        return found->second;
    }

    void ReadParts(const Json& parts, const std::string& place, const Scope& scope, const Site& site,
                   const std::string& path)
    {
        if (!parts.is_array())
            Fail(place, "a list […] belongs here");
        for (size_t i = 0; i < parts.size(); ++i)
        {
            Site own = site;
            // Each part has its own seed, so more draws in one leave its neighbours alone; a part
            // inserted into the list does shift the seeds of those after it.
            own.seed = Dice::SeedBelow(site.seed, i);
            ReadRepeats(parts[i], place + "[" + std::to_string(i) + "]", scope, own, path);
        }
    }

    void ReadRepeats(const Json& part, const std::string& place, const Scope& scope, const Site& site,
                     const std::string& path)
    {
        Dice dice(site.seed);
        Scope counters(dice, &scope);
        const Json* repeat = part.is_object() && part.contains("repeat") ? &part["repeat"] : nullptr;
        if (!repeat)
            return ReadSides(part, place, counters, site, path);
        if (!repeat->is_object() || repeat->size() != 1)
            Fail(place + ".repeat", "repeats look like {\"i\": 5}");

        const std::string& counter = repeat->begin().key();
        // Read with the outer names, as the counter does not exist yet. A fraction counts up: 2.5
        // gives i = 0, 1 and 2, while zero or less gives no part.
        const double count = ReadNumber(repeat->begin().value(), scope, place + ".repeat");
        for (int i = 0; i < count; ++i)
        {
            Site own = site;
            own.seed = Dice::SeedBelow(site.seed, static_cast<uint64_t>(i));
            Dice ownDice(own.seed);
            Scope ownScope(ownDice, &scope);
            ownScope.Set(counter, static_cast<double>(i));
            ReadSides(part, place, ownScope, own, path);
        }
    }

    // Reads the part as it stands and, if it is mirrored, once more as its twin. The mirror goes
    // in before the part's own placement and so flips it within its group: a part at x = 0.3 gets
    // a twin at x = -0.3.
    void ReadSides(const Json& part, const std::string& place, Scope& scope, const Site& site, const std::string& path)
    {
        Entry entry(part, scope, place);
        const bool mirrored = entry.Flag("mirrored", false);
        ReadPart(part, place, scope, site, path);
        if (!mirrored)
            return;
        Site twin = site;
        twin.onLeft = !twin.onLeft;
        twin.placement = twin.placement * Mirror();
        twin.nodeFrame = twin.nodeFrame * Mirror();
        // A seed of its own, so that the twin does not simply repeat the draws of the first side.
        twin.seed = Dice::SeedBelow(site.seed, 0);
        Dice dice(twin.seed);
        Scope twinScope(dice, &scope);
        twinScope.Set("side", SideOf(twin));
        ReadPart(part, place, twinScope, twin, path);
    }

    void ReadPart(const Json& part, const std::string& place, Scope& scope, Site site, const std::string& path)
    {
        Entry entry(part, scope, place);
        for (const char* done : {"repeat", "mirrored", "about"})
            entry.Find(done);
        // Comes before "when", so that the condition can use these names.
        if (const Json* names = entry.Find("let"))
            ReadValues(names, entry.Place("let"), scope, scope, nullptr, {});
        // A part that is left out returns before its other entries are read, so they are not
        // checked either.
        if (!entry.Flag("when", true))
            return;
        // Has to come before the placement: it swaps the group's placement for the node's frame,
        // and the part's own is then measured from the node.
        ReadNode(entry, site);
        ReadStyle(entry, site.style);
        site.placement = site.placement * ReadPlacement(entry);

        // "parts" goes before "from", and "from" before a shape; a "from" beside "parts" is not
        // looked up and is left for CheckNothingLeft.
        if (const Json* parts = entry.Find("parts"))
            ReadParts(*parts, entry.Place("parts"), scope, site, path);
        else if (entry.Has("from"))
            Include(entry, scope, site, path);
        else
            AddShape(entry, site);
        entry.CheckNothingLeft();
    }

    void ReadNode(Entry& entry, Site& site)
    {
        const std::string name = entry.Text("node");
        if (name.empty())
            return;
        site.node = FindNode(OnSide(name, site.onLeft), entry.Place("node"));
        site.placement = site.nodeFrame;
    }

    // The style comes in as the group's, so a missing entry falls back on the inherited value.
    static void ReadStyle(Entry& entry, Style& style)
    {
        if (entry.Has("colour"))
            style.colours = entry.Colours("colour");
        if (style.colours.empty())
            Fail(entry.Place("colour"), "at least one colour belongs here");
        if (const Json* tip = entry.Find("tip"))
            style.tip = ReadColour(*tip, entry.Names(), entry.Place("tip"));
        style.variation = static_cast<float>(entry.Number("vary", style.variation));
        style.glow = static_cast<float>(entry.Number("glow", style.glow));
        style.gloss = static_cast<float>(entry.Number("gloss", style.gloss));
        style.ground = static_cast<float>(entry.Number("flat", style.ground));
        if (entry.Has("sway"))
            style.sway = ReadSway(entry);
        style.shaded = entry.Flag("shaded", style.shaded);
        style.twoSided = entry.Flag("twoSided", style.twoSided);
        style.furthestLevel = static_cast<int>(entry.Number("furthest", style.furthestLevel));
    }

    /// A height, or the distances of foot and top.
    static std::pair<float, float> ReadSway(Entry& entry)
    {
        const Json& json = *entry.Find("sway");
        // A single number keeps the foot still: 0.3 gives 0 at the foot and 0.3 at the top.
        if (!json.is_array())
            return {0.0f, static_cast<float>(entry.Number("sway", 0))};
        const std::vector<float> ends = ReadNumbers(json, entry.Names(), entry.Place("sway"), 2, 2);
        return {ends[0], ends[1]};
    }

    static Matrix4 ReadPlacement(Entry& entry)
    {
        const Vector3 position = entry.Vector("at");
        const Quaternion rotation = Quaternion::Euler(entry.Vector("turn"));
        Vector3 scale = Vector3::One();
        if (const Json* json = entry.Find("scale"))
            scale = json->is_array() ? ReadVector(*json, entry.Names(), entry.Place("scale"))
                                     : scale * static_cast<float>(entry.Number("scale", 1));
        return Matrix4::TRS(position, rotation, scale);
    }

    void Include(Entry& entry, const Scope& scope, Site site, const std::string& path)
    {
        const std::string included = RelativePath(path, entry.Text("from") + Ending);
        const Json& file = m_files.Load(included, entry.Place("from"));
        ++site.depth;
        // A given seed starts from 0 and not from the site, so the included file draws the same
        // wherever it stands; without one, the draws depend on the place of the part.
        if (entry.Has("seed"))
            site.seed = Dice::SeedBelow(0, static_cast<uint64_t>(entry.Number("seed", 0)));
        ReadFile(file, included, scope, entry.Find("with"), entry.Place("with"), site);
    }

    void AddShape(Entry& entry, const Site& site)
    {
        const PaintedShape shape = ReadShape(entry, m_level);
        const size_t first = m_result.faces.size();
        if (first + shape.faces.size() > MostFaces)
            Fail(entry.Place(), "the model has more than " + std::to_string(MostFaces) + " faces");

        // Foot and top are found in the shape's own space, but the size includes the part's scale,
        // as AddFaces compares it with the whole model.
        const engine::Bounds ownBounds = BoundsOf(shape.faces, Matrix4::Identity());
        const float size = BoundsOf(shape.faces, site.placement).Size().Length();
        Dice dice(Dice::SeedBelow(site.seed, ColourStream));
        for (size_t i = 0; i < shape.faces.size(); ++i)
        {
            const float variation = site.style.variation;
            // One factor for the whole face: a variation of 0.05 gives 0.95 to 1.05.
            const float shade = 1 + static_cast<float>(dice.Between(-variation, variation));
            PaintedFace face = Painted(shape.faces[i], site, ownBounds, shade);
            // Colours that a shape brings along, one for each face, replace both band and tip.
            if (!shape.colours.empty())
                face.cornerColours = {shape.colours[i] * shade};
            face.partSize = size;
            m_result.faces.push_back(face);
            if (!site.style.twoSided)
                continue;
            // The front is stored already; the same face is now turned to serve as its back. The
            // three lists turn together, so that each corner keeps its colour and sway.
            TurnOver(face.corners);
            TurnOver(face.cornerColours);
            TurnOver(face.cornerSways);
            m_result.faces.push_back(std::move(face));
        }
    }

    // Starts at the first corner, so that the default box does not widen the result; a shape
    // without corners gives that default box.
    static engine::Bounds BoundsOf(const Shape& shape, const Matrix4& placement)
    {
        engine::Bounds bounds;
        bool isFirst = true;
        for (const Face& face : shape)
            for (const Vector3& corner : face.corners)
            {
                const Vector3 placed = placement.TransformPoint(corner);
                if (std::exchange(isFirst, false))
                    bounds = {placed, {}};
                bounds.Encapsulate(placed);
            }
        return bounds;
    }

    static PaintedFace Painted(const Face& face, const Site& site, const engine::Bounds& bounds, float shade)
    {
        const Style& style = site.style;
        PaintedFace painted;
        painted.node = site.node;
        painted.glow = style.glow;
        painted.gloss = style.gloss;
        painted.ground = style.ground;
        painted.shaded = style.shaded;
        painted.furthestLevel = style.furthestLevel;

        // Bands out of range take the nearest colour: with three colours, -1 takes the first and 5
        // the last. The list must not be empty, which ReadStyle sees to.
        const size_t band = std::min(static_cast<size_t>(std::max(face.band, 0)), style.colours.size() - 1);
        const Vector3 colour = style.colours[band] * shade;
        if (!style.tip)
            painted.cornerColours.push_back(colour);
        for (const Vector3& corner : face.corners)
        {
            painted.corners.push_back(site.placement.TransformPoint(corner));
            // Height comes from the corner before placement, so a part lying on its side still
            // sways and changes colour from its own foot to its own top. With a sway of 0.1 to
            // 0.5, a corner halfway up gets 0.3.
            const float height = engine::InverseLerp(bounds.Min().y, bounds.Max().y, corner.y);
            if (style.sway)
                painted.cornerSways.push_back(engine::Lerp(style.sway->first, style.sway->second, height));
            if (style.tip)
                painted.cornerColours.push_back(Lerp(colour, *style.tip * shade, height));
        }
        if (Determinant(site.placement) < 0) // mirrored: the outside would look inward
        {
            // Nodes only turn and move, so the site's placement alone settles the side. All three
            // lists are reversed together to keep each corner's values with it.
            std::reverse(painted.corners.begin(), painted.corners.end());
            std::reverse(painted.cornerColours.begin(), painted.cornerColours.end());
            std::reverse(painted.cornerSways.begin(), painted.cornerSways.end());
        }
        return painted;
    }

    FileReader m_files;
    int m_level;
    Blueprint m_result;
    std::map<std::string, int> m_nodes;
};

} // namespace

Blueprint ReadModel(const std::string& path, const ReadText& read, int level)
{
    // A new reader for each call, since node names left from one level would clash with the same
    // names in the next.
    return ModelReader(read, level).Read(path);
}

} // namespace pack
