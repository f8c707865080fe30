#pragma once

#include "engine/objects/Component.h"

#include <string>

// What authors put on objects for themselves. In the game only the first does anything.

/// Keeps its object when the scene goes.
class GlobalDebugKeys : public engine::Component
{
    ENGINE_TYPE_PLAIN(GlobalDebugKeys, engine::Component)

protected:
    void OnCreate() override;
};

class CustomGizmo : public engine::Component
{
    ENGINE_TYPE(CustomGizmo, engine::Component)

private:
    std::string m_gizmoName;
};

class MiddlewareDebugLogRemover : public engine::Component
{
    ENGINE_TYPE_PLAIN(MiddlewareDebugLogRemover, engine::Component)
};

class Notes : public engine::Component
{
    ENGINE_TYPE_PLAIN(Notes, engine::Component)
};
