#pragma once

#include "engine/picture/effects/Bloom.h"

class BloomData;

/// The player's eyes dazzled, after values that whoever changes the light can exchange.
class BloomOptimized : public engine::Bloom
{
    ENGINE_TYPE(BloomOptimized, engine::Bloom)

public:
    BloomData* Data() const { return m_data.get(); }
    /// None: what it began with.
    void SetData(BloomData* data);

protected:
    void OnStart() override;

private:
    void LoadData();

    engine::Ref<BloomData> m_data;
    engine::Ref<BloomData> m_startingData;
    engine::Ref<BloomData> m_oldData; // whose values are in use
};
