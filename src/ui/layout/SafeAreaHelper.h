#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

/// Knows the part of the screen that the interface may fill: all of it. Cameras of the interface carry it too, and keep
/// their background where a level changes that of others.
class SafeAreaHelper : public engine::Component
{
    ENGINE_TYPE_PLAIN(SafeAreaHelper, engine::Component)

public:
    /// Makes one when there is none.
    static SafeAreaHelper& Instance();
    static bool Exists() { return static_cast<bool>(s_instance); }

    /// Whether the interface keeps to the safe area.
    static constexpr bool UseSafe() { return false; }
    /// For phones that begin gestures of their own at the lower edge of the screen; no device of ours does.
    static void SetiOSDeferredActionsOnBottom(bool) {}
    const engine::Rect& SafeArea() const { return m_safeArea; }                     // pixels
    const engine::Rect& NormalisedSafeArea() const { return m_normalisedSafeArea; } // shares of the screen

protected:
    void OnStart() override;

private:
    engine::Rect m_safeArea;
    engine::Rect m_normalisedSafeArea;

    static inline engine::Ref<SafeAreaHelper> s_instance;
};
