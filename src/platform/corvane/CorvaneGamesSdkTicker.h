#pragma once

#include "engine/objects/Component.h"

/// Lets the platform's library take part in each frame, through all scenes.
class CorvaneGamesSdkTicker : public engine::Component
{
    ENGINE_TYPE_PLAIN(CorvaneGamesSdkTicker, engine::Component)

public:
    static CorvaneGamesSdkTicker* Create();

protected:
    void OnUpdate() override;
};

/// In scenes that were made when the library still needed an object of its own.
class CorvaneDeprecated : public engine::Component
{
    ENGINE_TYPE_PLAIN(CorvaneDeprecated, engine::Component)

protected:
    void OnCreate() override;
};
