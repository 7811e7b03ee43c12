#pragma once

#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <vector>

// What any part of the client may read. The account is `app->userData`, the launch record is `Platform`.

/// Code of the interface language: one of LANGUAGE_LIST.
extern std::string LANGUAGE;
/// The server's clock in whole seconds; 0 until the first reply that has it. The event UPDATE_SERVERTIME is raised each
/// second.
extern long long SERVERTIME;
/// Always 0 but in tests. With another value, endToQelHandle() and endToQelHallHandle() do nothing.
extern int NOT_ALERT_EXIT;
/// Whether the recharge views show their discounts.
extern bool ISDISCOUNT;
/// Players whose avatar has been shown in this run. The first time, the file of an earlier run is deleted, so that the
/// avatar is loaded anew.
extern std::set<long long> PLAYER_ICON_UPDATE_LIST;

/// What the host app said when it started the client: the game whose art the start shows, the language, and a record
/// that nobody reads.
extern int cur_gameId;
extern std::string PLATFORM_LANGUAGE;
extern nlohmann::json platform_activity;

inline const std::vector<std::string> LANGUAGE_LIST{"en", "ar", "cn", "in", "tw"};

/// The scale of a pressed node; and a zoom for buttons, which nobody uses.
constexpr float DEFAULT_SCALE = 0.95f;
constexpr float BUTTON_ZOOM_SCALE = -0.1f;
/// Reserved: a length for shortened names, which nobody uses.
constexpr int NAME_SHOW_LENGTH = 2;

void resetGlobals();
