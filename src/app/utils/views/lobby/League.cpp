#include "app/utils/views/lobby/League.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/LeaguePages.h"
#include "app/utils/views/lobby/LeaguePrize.h"
#include "app/utils/views/lobby/PinnedRow.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/TextTabs.h"
#include "config/Config.h"
#include "engine/io/Json.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <utility>

namespace {

constexpr int kGranted = 200;
constexpr int kLastLeague = 5;
constexpr int kNotListed = 0;
constexpr int kMedals = 3;
constexpr float kLeagueFaceSize = 78, kLeagueNameWidth = 190, kLeagueTitleWidth = 150, kPlaceWidth = 60;
constexpr float kGoldWidth = 100, kPointsWidth = 160;
constexpr float kLabelWidth = 150;
constexpr float kBannerWidth = 340;

int ownLeague()
{
    return std::clamp(app->userData->gold_ranking_index, 0, kLastLeague);
}

void setUpBanner(Node& banner)
{
    showText(banner, "ttf", LobbyStyle::text("LEAGUE_HOW"), kBannerWidth);
    addClickEventListener(&banner, [] {
        HttpRpcCode::addPlayerLog(LobbyStyle::current().league.logs.banner);
        Platform::openBrowser("", config.ADVERTISEMENT_URL);
    });
}

std::string twoDigits(long long number)
{
    return (number < 10 ? "0" : "") + std::to_string(number);
}

} // namespace

void League::open(Node& over, int z)
{
    const LeagueStyle::Logs& logs = LobbyStyle::current().league.logs;
    const bool isLocked = app->userData->getLevel() < LeagueLocked::kFirstLevel;
    if (!isLocked || logs.countsLocked)
        HttpRpcCode::addPlayerLog(logs.opened);
    if (isLocked)
        over.add(std::make_unique<LeagueLocked>(), z);
    else
        over.add(std::make_unique<League>(), z, kTag);
}

void League::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("League"), "bg", "btn_close");
    league_ = ownLeague();
    for (const char* unknown : {"own", "time_bg", "btn_gift", "gift_light", "btn_no_gift"})
        part(unknown).setVisible(false);
    showText(panel(), "ttf_rank", LobbyStyle::text("RANK"), kLabelWidth);
    showText(panel(), "ttf_name", LobbyStyle::text("NAME"), kLabelWidth);
    setUpBanner(part("ad_bg"));
    connectButtons();
    TextTabs::fill(part("tabs"), {{LobbyStyle::text("EARNING"), [this] { show(Earnings); }},
                                  {LobbyStyle::text("POINTS"), [this] { show(Points); }}})
        ->setDefaultItem(1);
}

void League::connectButtons()
{
    click("btn_rankingIndex_left", [this] { showLeague(-1); });
    click("btn_rankingIndex_right", [this] { showLeague(1); });
    click("btn_info", [this] {
        HttpRpcCode::addPlayerLog(style_.logs.info);
        LeaguePages::open(*this);
    });
    click("btn_gift", [this] {
        HttpRpcCode::addPlayerLog(style_.logs.gift);
        claim();
    });
    if (style_.wake)
        style_.wake(part("btn_gift"));
    if (style_.sleep)
        style_.sleep(part("btn_no_gift"));
    click("btn_no_gift", [this] {
        HttpRpcCode::addPlayerLog(style_.logs.gift);
        AlertView::toast(LobbyStyle::text("NO_REWARD"));
    });
}

// ---- Which page shows

void League::show(Board board)
{
    if (board == Points && board_ != Points)
        HttpRpcCode::addPlayerLog(style_.logs.points);
    board_ = board;
    showText(panel(), "ttf_earning", LobbyStyle::text(board == Points ? "POINTS" : "WEEK_EARNING"), kLabelWidth);
    for (const char* sign : {"grade", "btn_rankingIndex_left", "btn_rankingIndex_right"})
        part(sign).setVisible(board == Earnings);
    part("star").setVisible(board == Points);
    showLeague(0);
}

/// Shows the next league up (1) or down (-1), or with 0 the page of the chosen tab.
void League::showLeague(int step)
{
    league_ += step;
    if (step)
        pages_[Earnings] = nullptr;
    if (board_ == Earnings) {
        part("btn_rankingIndex_left").setVisible(league_ > 0);
        part("btn_rankingIndex_right").setVisible(league_ < kLastLeague);
        part<Sprite>("grade").setPicture("#ludo_rg_rank_grade0" + std::to_string(league_) + ".png");
    }
    if (pages_[board_].is_object())
        return fill(pages_[board_]);
    clear();
    wait_ = WaitingSign::addTo(&panel());
    request();
}

