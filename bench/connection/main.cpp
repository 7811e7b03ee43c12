/*
 * Measures with Google Benchmark how long it takes to pack a typical frame of the connection, to
 * read one from bytes, and to run the stage while a connected line has nothing to do.
 */
#include "app/utils/network/FrameReader.h"
#include "app/utils/network/PacedLine.h"
#include "engine/scene/Stage.h"
#include "server/net/Listener.h"

#include <benchmark/benchmark.h>

namespace {

const TcpFrame kTypical{
    6,
    json::parse(R"([0,[[7001,[2],34,{"7002":[1]},[[0,3]],0,12,3,6]],[0,2,3],7001,["a.png",1700000000,"Layla",9],57])")};

void packFrame(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(kTypical.pack());
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(packFrame);

void readFrame(benchmark::State& state)
{
    // Packed before the loop, so that only the reading counts. Each turn appends one whole frame
    // and asks for one.
    const std::string bytes = kTypical.pack();
    FrameReader reader;
    for (auto _ : state) {
        reader.append(bytes);
        benchmark::DoNotOptimize(reader.next());
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(readFrame);

void idleSecond(benchmark::State& state)
{
    Stage stage;
    const Listener server;
    PacedLine line;
    line.connect("127.0.0.1", server.port());
    for (auto _ : state)
        for (int frame = 0; frame < 30; ++frame)
            stage.advance(1 / 30.0f);
}
BENCHMARK(idleSecond);

} // namespace

BENCHMARK_MAIN();
