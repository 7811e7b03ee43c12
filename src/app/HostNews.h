#pragma once

#include "app/host/HostCall.h"

// The host app's news for the client. Each function passes them on to the scene that runs (the hooks of ViewBase), to
// the account or to the room, if there is one. Arguments are records or their JSON text.

/// Passes on a message of the room's chat.
void IMonMsg(const nlohmann::json& message);
/// Lets the stage and the sounds go on, even without a scene.
void qelGlobalfunctionOnResume();
/// Pauses the stage and the sounds, even without a scene.
void qelGlobalfunctionOnPause();
void qelGlobalOnSessionExpired();
/// Passes on how many mails are unread: the field `mailCount`.
void qelGlobalOnReceiveNewMail(const nlohmann::json& notice);
/// The field `state` is 0 when the network is gone, and 1 when it is back.
void qelGlobalOnNetworkStateChanged(const nlohmann::json& notice);
void qelGlobalOnAdvertisingEnd();
/// Passes on how loudly people speak: a record whose keys are their accounts in the host app. On iOS, this record is in
/// the field `volume`.
void qelGlobalOnVoiceVolume(const nlohmann::json& notice);

class HostNews {
public:
    /// Calls one of the functions above by its name, as Android always does.
    static bool call(const std::string& name, const nlohmann::json& argument = nullptr);
    /// Gives the host app on iOS most of the functions above, as callbacks of the client's first call to it. The
    /// end of a session is not among them, nor are pause and resume, which the engine reports on iOS.
    static void subscribe(HostCall& firstCall);
};
