#pragma once

#include "engine/base/Clock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <string>

/// Tests code with data that is damaged at random, over and over, for two seconds or as long as FUZZ_SECONDS says. The
/// same FUZZ_SEED brings the same damage. The data that broke something stays in a file, whose name is printed;
/// FUZZ_FILE=... tries that file alone.
class Fuzz {
public:
    Fuzz()
    {
        const char* seed = getenv("FUZZ_SEED");
        const unsigned number = seed ? unsigned(strtoul(seed, nullptr, 10)) : std::random_device()();
        chance_.seed(number);
        file_ = std::filesystem::temp_directory_path() / ("fuzz-" + std::to_string(number));
        printf("FUZZ_SEED=%u FUZZ_FILE=%s\n", number, file_.c_str());
        fflush(stdout);
    }

    /// Calls `attempt` with damaged data from `make`, over and over. What `attempt` does must depend on this data
    /// alone, so that FUZZ_FILE can repeat it.
    template <class Make, class Attempt> void run(Make make, Attempt attempt)
    {
        if (const char* file = getenv("FUZZ_FILE")) {
            std::stringstream data;
            data << std::ifstream(file).rdbuf();
            return attempt(data.str());
        }
        while (Clock::monotonic() < end_) {
            const std::string data = make();
            std::ofstream(file_) << data; // saved first, since the data may crash the program
            attempt(data);
            if (testing::Test::HasFailure())
                return;
        }
        std::filesystem::remove(file_);
    }

    size_t below(size_t end) { return end ? chance_() % end : 0; }
    template <class List> const auto& oneOf(const List& list)
    {
        return *std::next(std::begin(list), long(below(std::size(list))));
    }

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
    std::filesystem::path file_;
    double end_ = Clock::monotonic() + seconds();
};
