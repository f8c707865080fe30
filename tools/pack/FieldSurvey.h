#pragma once

#include "engine/data/DataNode.h"
#include "engine/types/ValueSearch.h"

#include <vector>

namespace pack
{

/// Reads values only to learn which of them are references, colours, or assets for later. Faults are left to the real
/// reading.
class FieldSurvey final : public engine::ValueSearch
{
public:
    /// Of a component or asset that names its "type". The findings point into it, for whoever wants to change them.
    static FieldSurvey Of(engine::DataNode& typed);

    void Fault(const engine::DataNode&, std::string_view) override {}
    engine::Object* FindReference(const engine::DataNode& reference, const engine::ReferenceTarget&) override;
    void OnColour(const engine::DataNode& colour) override;
    void OnAssetForLater(const engine::DataNode& name) override;

    std::vector<engine::DataNode*> references;
    std::vector<engine::DataNode*> colours;
    std::vector<engine::DataNode*> forLater;
};

} // namespace pack
