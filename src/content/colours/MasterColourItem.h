#pragma once

#include "content/colours/MasterColourList.h"
#include "engine/objects/Component.h"

#include <string>

/// Gives its object a colour of the palette.
class MasterColourItem : public engine::Component
{
    ENGINE_TYPE(MasterColourItem, engine::Component)

public:
    const std::string& MasterColour() const { return m_masterColour; }
    void SetMasterColour(std::string key) { m_masterColour = std::move(key); }
    const std::string& MaterialParameter() const { return m_materialParameter; }

    /// To the control; without one to the particles; else to the material, which others may share.
    void ApplyColour(const MasterColourList::MasterColour& colour);
    static engine::Colour GetNewColour(const engine::Colour& existing, const MasterColourList::MasterColour& colour);

protected:
    void OnStart() override;

private:
    std::string m_masterColour; // its key
    std::string m_materialParameter = "_Color";
};
