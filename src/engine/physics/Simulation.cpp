/*
 * Runs a Bullet world step by step and tells which solid colliders began to touch. Step cuts its
 * time into stretches: before each one the bodies' velocities are noted, then Bullet simulates,
 * then the contact manifolds are compared with the pairs that touched before. Colliders are found
 * through the user pointers of Bullet's shapes, and ContactRules says who may meet and with what
 * friction. Bodies must go through Add first, which sets the flags and groups the rest relies on.
 */
#include "engine/physics/Simulation.h"

#include "engine/physics/Collider.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/PlacedCollider.h"

#include <BulletCollision/BroadphaseCollision/btDbvtBroadphase.h>
#include <BulletCollision/CollisionDispatch/btCollisionDispatcher.h>
#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletCollision/CollisionDispatch/btManifoldResult.h>
#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

#include <cmath>

namespace engine
{

namespace
{

constexpr float LongestStretch = 0.03f; // seconds: physics steps are parted, so that little passes through little
constexpr float LongestStride = 3.0f;   // what something moved by hand covers in a step; more is a jump
// Bullet also keeps contact points for shapes that are merely close, with a distance above 0;
// points farther apart than this do not count as a touch.
constexpr float TouchingDistance = 0.01f;

/// Obstacles and what is moved by hand only meet what falls.
enum Group
{
    // One bit each: Bullet makes a pair only if each body's group is in the other's mask.
    Placed = 1,
    Falling = 2,
};

// The cast is unchecked, so a shape's user pointer must hold a PlacedCollider or be null, which
// means no collider.
PlacedCollider* ColliderOf(const btCollisionShape& shape)
{
    return static_cast<PlacedCollider*>(shape.getUserPointer());
}

/// The collider behind one side of a contact; `child` counts within a shape made of several.
PlacedCollider* ColliderOf(const btCollisionObject& object, int child)
{
    const btCollisionShape& shape = *object.getCollisionShape();
    // Without children the index may count the triangles of a mesh, so it is left aside.
    if (!shape.isCompound())
        return ColliderOf(shape);
    const auto& compound = static_cast<const btCompoundShape&>(shape);
    return child >= 0 && child < compound.getNumChildShapes() ? ColliderOf(*compound.getChildShape(child)) : nullptr;
}

// Climbs from the part that was hit to what it belongs to. A triangle of a mesh is a passing shape
// without a user pointer, and the mesh above it leads to the collider.
PlacedCollider* ColliderOf(const btCollisionObjectWrapper* side)
{
    for (; side; side = side->m_parent)
        if (PlacedCollider* collider = ColliderOf(*side->getCollisionShape()))
            return collider;
    return nullptr;
}

// A shape without a collider of its own passes. For a compound the question is put again for each
// pair of children, through the callbacks set in the constructor.
bool MayMeet(const btCollisionShape* a, const btCollisionShape* b)
{
    const PlacedCollider* first = ColliderOf(*a);
    const PlacedCollider* second = ColliderOf(*b);
    return !first || !second || ContactRules::MayMeet(*first, *second);
}

/// What glides over a flat stretch must not stumble over the edges between its triangles: one that is touched from
/// above, and not run into, pushes straight off its face. Terrain always does: it has no walls.
void SmoothEdges(btManifoldPoint& point, const btCollisionObjectWrapper& glider, const btCollisionObjectWrapper& ground)
{
    constexpr float deepestGlide = 0.1f;
    if (ground.getCollisionShape()->getShapeType() != TRIANGLE_SHAPE_PROXYTYPE)
        return;
    const auto& triangle = static_cast<const btTriangleShape&>(*ground.getCollisionShape());
    const bool isTerrain = ground.getCollisionObject()->getCollisionShape()->getShapeType() == TERRAIN_SHAPE_PROXYTYPE;
    const btTransform& place = glider.getWorldTransform();
    const btVector3 corner = ground.getWorldTransform() * triangle.m_vertices1[0];
    btVector3 normal;
    triangle.calcNormal(normal);
    normal = ground.getWorldTransform().getBasis() * normal;
    // The order of a triangle's corners does not tell which side the glider is on, so the normal
    // is turned: upwards on terrain, elsewhere towards the glider's origin.
    if (normal.dot(isTerrain ? btVector3(0.0f, 1.0f, 0.0f) : place.getOrigin() - corner) < 0.0f)
        normal = -normal;

    const auto& shape = static_cast<const btConvexShape&>(*glider.getCollisionShape());
    // The supporting vertex is sought in the glider's own space, so the direction is turned back
    // by the transposed basis, the inverse of a rotation. The result is the glider's point
    // farthest against the normal.
    const btVector3 lowest = place * shape.localGetSupportingVertex(place.getBasis().transpose() * -normal);
    // The product is that point's height over the triangle's plane. At -0.05 the glider rests on
    // the face and is pushed along its normal; at -0.3 it has run into an edge from the side, and
    // Bullet's normal stays.
    if (isTerrain || normal.dot(lowest - corner) > -deepestGlide)
        point.m_normalWorldOnB = normal;
}

/// Bullet puts the triangle on the second side.
bool AdjustContact(btManifoldPoint& point, const btCollisionObjectWrapper* side0, int, int,
                   const btCollisionObjectWrapper* side1, int, int)
{
    SmoothEdges(point, *side0, *side1);
    const PlacedCollider* first = ColliderOf(side0);
    const PlacedCollider* second = ColliderOf(side1);
    // Replaces the friction that Bullet mixed from the two bodies, because a body made of several
    // colliders has just one value of its own.
    if (first && second)
        point.m_combinedFriction = ContactRules::Friction(first->Owner(), second->Owner());
    return true;
}

/// Room for three times the contacts that a run has at once. By itself Bullet takes five megabytes, for thousands; what
/// finds no room here is allocated singly.
btDefaultCollisionConstructionInfo Reserve()
{
    constexpr int Contacts = 256;
    btDefaultCollisionConstructionInfo reserve;
    reserve.m_defaultMaxPersistentManifoldPoolSize = Contacts;
    reserve.m_defaultMaxCollisionAlgorithmPoolSize = Contacts;
    return reserve;
}

class Dispatcher final : public btCollisionDispatcher
{
public:
    using btCollisionDispatcher::btCollisionDispatcher;

