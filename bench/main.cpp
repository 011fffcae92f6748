#include <benchmark/benchmark.h>

#include "bench/start.h"

int main(int argc, char** argv) {
    if (bench::isClient()) return bench::startClient();
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
