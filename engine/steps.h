// Figures that rise or fall in steps.
#pragma once

#include <initializer_list>
#include <type_traits>

template <class VALUE> struct STEP {
    int above;
    VALUE value;
};

/// The value of the highest step that the figure exceeds. The steps stand from the top down; `otherwise` holds below them all.
template <class VALUE>
constexpr VALUE by_steps(auto figure, std::initializer_list<STEP<std::type_identity_t<VALUE>>> steps, VALUE otherwise)
{
    for (const STEP<VALUE> &step : steps)
        if (figure > step.above) return step.value;
    return otherwise;
}
