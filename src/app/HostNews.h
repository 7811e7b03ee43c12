#pragma once

#include "app/host/HostCall.h"

// What the host tells the client by itself. Each is passed on to the scene that runs (the hooks of ViewBase), to the
// account or to the room, and dropped when there is none. Arguments are records or their JSON text.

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
/// How loudly each host account speaks; on iOS the map stands under `volume`.
void qelGlobalOnVoiceVolume(const nlohmann::json& notice);

/// How the host reaches the functions above.
class HostNews {
public:
    /// Calls one by its name, as Android always does. False when there is none.
    static bool call(const std::string& name, const nlohmann::json& argument = nullptr);
    /// iOS gets most of them as callbacks of the client's first call, and its trips to the background are the engine's
    /// to tell.
    static void subscribe(HostCall& firstCall);
};