void League::refresh()
{
    for (json& page : pages_)
        page = nullptr;
    showLeague(0);
}

void League::request()
{
    json wanted{{"type", board_}};
    if (board_ == Earnings)
        wanted["rankingIndex"] = league_;
    const auto isWanted = [this, board = board_, league = league_] { return board == board_ && league == league_; };
    const auto take = [=](const json& reply) {
        if (isWanted())
            keep(board_, fieldOf(reply, "responseData"));
    };
    const auto show = [=](long long) {
        if (isWanted())
            fill(pages_[board_]);
    };
    Http::post(ACT_GET_RANKING_CODE, wanted, whileAlive(this, take), nullptr, false, whileAlive(this, show));
}

/// Keeps a page that the server has sent. After a refusal, an earlier page stays; without one, the tab asks again when
/// it is next chosen.
void League::keep(Board board, const json& page)
{
    const bool isRefused = hasField(page, "code") && toInteger(page, "code") != kGranted && !hasField(page, "ranking");
    if (isRefused)
        return;
    pages_[board] = page;
    if (const json& me = fieldOf(pages_[board], "myInfo"); board == Earnings && !me.is_null())
        ownEarnings_ = me;
}

// ---- What a page shows

ListView& League::list() const
{
    return part<ListView>("list");
}

void League::say(const std::string& message) const
{
    showText(panel(), "undispark_ttf", message);
}

void League::clear()
{
    KW::remove(wait_);
    list().removeChildren();
    list().onScroll = nullptr;
    faces_.clear();
    part("own").setVisible(false);
    say("");
}

void League::fill(const json& page)
{
    clear();
    if (!page.is_object())
        return say(LobbyStyle::text("LEAGUE_NOT_LOADED"));
    if (board_ == Earnings && hasField(page, "cj_switch"))
        hasPoints_ = toInteger(page, "cj_switch") != 0;
    if (board_ == Points && !hasPoints_)
        return say(LobbyStyle::text("LIANMENG_JIFEN_GONGNENG"));
    showTerms(page);
    const std::vector<json> ranking = toList(fieldOf(page, "ranking"));
    if (ranking.empty())
        return say(LobbyStyle::text("YA_RANK_NORANK"));
    addRows(ranking);
    showFaces(std::move(faces_));
}

void League::showTerms(const json& page)
{
    if (!hasField(page, "next_award_time"))
        return;
    end_ = toInteger(page, "next_award_time");
    left_ = end_ - SERVERTIME;
    part("time_bg").setVisible(true);
    showTime();
    clock_ = every(1, [this] { countDown(); });
    const json& gift = fieldOf(page, "isHaveGift");
    if (toInteger(gift) != 1 && part("btn_gift").visible())
        NetworkNotice::takeBackUnreachable(); // the player has the prize, and only the answer to the claim was lost
    for (const char* name : {"btn_gift", "gift_light"})
        part(name).setVisible(toInteger(gift) == 1);
    part("btn_no_gift").setVisible(style_.sleep ? toInteger(gift) != 1 : !gift.is_null() && toInteger(gift) == 0);
}

void League::addRows(const std::vector<json>& ranking)
{
    const long long own = app->userData->playerId;
    int place = 0;
    Node* ownRow = nullptr;
    for (const json& player : ranking) {
        const bool isOwn = toInteger(player, "playerId") == own && !ownRow;
        Node* row = list().add(Layout::loadNode(isOwn ? "layout/lobby/LeagueMine.csb" : "layout/lobby/LeagueRow.csb"));
        fillRow(*row, ++place, player);
        addClickEventListener(row, [this, player] { openProfile(player); });
        if (!isOwn)
            continue;
        ownRow = row;
        pinOwnRow(row, place, player);
    }
    list().scrollToTop();
    const bool isElsewhere = board_ == Earnings && league_ != ownLeague();
    json me = fieldOf(pages_[board_], "myInfo");
    if (board_ == Points && !hasField(me, "sum_integral"))
        me = ownEarnings_; // some servers send no points for a player outside the list, who sees their earnings instead
    if (ownRow || isElsewhere || !(hasField(me, "sum_gold") || hasField(me, "sum_integral")))
        return;
    if (!hasField(me, "lv"))
        me["lv"] = app->userData->getLevel();
    pinOwnRow(nullptr, kNotListed, me);
}

