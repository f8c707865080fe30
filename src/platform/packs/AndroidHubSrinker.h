#pragma once

#include "engine/objects/Component.h"

#include <cstdint>

namespace engine
{
class Graphic;
}

/// For developers: moves the hub's column down on a phone, and shows how far.
class AndroidHubSrinker : public engine::Component
{
    ENGINE_TYPE(AndroidHubSrinker, engine::Component)

public:
    void Change(int32_t margin);

protected:
    void OnStart() override;

private:
    void SetTop(float top);

    engine::Ref<engine::Graphic> text;
};
