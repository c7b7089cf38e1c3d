// Values that change in steps.
#pragma once

#include <initializer_list>
#include <type_traits>

template <class VALUE> struct STEP {
    int above;
    VALUE value;
};

/// Returns the value of the first step that `figure` exceeds, or `otherwise` if it exceeds none. List the steps from
/// the highest to the lowest.
template <class VALUE>
constexpr VALUE by_steps(auto figure, std::initializer_list<STEP<std::type_identity_t<VALUE>>> steps, VALUE otherwise)
{
    for (const STEP<VALUE> &step : steps)
        if (figure > step.above) return step.value;
    return otherwise;
}
