#include "engine/io/HttpClient.h"

#include "engine/base/Errors.h"
#include "engine/io/Wire.h"
#include "engine/scene/Stage.h"

#include <curl/curl.h>
#include <netinet/in.h>

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

namespace {

/// One request under way.
class Transfer {
public:
    Transfer(const std::string& url, HttpClient::Callback callback, HttpLimits limits);
    ~Transfer() { curl_easy_cleanup(handle_); }
    Transfer(const Transfer&) = delete;

    void setBody(std::string body);
    CURL* handle() const { return handle_; }
    /// Adds the seconds to the request's age, and to the time since its last byte.
    void grow(double seconds);
    void finish(CURLcode result);

private:
    static size_t receive(char* bytes, size_t size, size_t count, void* transfer);
    static int watch(void* transfer, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent);

    CURL* handle_ = curl_easy_init();
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers_{nullptr, curl_slist_free_all};
    std::string requestBody_;
    HttpClient::Callback callback_;
    HttpLimits limits_;
    HttpReply reply_;
    curl_off_t moved_ = 0;
    // Seconds since the last byte, and since the request began
    double silence_ = 0;
    double age_ = 0;
};

void useWire(CURL* handle)
{
    constexpr auto open = [](void*, curlsocktype, curl_sockaddr* address) -> curl_socket_t {
        const Wire::Address local = Wire::at(ntohs(reinterpret_cast<const sockaddr_in&>(address->addr).sin_port));
        address->family = local.value.sa_family;
        address->protocol = 0;
        address->addr = local.value;
        address->addrlen = local.size;
        return Wire::open(AF_UNIX);
    };
    curl_easy_setopt(handle, CURLOPT_OPENSOCKETFUNCTION, +open);
}

Transfer::Transfer(const std::string& url, HttpClient::Callback callback, HttpLimits limits)
    : callback_(std::move(callback)), limits_(limits)
{
    if (!handle_)
        throw std::runtime_error("no request can be made");
    curl_easy_setopt(handle_, CURLOPT_URL, url.c_str());
    curl_easy_setopt(handle_, CURLOPT_PROTOCOLS_STR, "http,https");
    // A secure request must not be redirected to an insecure address.
    const bool isSecure = url.compare(0, 6, "https:") == 0;
    curl_easy_setopt(handle_, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(handle_, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle_, CURLOPT_MAXREDIRS, 5L);
    // Cancelling a request must not hold up the frame, even while the server's name is still being looked up.
    curl_easy_setopt(handle_, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle_, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle_, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle_, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle_, CURLOPT_XFERINFOFUNCTION, watch);
    curl_easy_setopt(handle_, CURLOPT_XFERINFODATA, this);
    if (Wire::isLocal)
        useWire(handle_);
}

void Transfer::setBody(std::string body)
{
    requestBody_ = std::move(body);
    curl_easy_setopt(handle_, CURLOPT_FOLLOWLOCATION, 0L); // a redirection could take the body to another server
    // Takes a new connection: when a reused one breaks off without an answer, curl sends the request again, and the
    // server may act on it twice.
    curl_easy_setopt(handle_, CURLOPT_FRESH_CONNECT, 1L);
    curl_easy_setopt(handle_, CURLOPT_FORBID_REUSE, 1L);
    // Without these headers, curl calls the body a form, and waits up to a second for the server's permission before it
    // sends a long body.
    headers_.reset(curl_slist_append(headers_.release(), "Content-Type: application/octet-stream"));
    headers_.reset(curl_slist_append(headers_.release(), "Expect:"));
    curl_easy_setopt(handle_, CURLOPT_HTTPHEADER, headers_.get());
    curl_easy_setopt(handle_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(requestBody_.size()));
    curl_easy_setopt(handle_, CURLOPT_POSTFIELDS, requestBody_.data());
}

size_t Transfer::receive(char* bytes, size_t size, size_t count, void* transfer)
{
    auto* self = static_cast<Transfer*>(transfer);
    std::string& body = self->reply_.body;
    if (size * count > self->limits_.bytes - body.size()) {
        self->reply_.error = "the reply is too long";
        return 0;
    }
    body.append(bytes, size * count);
    return size * count;
}

int Transfer::watch(void* transfer, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent)
{
    auto* self = static_cast<Transfer*>(transfer);
    if (received + sent != self->moved_) {
        self->moved_ = received + sent;
        self->silence_ = 0;
    }
    if (self->silence_ <= self->limits_.silence && self->age_ <= self->limits_.total)
        return 0;
    self->reply_.error = "it took too long";
    return 1;
}

void Transfer::grow(double seconds)
{
    silence_ += seconds;
    age_ += seconds;
}

void Transfer::finish(CURLcode result)
{
    long status = 0;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    reply_.status = int(status);
    if (result != CURLE_OK && reply_.error.empty())
        reply_.error = curl_easy_strerror(result);
    if (callback_)
        guarded(callback_, reply_);
}

/// All requests of a stage. The stage's task that advances them in each frame owns this object.
class Transfers {
public:
    static Transfers& get();
    ~Transfers();

    void add(std::unique_ptr<Transfer> transfer);

private:
    static void lookAfter(const std::shared_ptr<Transfers>& transfers);
    void advance();
    std::unique_ptr<Transfer> take(CURL* handle);

    CURLM* handle_ = curl_multi_init();
    std::vector<std::unique_ptr<Transfer>> transfers_;
    double lastFrame_ = Stage::get().time();
};

Transfers& Transfers::get()
{
    static std::weak_ptr<Transfers> current;
    std::shared_ptr<Transfers> transfers = current.lock();
    if (!transfers) {
        transfers = std::make_shared<Transfers>();
        current = transfers;
        lookAfter(transfers);
    }
    return *transfers;
}

Transfers::~Transfers()
{
    for (const auto& transfer : transfers_)
        curl_multi_remove_handle(handle_, transfer->handle());
    curl_multi_cleanup(handle_);
}

void Transfers::lookAfter(const std::shared_ptr<Transfers>& transfers)
{
    Stage::get().later([transfers] {
        lookAfter(transfers);
        transfers->advance();
    });
}

void Transfers::add(std::unique_ptr<Transfer> transfer)
{
    curl_multi_add_handle(handle_, transfer->handle());
    transfers_.push_back(std::move(transfer));
}

void Transfers::advance()
{
    constexpr double kLongestFrame = 1; // seconds; the rest of a longer frame does not count: the program was away
    const double now = Stage::get().time();
    const double passed = std::min(now - std::exchange(lastFrame_, now), kLongestFrame);
    int running = 0;
    if (transfers_.empty())
        return;
    for (const auto& transfer : transfers_)
        transfer->grow(passed);
    curl_multi_perform(handle_, &running);

    std::vector<std::pair<std::unique_ptr<Transfer>, CURLcode>> finished;
    while (CURLMsg* message = curl_multi_info_read(handle_, &running)) {
        CURLcode result = message->data.result;
        finished.emplace_back(take(message->easy_handle), result);
    }
    for (const auto& [transfer, result] : finished)
        transfer->finish(result);
}

std::unique_ptr<Transfer> Transfers::take(CURL* handle)
{
    auto it = std::find_if(transfers_.begin(), transfers_.end(), [&](auto& each) { return each->handle() == handle; });
    std::unique_ptr<Transfer> transfer = std::move(*it);
    transfers_.erase(it);
    curl_multi_remove_handle(handle_, handle);
    return transfer;
}

} // namespace

void HttpClient::get(const std::string& url, Callback callback, HttpLimits limits)
{
    Transfers::get().add(std::make_unique<Transfer>(url, std::move(callback), limits));
}

void HttpClient::post(const std::string& url, std::string body, Callback callback, HttpLimits limits)
{
    auto transfer = std::make_unique<Transfer>(url, std::move(callback), limits);
    transfer->setBody(std::move(body));
    Transfers::get().add(std::move(transfer));
}
