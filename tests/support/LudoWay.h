#pragma once

#include "app/product/ludo/model/GameUser.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

/// A kind of Ludo match.
struct LudoWay {
    int hid;
    ludo::Mode mode;
    bool team;

    static std::string name(const testing::TestParamInfo<LudoWay>& way)
    {
        static const std::map<int, std::string> rooms{{ludo::TwoPlayers, "TwoPlayers"},
                                                      {ludo::FourPlayers, "FourPlayers"},
                                                      {ludo::TeamUp, "TeamUp"},
                                                      {ludo::PrivateRoom, "PrivateRoom"}};
        static const std::map<int, std::string> modes{
            {ludo::Classic, "Classic"}, {ludo::Master, "Master"}, {ludo::Quick, "Quick"}};
        return rooms.at(way.param.hid) + modes.at(way.param.mode) + (way.param.team ? "Teams" : "");
    }
};
