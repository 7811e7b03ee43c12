#pragma once

#include "app/host/HostCall.h"

// The host app's news for the client. Each function passes them on to the scene that runs (the hooks of ViewBase), to
// the account or to the room, and drops them when there is none. Arguments are records or their JSON text.

/// A message of the room's chat.
void IMonMsg(const nlohmann::json& message);
/// The program is back on the screen, or leaves it.
void qelGlobalfunctionOnResume();
void qelGlobalfunctionOnPause();
void qelGlobalOnSessionExpired();
/// `mailCount`: how many mails are unread.
void qelGlobalOnReceiveNewMail(const nlohmann::json& notice);
/// `state`: 0 the network is gone, 1 it is back.
void qelGlobalOnNetworkStateChanged(const nlohmann::json& notice);
void qelGlobalOnAdvertisingEnd();
/// How loudly each account of the host app speaks; on iOS the map is in the field `volume`.
void qelGlobalOnVoiceVolume(const nlohmann::json& notice);

/// Lets the host app call the functions above.
class HostNews {
public:
    /// Calls one of the functions above by its name, as Android always does. False when there is none.
    static bool call(const std::string& name, const nlohmann::json& argument = nullptr);
    /// Gives most of the functions to iOS, as callbacks of the client's first call. There the engine, not the host app,
    /// tells when the program leaves the screen or is back.
    static void subscribe(HostCall& firstCall);
};
