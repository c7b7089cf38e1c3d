// Divides work among the machine's cores.
#pragma once

#include <cstddef>
#include <functional>

/// Calls `work(0)` to `work(count - 1)` in any order, and returns when all calls have ended.
void share_among_cores(size_t count, const std::function<void(size_t)> &work);

/// The same for work that calls `random`. Each call has random numbers of its own, whose start is drawn before the work begins.
/// The result therefore depends neither on the number of cores nor on the order of the calls.
void share_with_own_chances(size_t count, const std::function<void(size_t)> &work);
