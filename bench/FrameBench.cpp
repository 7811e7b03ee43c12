/*
 * Measures how many frames of the game's protocol can be packed into bytes, and read back from
 * them, in a second, with one typical move as the sample.
 */
#include "app/utils/network/FrameReader.h"

#include <benchmark/benchmark.h>

namespace {

/// A hundred bytes of JSON: a move in Ludo with what it changed.
const TcpFrame kTypical{
    6, json::parse(R"([0,[[7001,[2],34,{"7002":[1]},[[0,3]],0,12,3,6]],[0,2,3],7001,["a.png",1700000000,"Layla"],5])")};

void pack(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(kTypical.pack());
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(pack);

void read(benchmark::State& state)
{
    const std::string bytes = kTypical.pack();
    // Serves the whole run: each round appends one packed frame and asks for one.
    FrameReader reader;
    for (auto _ : state) {
        reader.append(bytes);
        benchmark::DoNotOptimize(reader.next());
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(read);

} // namespace

BENCHMARK_MAIN();
