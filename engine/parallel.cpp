#include "engine/parallel.h"

#include "engine/random.h"

#include <atomic>
#include <future>
#include <thread>
#include <vector>

void share_among_cores(size_t count, const std::function<void(size_t)> &work)
{
    std::atomic<size_t> next = 0;
    const auto take_some = [&] {
        for (size_t number = next++; number < count; number = next++) work(number);
    };
    std::vector<std::future<void>> helpers;
    for (size_t core = 1; core < std::min<size_t>(count, std::thread::hardware_concurrency()); core++)
        helpers.push_back(std::async(std::launch::async, take_some));
    take_some();
    for (std::future<void> &helper : helpers) helper.get();
}

void share_with_own_chances(size_t count, const std::function<void(size_t)> &work)
{
    std::vector<RANDOM_STATE> chances(count);
    for (RANDOM_STATE &own : chances) own = draw_random_state();
    const RANDOM_STATE after_drawing = random_state;
    share_among_cores(count, [&](size_t number) {
        random_state = chances[number];
        work(number);
    });
    random_state = after_drawing;
}
