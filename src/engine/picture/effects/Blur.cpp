#include "engine/picture/effects/Blur.h"

namespace engine
{

void Blur::AddTo(ScreenEffects& effects) const
{
    effects.blur = true;
}

} // namespace engine
