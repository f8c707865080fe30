#pragma once

#include <functional>

namespace engine
{

class Object;

/// Whether a reference can hold this object.
using FitsReference = std::function<bool(const Object&)>;
/// Answers with the target itself, another that fits, or none.
using Redirect = std::function<Object*(Object& target, const FitsReference& fits)>;

/// Asks where each reference in the owner's described fields shall lead from now on, also those in lists and records.
void RedirectReferences(Object& owner, const Redirect& redirect);

} // namespace engine