    // Asked before Bullet makes a collision algorithm for an overlapping pair. One that exists
    // already keeps its manifold when the rules change, hence ForgetContacts.
    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override
    {
        return btCollisionDispatcher::needsCollision(a, b) && MayMeet(a->getCollisionShape(), b->getCollisionShape());
    }
};

} // namespace

class Simulation::World final : public btDiscreteDynamicsWorld
{
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    /// Forces work through the whole step, however it is parted.
    template <typename Before, typename After>
    void Advance(float seconds, Before before, After after)
    {
        // 0.05 seconds give ceil(1.666) = 2 stretches of 0.025. The small subtraction keeps a
        // rounding error from adding a stretch to 0.06, and a step of 0 still makes one.
        const int stretches = btMax(1, static_cast<int>(std::ceil(seconds / LongestStretch - 1e-3f)));
        // Turns the way a kinematic body was moved into its speed, once and over the whole step:
        // 0.5 in 0.05 seconds is 10 a second. Done in each stretch, it would give twice that in
        // the first of two and nothing in the second.
        saveKinematicState(seconds);
        // Gravity is added to the total force, which Bullet keeps until clearForces. Added inside
        // the loop, it would count twice in the second stretch.
        applyGravity();
        for (int i = 0; i < stretches; ++i)
        {
            before();
            internalSingleStepSimulation(seconds / static_cast<float>(stretches));
            after();
        }
        clearForces();
    }
};

// The world holds plain pointers to the other members, and the dispatcher one to the
// configuration. The order of the members makes them before their users and destroys them after.
struct Simulation::Parts
{
    btDefaultCollisionConfiguration configuration{Reserve()};
    Dispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    World world{&dispatcher, &broadphase, &solver, &configuration};
};

Simulation::Simulation() : m_parts(std::make_unique<Parts>())
{
    // Bullet has one of each for all worlds; ours ask only the colliders concerned.
    gContactAddedCallback = AdjustContact;
    gCompoundChildShapePairCallback = MayMeet;
    gCompoundCompoundChildShapePairCallback = MayMeet;
    // Bullet now refreshes only the boxes of active bodies, so Move has to refresh the box of the
    // body it places.
    m_parts->world.setForceUpdateAllAabbs(false);
}

// Defined here because the unique_ptr needs the whole of Parts, which the header only declares.
Simulation::~Simulation() = default;

void Simulation::Add(btRigidBody& body)
{
    const bool falls = !body.isStaticOrKinematicObject();
    // Bullet calls AdjustContact only if one of the two bodies has this flag.
    body.setCollisionFlags(body.getCollisionFlags() | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK);
    // Bullet derives no speed for a sleeping kinematic body, so these must stay awake.
    body.forceActivationState(body.isKinematicObject() ? DISABLE_DEACTIVATION : ACTIVE_TAG);
    const bool meets = body.getCollisionShape()->getShapeType() != EMPTY_SHAPE_PROXYTYPE;
    // A falling body gets mask 3, a placed one 2. Placed and falling meet, as 1 & 3 and 2 & 2 are
    // both set; two placed ones do not, as 1 & 2 is 0. This is settled on adding, so a body that
    // changes its kind must be removed and added again.
    const int others = !meets ? 0 : falls ? Placed | Falling : Falling;
    m_parts->world.addRigidBody(&body, falls ? Falling : Placed, others);
}

void Simulation::Remove(btRigidBody& body)
{
    // What sleeps on the body would otherwise hang in the air once it is gone.
    WakeNear(body);
    m_parts->world.removeRigidBody(&body);
}

void Simulation::Move(btRigidBody& body, const btTransform& placement)
{
    // Must come before the new transform is set: WakeNear takes the box from the body's present
    // place, where sleepers may lose their hold.
    if (body.isStaticObject())
        WakeNear(body);
    else
        body.activate();
    // What is moved by hand has the speed that leads from its last place to this one.
    const btVector3 stride = placement.getOrigin() - body.getInterpolationWorldTransform().getOrigin();
    // A kinematic body's interpolation transform stays behind, and Advance makes a speed of the
    // difference: a stride of 2 in 0.02 seconds is 100 a second. After a stride of 5 both
    // transforms agree, and no speed arises to fling others away.
    if (!body.isKinematicObject() || stride.length2() > LongestStride * LongestStride)
        body.setInterpolationWorldTransform(placement);
    body.setWorldTransform(placement);
    m_parts->world.updateSingleAabb(&body);
}

void Simulation::ForgetContacts()
{
    btOverlappingPairCache& pairs = *m_parts->broadphase.getOverlappingPairCache();
    for (int i = 0; i < pairs.getNumOverlappingPairs(); ++i)
    {
        btBroadphasePair& pair = pairs.getOverlappingPairArray()[i];
        // Frees the algorithm and its manifold but leaves the pair in the cache, so the loop's
        // count holds. m_touching is kept too: pairs that go on touching are not told as new.
        pairs.cleanOverlappingPair(pair, &m_parts->dispatcher);
        // What slept on the other may fall now.
        for (const btBroadphaseProxy* side : {pair.m_pProxy0, pair.m_pProxy1})
            static_cast<btCollisionObject*>(side->m_clientObject)->activate();
    }
}

void Simulation::WakeNear(const btRigidBody& body)
{
    struct Waker final : btBroadphaseAabbCallback
    {
        bool process(const btBroadphaseProxy* proxy) override
        {
            auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (!object->isStaticOrKinematicObject())
                object->activate();
            return true;
        }
    };
    // Bodies at rest may hover a little over what carries them. With a top at 1, a sleeper whose
    // box begins at 1.08 is still found.
    const btVector3 reach(0.1f, 0.1f, 0.1f);
    btVector3 min, max;
    body.getAabb(min, max);
    Waker waker;
    m_parts->broadphase.aabbTest(min - reach, max + reach, waker);
}

std::vector<NewContact> Simulation::Step(float seconds)
{
    std::vector<NewContact> contacts;
    m_parts->world.Advance(
        seconds,
        [this] {
            // Noted before the stretch, since afterwards the speeds contain the bounce. The places
            // match Bullet's world array index, by which CollectContacts looks them up. The result
            // of upcast is used unchecked, as Add takes nothing but rigid bodies.
            const btCollisionObjectArray& objects = m_parts->world.getCollisionObjectArray();
            m_velocities.resize(static_cast<size_t>(objects.size()));
            for (int i = 0; i < objects.size(); ++i)
                m_velocities[static_cast<size_t>(i)] = btRigidBody::upcast(objects[i])->getLinearVelocity();
        },
        [&] { CollectContacts(contacts); });
    return contacts;
}

void Simulation::DropForces()
{
    m_parts->world.clearForces();
}

void Simulation::CollectContacts(std::vector<NewContact>& contacts)
{
    // Filled anew for each stretch and swapped in at the end, so a pair that has parted drops out
    // and is told again when it next meets.
    std::unordered_set<uint64_t> touching;
    for (int i = 0; i < m_parts->dispatcher.getNumManifolds(); ++i)
    {
        const btPersistentManifold& manifold = *m_parts->dispatcher.getManifoldByIndexInternal(i);
        if (manifold.getNumContacts() == 0)
            continue;
        const btManifoldPoint& any = manifold.getContactPoint(0);
        const PlacedCollider* first = ColliderOf(*manifold.getBody0(), any.m_index0);
        const PlacedCollider* second = ColliderOf(*manifold.getBody1(), any.m_index1);
        if (!first || !second)
            continue;
        const uint64_t low = btMin(first->Serial(), second->Serial());
        const uint64_t high = btMax(first->Serial(), second->Serial());
        // Serials 3 and 7 give 7 << 32 | 3 whichever side Bullet puts them on.
        const uint64_t pair = high << 32 | low;
        // A known pair stays as long as its manifold has points, however far apart. One told at
        // 0.005 that lifts to 0.015 and settles again is not told twice.
        if (m_touching.contains(pair))
        {
            touching.insert(pair);
            continue;
        }

        NewContact contact;
        contact.first = &first->Owner();
        contact.second = &second->Owner();
        // Bullet keeps at most four points in a manifold, which is the room in the contact.
        for (int j = 0; j < manifold.getNumContacts(); ++j)
            if (const btManifoldPoint& point = manifold.getContactPoint(j); point.getDistance() <= TouchingDistance)
                contact.points[static_cast<size_t>(contact.pointCount++)] = {FromBullet(point.getPositionWorldOnB()),
                                                                             FromBullet(point.m_normalWorldOnB)};
        // Two colliders may share several manifolds, and the failed insert skips the later ones. A
        // pair without a close point is not remembered, so it can still be told in a later
        // stretch.
        if (contact.pointCount == 0 || !touching.insert(pair).second)
            continue;
        const auto velocity = [&](const btCollisionObject* side) {
            return m_velocities[static_cast<size_t>(side->getWorldArrayIndex())];
        };
        contact.relativeVelocity = FromBullet(velocity(manifold.getBody0()) - velocity(manifold.getBody1()));
        contacts.push_back(contact);
    }
    m_touching.swap(touching);
}

} // namespace engine
