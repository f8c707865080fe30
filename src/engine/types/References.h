#pragma once

#include <functional>

namespace engine
{

class Object;

/// Asks where each reference in the owner's described fields shall lead from now on, also those in lists and records.
/// The answer is the target itself, another of its type, or none.
void RedirectReferences(Object& owner, const std::function<Object*(Object& target)>& redirect);

} // namespace engine
