/*
 * Shared ground for the physics tests: a component that records contacts, a fixture that builds
 * simple colliders, and a comparison for vectors. A test makes objects through the fixture, adds
 * probes to those it wants to hear from, steps time and reads the story. Extra checks on a contact
 * go into the probe's callbacks.
 */
#pragma once

#include "engine/Probe.h"

#include "engine/maths/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"

namespace engine::test
{

/// Writes every contact into the story as "own object: what with whom".
class ContactProbe : public Component
{
    ENGINE_TYPE_PLAIN(ContactProbe, Component)

public:
    // Callbacks are optional and run within the event, after its line is in the story. A test can
    // thus look at contact data that is handed over by reference.
    std::function<void(Collider&)> m_onEnter;
    std::function<void(const Contact&)> m_onContact;
    std::function<void(const CapsuleContact&)> m_onCapsuleContact;

protected:
    void OnTriggerEnter(Collider& other) override
    {
        Tell("enter", other);
        if (m_onEnter)
            m_onEnter(other);
    }
    void OnTriggerStay(Collider& other) override { Tell("stay", other); }
    void OnTriggerExit(Collider& other) override { Tell("exit", other); }
    void OnContact(const Contact& contact) override
    {
        Tell("contact", contact.other);
        if (m_onContact)
            m_onContact(contact);
    }
    void OnCapsuleContact(const CapsuleContact& contact) override
    {
        Tell("capsule", contact.other);
        if (m_onCapsuleContact)
            m_onCapsuleContact(contact);
    }

private:
    void Tell(const std::string& what, const Collider& other)
    {
        // The order is own name, event, other name, as in "ground: contact crate". Tests compare
        // whole lines, so a change of this format breaks them.
        Story().push_back(Name() + ": " + what + " " + other.Name());
    }
};

class PhysicsTest : public EngineTest
{
protected:
    // A fixed seed makes tests with random rays and heights repeat the same numbers in each run.
    PhysicsTest() { Random::Seed(7); }

    // Chosen to match one step of the simulation: a frame of this length runs one, and two frames
    // of half of it share one.
    static constexpr float PhysicsStep = 0.06f;
    void StepPhysics(int steps = 1) { Step(steps, PhysicsStep); }

    static SceneObject* MakeObject(const std::string& name, const Vector3& position, int layer = 0)
    {
        SceneObject* object = SceneObject::Create(name);
        object->Transform().SetPosition(position);
        object->SetLayer(layer);
        return object;
    }
    static BoxCollider* MakeBox(const std::string& name, const Vector3& position, const Vector3& size, int layer = 0)
    {
        auto* box = MakeObject(name, position, layer)->AddComponent<BoxCollider>();
        // The box is centred on its object: at y = -1 with a height of 2 its top is at y = 0.
        box->SetBox({}, size);
        return box;
    }
    static SphereCollider* MakeSphere(const std::string& name, const Vector3& position, float radius)
    {
        auto* sphere = MakeObject(name, position)->AddComponent<SphereCollider>();
        sphere->SetSphere({}, radius);
        return sphere;
    }
    static CharacterCapsule* MakeWalker(const Vector3& feet)
    {
        auto* capsule = MakeObject("walker", feet)->AddComponent<CharacterCapsule>();
        // With the centre 1 up and a height of 2, the object's position is at the walker's feet.
        capsule->SetCapsule({0, 1, 0}, 0.4f, 2.0f);
        return capsule;
    }
};

inline void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-3f)
{
    // The tolerance bounds the straight distance, not each axis by itself. A distance that is not
    // a number fails as well, since comparing it is false.
    EXPECT_LE(Distance(actual, expected), tolerance)
        << "(" << actual.x << ", " << actual.y << ", " << actual.z << ") instead of (" << expected.x << ", "
        << expected.y << ", " << expected.z << ")";
}

} // namespace engine::test
