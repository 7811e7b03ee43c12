#pragma once

#include "app/host/HostText.h"
#include "app/utils/models/ChatMessage.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

/// The host app as the client sees it: what it handed over at the start, and its services.
///
/// When the host app lacks a service, some functions call back with a failure or null, and others never call back. On
/// the desktop, DesktopHost stands in for the host app.
class Platform {
public:
    // ---- The launch record. The call in it becomes `Call::current`.

    static inline int gameId = 0;
    static inline std::string uid;
    static inline std::string sessionId;
    static inline std::string language = "en";
    static inline int newMailNum = 0;
    static inline double latitude = 0;
    static inline double longitude = 0;

    /// "android", "ios", or "windows" on any desktop.
    static std::string name();
    static bool isDesktop() { return name() == "windows"; }
    /// Asks the host app for the launch record, then calls back.
    static void init(std::function<void()> onReady);
    /// Resets the launch record. For tests.
    static void reset();

    /// Called with the host app's answer, decoded if it is JSON text.
    using Reply = std::function<void(const nlohmann::json&)>;

    // ---- Chat and voice messages. `members` are the host app's accounts of the others in the room, as a JSON list.

    /// `content` is the URL-encoded text, or the number of the emotion or phrase.
    static void sendMsg(ChatMessage::Type type, const std::string& members, long long roomId,
                        const std::string& content);
    /// Starts to record a voice message. The answer's `code` is 1 when the host app records.
    static void startRecordAudio(long long roomId, const std::string& members, Reply callback);
    static void stopRecord();
    /// Plays the voice message that the host app knows by this id.
    static void startPlayAudio(const std::string& taskId);
    /// Gets the room's last messages: a list of texts, each the JSON of one message.
    static void getMessageList(long long roomId, int count, int desc, Reply callback);

    // ---- Voice channels

    static void joinVoiceChannel(long long channelId, Reply callback = nullptr);
    /// Opens or closes the player's own microphone.
    static void enableVoiceChannel(bool enable, Reply callback = nullptr);
    static void leaveVoiceChannel();
    static void setVoiceChannelVolume(int volume, Reply callback = nullptr);

    // ---- Sharing, invitations and friends

    struct Share {
        int type = 0; // 2 an invitation, 3 a picture
        std::string img;
        HostText title;
        HostText description;
        std::string link;
        std::string extend = "{}";
    };
    static void shareChats(const Share& share, long long roomId, std::function<void(bool shared)> callback = nullptr);
    static void shareToMoments(const Share& share, std::function<void(int result)> callback = nullptr);
    /// Challenges friends. When the host app has posted the challenge, the answer has `result` 1 and the message's id
    /// in `moId`.
    static void sendGauntlet(long long roomId, const HostText& title, const HostText& content,
                             const nlohmann::json& extra, Reply callback);
    /// Asks the person with this account to be the player's friend. The answer's `code`: 1000 asked, 1002 failed, 1121
    /// they are friends already.
    static void makeFriends(long long aid, const std::string& content, Reply callback);

    // ---- The host app's mail box

    /// Gets the player's mails. The answer has `code` 1000 and the mails in `params`, or the error in `desc`.
    static void getUserMailList(int start, Reply callback);
    static void clearUserMailList(Reply callback = nullptr);
    enum MailCommand { DeleteMail = 0, SetMail = 1 };
    static void updateUserMail(MailCommand cmd, int state, int flag, long long mailId, Reply callback = nullptr);
    /// Makes the host app remove its notice of unread mail.
    static void clearMailMessage();

    // ---- Payment

    /// Buys a pack, and has the web server credit it (see Claims). `productId`: its key in the shop's table, as a text
    /// or a number.
    static void startPay(const nlohmann::json& productId, std::function<void(bool paid)> callback);
    /// Pays for a gift and takes over the new balances. Calls back only when the gift is paid. After a refusal, the
    /// player reads that it was not given, the account is read anew, and `refused` is called. Without an answer, nobody
    /// knows whether the gift is paid, and neither is called.
    static void sendPlayerGift(long long aid, int giftId, int giftNum, std::function<void()> callback,
                               std::function<void()> refused = nullptr);

    // ---- Notifications, adverts and the browser

    struct Notification {
        int id = 0;
        HostText title;
        HostText body;
        long long delay = 0; // seconds from now
        int repeatNum = 1;
        int duration = 0;
        int launch = 1;
    };
    static void sendNotification(const Notification& notification);
    static void openAdvertising();
    static void openBrowser(const std::string& title, const std::string& url);

    // ---- The device, the log and the client's end

    static void vibrator(int milliseconds);
    static void saveToAlbum(const std::string& sourcePath, std::function<void()> callback = nullptr);
    /// Finds the address at which this device reaches a game server.
    static void getipv6host(const std::string& host, int port, std::function<void(const std::string& host)> callback);
    /// Gets an id of this device. iOS only.
    static void getUUID(std::function<void(const std::string& uuid)> callback);
    /// Opens the host app's text input, with `text` in it. Calls back when the player has entered a text. Only the
    /// desktop's input has a title; it also calls `unsent` with the unfinished text when the player closes it.
    static void showInput(const std::string& text, std::function<void(const std::string& text)> callback,
                          const std::string& title = "", std::function<void(const std::string& text)> unsent = nullptr);
    static void hideInput();
    /// Adds a line to the host app's log. Android only.
    static void log(const std::string& tag, const std::string& message, int level = 1);
    /// Ends the client. On iOS the host app has to take over; when it does not, the client goes on.
    static void finishGame();
};
