#include "engine/parallel.h"

#include "engine/random.h"

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <pthread.h>
#include <thread>
#include <vector>

namespace {

struct SHARED_WORK {
    const std::function<void(size_t)> &work; ///< no longer exists once all pieces are done
    const size_t count;
    std::atomic<size_t> next = 0, done = 0;

    void work_until_all_are_taken()
    {
        for (size_t number = next++; number < count; number = next++) {
            work(number);
            if (++done == count) done.notify_all();
        }
    }
};

/// Threads that wait for work, one for each core except the caller's. Starting new threads each time would often
/// take longer than the work.
class HELPERS
{
public:
    HELPERS()
    {
        for (unsigned core = 1; core < std::thread::hardware_concurrency(); core++) std::thread([this] { help(); }).detach();
    }

    void call(std::shared_ptr<SHARED_WORK> work)
    {
        {
            const std::lock_guard lock(mutex);
            offered = std::move(work);
        }
        somebody_calls.notify_all();
    }

private:
    [[noreturn]] void help()
    {
        for (std::shared_ptr<SHARED_WORK> last;;) {
            {
                std::unique_lock lock(mutex);
                somebody_calls.wait(lock, [&] { return offered != last; });
                last = offered;
            }
            last->work_until_all_are_taken();
        }
    }

    std::mutex mutex;
    std::condition_variable somebody_calls;
    std::shared_ptr<SHARED_WORK> offered;
};

} // namespace

/// Waits until all the work is done, but not for the helpers themselves: on a busy machine one may wake only after that.
void share_among_cores(size_t count, const std::function<void(size_t)> &work)
{
    static HELPERS *helpers = nullptr; // the threads wait until the program ends
    // A forked process does not have the threads of its parent.
    [[maybe_unused]] static const int watched = pthread_atfork(nullptr, nullptr, [] { helpers = nullptr; });
    if (!helpers) helpers = new HELPERS;
    const auto shared = std::make_shared<SHARED_WORK>(work, count);
    if (count > 1) helpers->call(shared);
    shared->work_until_all_are_taken();
    for (size_t done = shared->done; done < count; done = shared->done) shared->done.wait(done);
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
    random_state = after_drawing; // this thread has done some of the work, with the chances of that work
}
