/*
 * Sets a light's intensity from the local height of another object on each update, divided by the
 * multiplier: at 100, a height of 50 gives 0.5.
 */
#include "graphics/lighting/IntensityValueDriver.h"

#include "engine/picture/Light.h"
#include "engine/types/TypeBuilder.h"

void IntensityValueDriver::Describe(engine::TypeBuilder<IntensityValueDriver>& type)
{
    type.Field("m_driver", &IntensityValueDriver::m_driver)
        .Field("m_driven", &IntensityValueDriver::m_driven)
        .Field("multiplier", &IntensityValueDriver::multiplier);
}

void IntensityValueDriver::OnUpdate()
{
    m_driven->SetIntensity(m_driver->Transform().LocalPosition().y / multiplier);
}
