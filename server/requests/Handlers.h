#pragma once

#include "server/requests/Request.h"

/// The functions that answer requests. Each returns the `responseData` of its reply, in which a missing `code` means
/// success. Protocols.cpp says which function answers which request. Requests that only one game makes are listed in
/// that game's REGISTER_TABLE.
namespace server {

// Login.cpp. These two also answer clients that have not logged in.
json logIn(Lobby& lobby, const json& fields, const std::string& language, const Account* before);
json collectError(Lobby& lobby, const json& fields);

// Profile.cpp
json refresh(const Request& request);
json showProfile(const Request& request);
json setLanguage(const Request& request);
json noteGuideStep(const Request& request);
json awardGuide(const Request& request);
json noteAction(const Request& request);

// Rooms.cpp
json joinHall(const Request& request);
json joinRoom(const Request& request);
json createTeam(const Request& request);
json joinTeam(const Request& request);
json joinAnySpyRoom(const Request& request);
json cancelMatching(const Request& request);
json findMatch(const Request& request);
json countPlayers(const Request& request);
/// Returns the table to which the web server's replies lead the player back, or null. Null also during a tournament:
/// the way back to its table is in tournamentRecord().
std::shared_ptr<Table> namedTable(const Lobby& lobby, const Account& account);
/// How many players each of Baloot's halls has, made-up ones not counted.
json playersByHall(const Lobby& lobby);

// Rewards.cpp
json openOnlineGift(const Request& request);
json openLoginGift(const Request& request);
json openMail(const Request& request);
json scratchTicket(const Request& request);
json takeScratched(const Request& request);

// Shop.cpp
json buyBooster(const Request& request);
json buyItem(const Request& request);
json choosePet(const Request& request);
json chooseSkin(const Request& request);
json lookAtItems(const Request& request);
json creditPayment(const Request& request);
json takeFirstPurchaseGift(const Request& request);
json takeFestivalPack(const Request& request);
json takeGiftPack(const Request& request);

// Leagues.cpp
json showRanking(const Request& request);
json takeLeaguePrize(const Request& request);
json signUpForTournament(const Request& request);
json showTournamentRanking(const Request& request);
json championRecords(Lobby& lobby);
/// The next tournament, or the one that the player has signed up for.
json tournamentRecord(const Lobby& lobby, const Account& account);

// Campaign.cpp
json startStage(const Request& request);
json unlockRealm(const Request& request);
json showCampaignRanking(const Request& request);
json takeAchievement(const Request& request);

// Challenges.cpp
json showFriends(const Request& request);
json challenge(const Request& request);
json acceptChallenge(const Request& request);
json refuseChallenge(const Request& request);
json showChallengeRecords(const Request& request);
json replayChallenge(const Request& request);

} // namespace server
