#pragma once

#include "engine/base/Clock.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <string>

/// Damages data by chance, over and over, for two seconds or as long as FUZZ_SECONDS says. The same FUZZ_SEED brings
/// the same damage.
class Fuzz {
public:
    Fuzz()
    {
        const char* seed = getenv("FUZZ_SEED");
        const unsigned number = seed ? unsigned(strtoul(seed, nullptr, 10)) : std::random_device()();
        chance_.seed(number);
        printf("FUZZ_SEED=%u\n", number);
        fflush(stdout);
    }

    bool goesOn() const { return Clock::monotonic() < end_; }
    /// From 0 up to, not including, `end`.
    size_t below(size_t end) { return end ? chance_() % end : 0; }

    /// A few bytes changed, cut out, doubled or put in.
    std::string damaged(std::string bytes)
    {
        for (size_t changes = 1 + below(4); changes; --changes) {
            const size_t at = below(bytes.size() + 1), length = std::min(below(20), bytes.size() - at);
            switch (below(4)) {
            case 0: bytes.insert(at, 1, char(below(256))); break;
            case 1: bytes.erase(at, length); break;
            case 2: bytes.insert(at, bytes.substr(at, length)); break;
            default:
                if (at < bytes.size())
                    bytes[at] = char(below(256));
            }
        }
        return bytes;
    }

private:
    static double seconds()
    {
        const char* seconds = getenv("FUZZ_SECONDS");
        return seconds ? atof(seconds) : 2;
    }

    std::mt19937 chance_;
    double end_ = Clock::monotonic() + seconds();
};
