/*
 * Feeds the engine's bloom from a BloomData asset that others may swap while the game runs.
 * OnStart and SetData both remember the first asset, whichever of them runs first, and then go
 * through LoadData, which passes the values on.
 */
#include "graphics/camera/BloomOptimized.h"

#include "base/Errors.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/camera/BloomData.h"

void BloomOptimized::Describe(engine::TypeBuilder<BloomOptimized>& type)
{
    type.Field("m_data", &BloomOptimized::m_data);
}

void BloomOptimized::OnStart()
{
    if (!m_data)
        throw base::Error(GetType().Name() + " on " + GetObject()->Name() +
                          " Is Missing Required Data Variable Assignment");
    if (!m_startingData) // else a light was faster
        m_startingData = m_data;
    LoadData();
}

void BloomOptimized::SetData(BloomData* data)
{
    if (!m_startingData)
        m_startingData = m_data;
    m_data = data ? data : m_startingData.get();
    LoadData();
}

void BloomOptimized::LoadData()
{
    // Compares which asset it is and not its values: one that was changed in place and is set
    // again is not read again.
    if (!m_data || m_data == m_oldData)
        return;
    SetStrength(m_data->Intensity());
    SetThreshold(m_data->Threshold());
    SetSpread(m_data->Spread());
    m_oldData = m_data;
}
