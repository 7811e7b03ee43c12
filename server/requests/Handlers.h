#pragma once

#include "server/requests/Call.h"

/// One function for each request, in a file for each subject. It returns the `responseData`; without a `code` that is a
/// success. Protocols.cpp lists the requests by number. Those that one game alone makes are listed with its table.
namespace server {

// Login.cpp. Nobody need be logged in for these two.
json logIn(Lobby& lobby, const json& fields, const std::string& language, const Account* before);
json collectError(Lobby& lobby, const json& fields);

// Profile.cpp
json refresh(const Call& call);
json showProfile(const Call& call);
json setLanguage(const Call& call);
json noteGuideStep(const Call& call);
json awardGuide(const Call& call);
json noteAction(const Call& call);

// Rooms.cpp
json joinHall(const Call& call);
json joinRoom(const Call& call);
json createTeam(const Call& call);
json joinTeam(const Call& call);
json joinAnySpyRoom(const Call& call);
json cancelMatching(const Call& call);
json findMatch(const Call& call);
json countPlayers(const Call& call);
/// The table that the web server leads the player back to, or null. Tournaments have a record of their own.
std::shared_ptr<Table> namedTable(const Lobby& lobby, const Account& account);
/// How many players each of Baloot's halls has.
json playersByHall(const Lobby& lobby);

// Rewards.cpp
json openOnlineGift(const Call& call);
json openLoginGift(const Call& call);
json openMail(const Call& call);
json scratchTicket(const Call& call);
json takeScratched(const Call& call);

// Shop.cpp
json buyBooster(const Call& call);
json buyItem(const Call& call);
json choosePet(const Call& call);
json chooseSkin(const Call& call);
json lookAtItems(const Call& call);
json creditPayment(const Call& call);
json takeFirstPurchaseGift(const Call& call);
json takeFestivalPack(const Call& call);
json takeGiftPack(const Call& call);

// Leagues.cpp
json showRanking(const Call& call);
json takeLeaguePrize(const Call& call);
json signUpForTournament(const Call& call);
json showTournamentRanking(const Call& call);
/// The best players of the last tournament.
json championRecords(Lobby& lobby);
/// The next tournament, or the one that the player has signed up for.
json tournamentRecord(const Lobby& lobby, const Account& account);

// Campaign.cpp
json startRealm(const Call& call);
json unlockRealm(const Call& call);
json showCampaignRanking(const Call& call);
json takeAchievement(const Call& call);

// Challenges.cpp
json showFriends(const Call& call);
json challenge(const Call& call);
json acceptChallenge(const Call& call);
json refuseChallenge(const Call& call);
json showChallengeRecords(const Call& call);
json replayChallenge(const Call& call);

} // namespace server
