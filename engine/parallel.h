// Work that is spread over the machine's cores.
#pragma once

#include <cstddef>
#include <functional>

/// Does `work(0)` to `work(count - 1)`, in any order, and returns when all is done.
void share_among_cores(size_t count, const std::function<void(size_t)> &work);

/// The same for work that calls `random`. Each piece has chances of its own, drawn before any begins, so that the outcome
/// depends neither on the number of cores nor on who is first.
void share_with_own_chances(size_t count, const std::function<void(size_t)> &work);
