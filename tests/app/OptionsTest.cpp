/*
 * Feeds command lines to takeOptions() and checks what it returns: nothing when the program may go
 * on, 2 for words it refuses, 0 after a call for help.
 */
#include "engine/io/Options.h"

#include <gtest/gtest.h>

TEST(OptionsTest, WhatMakesNoSenseIsRefused)
{
    const std::pair<std::vector<std::string>, std::optional<int>> cases[] = {
        {{"--port", "8480", "--late", "0.5", "--log"}, std::nullopt},
        {{"--port", "8480x"}, 2},
        {{"--port", "-1"}, 2},
        {{"--port", "99999999999"}, 2},
        {{"--late", ""}, 2},
        {{"8480"}, 2},
        {{"--log", "--help"}, 0},
    };
    for (auto [words, code] : cases) {
        int port = 0;
        double late = 0;
        bool log = false;
        const std::vector<Option> options{
            {"--port", "NUMBER", "", into(port)}, {"--late", "SECONDS", "", into(late)}, {"--log", "", "", into(log)}};
        std::vector<char*> arguments{nullptr};
        for (std::string& word : words)
            arguments.push_back(word.data());
        EXPECT_EQ(takeOptions("", options, int(arguments.size()), arguments.data()), code) << words.back();
        // An optional that holds 0 still counts as true, so !code holds for std::nullopt alone:
        // just the first case must fill all three variables.
        EXPECT_EQ(port == 8480 && late == 0.5 && log, !code) << words.back();
    }
}
