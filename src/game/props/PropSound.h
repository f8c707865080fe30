#pragma once

#include "engine/objects/Component.h"

#include <string>

/// Makes its object heard when it appears, and whenever a clip says so.
class PropSound final : public engine::Component
{
    ENGINE_TYPE(PropSound, engine::Component)

public:
    void PlaySound(std::string event);

protected:
    void OnEnable() override { PlaySound(m_whenItAppears); }

private:
    std::string m_whenItAppears; // a sound event, or none
};
