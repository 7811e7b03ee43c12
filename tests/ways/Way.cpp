#include "tests/ways/Way.h"

namespace ways {

std::string Way::name() const
{
    static constexpr const char* kExits[] = {"Button", "BackKey", "Notice",    "Invitation",
                                             "Window", "Phone",   "Background"};
    static constexpr const char* kLines[] = {"", "Cut", "Dead", "Deaf", "Away1", "Away3", "Away10", "Unheard"};
    static constexpr const char* kOthers[] = {"", "OthersCome", "OthersBegin"};
    static constexpr const char* kThen[] = {"", "HeComesBack", "HeGoesElsewhere", "HeOpensAgain", "HeOpensAnother"};
    std::string name = place.name;
    for (const std::string part : {kExits[int(exit)], kLines[int(line)], kOthers[int(others)], kThen[int(then)]})
        name += part.empty() ? "" : "_" + part;
    return name;
}

std::vector<Way> someWays()
{
    return {
        {kLudoForTwo, Exit::Button, Line::Fine},
        {kLudoForFour, Exit::Button, Line::Away3, Others::Come},
        {kFriendsLudoTable, Exit::Button, Line::Fine},
        {kFriendsLudoTeam, Exit::Button, Line::Fine},
        {kOwnLudoTeam, Exit::Button, Line::Fine},
        {kBalootSearch, Exit::Button, Line::Fine},
        {kBalootSearch, Exit::Notice, Line::Away10},
        {kBalootSearch, Exit::Window, Line::Fine},
        {kBalootSearch, Exit::Invitation, Line::Fine},
        {kOwnBalootTable, Exit::Button, Line::Fine},
        {kDiceSearch, Exit::Button, Line::Fine},
        {kFriendsDiceTable, Exit::Button, Line::Fine},
        {kFriendsDiceTable, Exit::Phone, Line::Fine, Others::Come, Then::OpensAgain},
        {kSpyRoom, Exit::Button, Line::Fine},
        {kDrawingRoom, Exit::Button, Line::Fine},
    };
}

std::vector<Way> allWays()
{
    std::vector<Way> ways = someWays();
    ways.insert(ways.end(), {
                                {kFriendsLudoTable, Exit::Button, Line::Away3, Others::Come},
                                {kFriendsLudoTable, Exit::Button, Line::Fine, Others::Begin},
                            });
    return ways;
}

} // namespace ways
