#pragma once

#include <array>
#include <cstdint>

namespace engine
{

class Collider;
class PlacedCollider;

/// Who may touch or notice whom, and how rough it gets.
class ContactRules
{
public:
    static bool MayMeet(const PlacedCollider& a, const PlacedCollider& b);
    static float Friction(const Collider& a, const Collider& b);

    static bool LayersMeet(int a, int b);
    static void SetLayersMeet(int a, int b, bool meet);
    static void Reset();

private:
    static std::array<uint32_t, 32> s_apart; // for each layer those that it does not meet
};

} // namespace engine
