#include "server/lobby/Season.h"

namespace server {

const std::map<int, std::pair<std::string, int>>& achievements()
{
    static const std::map<int, std::pair<std::string, int>> achievements{
        {10, {"1001", 1}},  {30, {"gold", 2000}},     {60, {"1001", 3}}, {100, {"diamonds", 50}},
        {150, {"1002", 1}}, {220, {"diamonds", 150}}, {300, {"2006", 1}}};
    return achievements;
}

} // namespace server
