/*
 * Grows a box by taking its corners, widening them, and rebuilding centre and extents.
 */
#include "engine/maths/Geometry.h"

namespace engine
{

void Bounds::Encapsulate(const Vector3& p)
{
    *this = FromMinMax(engine::Min(Min(), p), engine::Max(Max(), p));
}

void Bounds::Encapsulate(const Bounds& o)
{
    *this = FromMinMax(engine::Min(Min(), o.Min()), engine::Max(Max(), o.Max()));
}

} // namespace engine
