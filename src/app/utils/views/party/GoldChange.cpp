#include "app/utils/views/party/GoldChange.h"

#include "app/MyApp.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"

std::string goldChange(long long gold)
{
    constexpr const char* kFromLeft = "\u200e";
    return kFromLeft + std::string(gold > 0 ? "+" : "") + std::to_string(gold);
}

void askGoldChange(std::function<void(const std::string& change)> tell)
{
    HttpRpcCode::updatePlayerInfo([tell = std::move(tell), before = app->userData->getGold()] {
        if (const long long change = app->userData->getGold() - before)
            tell(goldChange(change));
    });
}
