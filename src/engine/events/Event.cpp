#include "engine/events/Event.h"

#include "engine/log/Log.h"

namespace engine
{

void ReportHandlerError(const Object* owner)
{
    Log::CurrentException(owner ? owner->Path() : "An event handler");
}

} // namespace engine