void League::fillRow(Node& row, int place, const json& player)
{
    const bool hasMedal = place != kNotListed && place <= kMedals;
    auto* medal = row.find<Sprite>("medal");
    medal->setVisible(hasMedal);
    if (hasMedal)
        medal->setPicture("#lobby_medal_" + std::to_string(place) + ".png");
    showText(row, "ttf_place", hasMedal ? "" : place == kNotListed ? "100+" : std::to_string(place), kPlaceWidth);
    faces_.push_back({row.find("node"), toInteger(player, "playerId"), toText(player, "icon"), kLeagueFaceSize});
    showFitting(*row.find<Label>("ttf_name"), toText(player, "username"), kLeagueNameWidth);
    GlobalLoadCountryHandle(row.find<Sprite>("contry_sign"), toText(player, "country_id"));
    const long long level = toInteger(player, "lv");
    showText(row, "ttf_title", level > 0 ? LobbyStyle::text("CHENG_HAO" + std::to_string(level)) : "",
             kLeagueTitleWidth);
    const bool hasGold = hasField(player, "sum_gold"), hasPoints = hasField(player, "sum_integral");
    // A row that has only gold, or only points, shows what it has.
    const bool showsGold = hasGold == hasPoints ? board_ == Earnings : hasGold;
    Node &value = *row.find("ttf_value"), &coin = *row.find("coin");
    coin.setVisible(showsGold);
    if (!showsGold) // without the coin, the points also get its space
        value.setPosition(2 * coin.position().x - value.position().x, value.position().y);
    showText(row, "ttf_value",
             showsGold ? NumberFormatInternational(double(toInteger(player, "sum_gold")))
                       : std::to_string(toInteger(player, "sum_integral")),
             showsGold ? kGoldWidth : kPointsWidth);
}

void League::pinOwnRow(Node* row, int place, const json& player)
{
    Node& old = part("own");
    Node* own = old.parent()->add(Layout::loadNode("layout/lobby/LeagueOwn.csb"));
    own->setName("own");
    own->setPosition(old.position());
    old.remove();
    fillRow(*own, place, player);
    // A tap on the player's own row must not open the profile of somebody whose row it covers. A drag still scrolls the
    // list.
    addClickEventListener(own, nullptr, "", 1)->swallow = false;
    if (row)
        pinRow(list(), *row, *own);
}

void League::openProfile(const json& player)
{
    if (ViewBase* scene = AppBase::getRunningScene())
        Profile::openOf(*scene, toInteger(player, "playerId"), nullptr, Profile::kZ, player);
}

// ---- The end of the week

void League::countDown()
{
    const long long before = std::exchange(left_, end_ - SERVERTIME);
    if (before >= 0 && left_ < 0) {
        clock_.stop();
        return refresh();
    }
    showTime();
}

void League::showTime() const
{
    constexpr long long kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    const long long left = std::max(left_, 0LL), hours = left % kDay / kHour, minutes = left % kHour / kMinute;
    const auto word = [](const std::string& key) { return LobbyStyle::text(key); };
    std::string text = word(style_.endsIn);
    if (left >= kDay)
        text += std::to_string(left / kDay) + word(style_.days) + std::to_string(hours) + word(style_.hours);
    else if (left >= kHour || style_.seconds.empty())
        text += std::to_string(hours) + word(style_.hours) + twoDigits(minutes) + word(style_.minutes);
    else
        text += twoDigits(minutes) + word(style_.minutes) + twoDigits(left % kMinute) + word(style_.seconds);
    showText(panel(), "time_text", text);
}

void League::claim()
{
    const auto celebrate = [this](const json& reply) {
        add<LeaguePrize>(reply)->setClickHandle([this](int) { refresh(); });
    };
    // Reads again whether a prize waits: without an answer, the player may have it by now.
    const auto lookAgain = [this] {
        pages_[board_ == Points ? Earnings : Points] = nullptr;
        request();
    };
    HttpRpcCode::rpcTakeLeaguePrize(whileAlive(this, celebrate), whileAlive(this, lookAgain));
}

void LeagueLocked::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout(app->userData->getIsCorban() ? "LeagueLockedFestive" : "LeagueLocked"));
    say("title_ttf", "LEAGUE_CT", kLabelWidth * 2);
    say("ttf_unlocks", "LEAGUE_UNLOCK");
    setUpBanner(part("ad_bg"));
    showText(part("btn_info_under4"), "ttf", LobbyStyle::text("INFO_S"));
    click("btn_info_under4", [this] {
        HttpRpcCode::addPlayerLog(LobbyStyle::current().league.logs.info);
        LeaguePages::open(*this);
    });
    shine(0);
}

void LeagueLocked::shine(size_t light) const
{
    constexpr int kOrder[] = {1, 3, 5, 7, 9, 2, 4, 6, 8};
    constexpr float kDim = 100;
    Node& bulb = part("light_0" + std::to_string(kOrder[light]));
    bulb.run(sequence(fadeTo(1, kDim), fadeTo(1, 255),
                      call([this, next = (light + 1) % std::size(kOrder)] { shine(next); })));
}
