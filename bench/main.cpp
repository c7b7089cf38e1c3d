// Measures what players wait for. Each time is also given as a multiple of a fixed piece of work, so that different
// machines can be compared.
#include "engine/files/file.h"
#include "engine/platform/platform.h"
#include "engine/random.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>
#include <vector>

/// Sorts 20,000 numbers, which takes about a millisecond.
static void reference_work()
{
    std::vector<int> numbers(20000);
    uint32_t generator = 1;
    for (int &number : numbers) number = next_rand(generator);
    std::ranges::sort(numbers);
    benchmark::DoNotOptimize(numbers.data());
}

static double reference_seconds()
{
    double best = 1e9;
    for (int run = 0; run < 100; run++) {
        const auto start = std::chrono::steady_clock::now();
        reference_work();
        best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

class REPORTER : public benchmark::ConsoleReporter
{
public:
    explicit REPORTER(double seconds) : ConsoleReporter(OO_None), reference(seconds) {}

    void ReportRuns(const std::vector<Run> &runs) override
    {
        std::vector<Run> compared = runs;
        for (Run &run : compared)
            if (run.iterations > 0) run.counters["references"] = run.real_accumulated_time / double(run.iterations) / reference;
        ConsoleReporter::ReportRuns(compared);
    }

private:
    double reference;
};

int main(int count, char **arguments)
{
    benchmark::Initialize(&count, arguments);
    use_world_folder(join_path(program_folder(), "world"));
    platform::headless::start();
    seed_random(1);
    const double seconds = reference_seconds();
    benchmark::AddCustomContext("reference work", std::to_string(seconds * 1000) + " ms");
    REPORTER reporter(seconds);
    benchmark::RunSpecifiedBenchmarks(&reporter);
}
