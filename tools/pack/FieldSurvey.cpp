/*
 * Lets a type read its fields into a throwaway instance and notes which nodes it treats as
 * references, colours or assets for later. An unknown or abstract type gives an empty survey.
 */
#include "pack/FieldSurvey.h"

#include "engine/types/Type.h"

using engine::DataNode;

namespace pack
{

FieldSurvey FieldSurvey::Of(DataNode& typed)
{
    FieldSurvey survey;
    if (const engine::Type* type = engine::TypeRegistry::Find(typed["type"].Text()); type && !type->IsAbstract())
    {
        void* sample = type->Create();
        type->ReadFields(sample, typed, survey);
        type->DestroyInstance(sample);
    }
    return survey;
}

engine::Object* FieldSurvey::FindReference(const DataNode& reference, const engine::ReferenceTarget&)
{
    // The const can go, as Of was given a node that may be changed.
    references.push_back(const_cast<DataNode*>(&reference));
    return nullptr;
}

void FieldSurvey::OnColour(const DataNode& colour)
{
    colours.push_back(const_cast<DataNode*>(&colour));
}

void FieldSurvey::OnAssetForLater(const DataNode& name)
{
    forLater.push_back(const_cast<DataNode*>(&name));
}

} // namespace pack
