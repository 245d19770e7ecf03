#include "engine/services/Http.h"

#include <curl/curl.h>

namespace engine {

namespace {

/// An address, taken apart by the same rules as when it is called.
class Address {
public:
    explicit Address(std::string_view url) { curl_url_set(parts_.get(), CURLUPART_URL, std::string(url).c_str(), 0); }

    std::string Part(CURLUPart part) const {
        char* text = nullptr;
        if (curl_url_get(parts_.get(), part, &text, 0) != CURLUE_OK) return {};
        std::string copy = text;
        curl_free(text);
        return copy;
    }
    bool IsLoopback() const {
        const std::string host = Part(CURLUPART_HOST);
        return host == "127.0.0.1" || host == "[::1]" || host == "localhost";
    }

private:
    std::unique_ptr<CURLU, void (*)(CURLU*)> parts_{curl_url(), curl_url_cleanup};
};

}  // namespace

bool Http::IsAllowed(std::string_view url) {
    const Address address(url);
    const std::string scheme = address.Part(CURLUPART_SCHEME);
    return scheme == "https" || (scheme == "http" && address.IsLoopback());
}

std::string Http::ForLog(std::string_view url) {
    std::string text(url.substr(0, url.find_first_of("?#")));
    const size_t scheme = text.find("://");
    if (scheme == text.npos) return text;
    const size_t host = scheme + 3, user = text.rfind('@', text.find('/', host));
    if (user != text.npos && user >= host) text.erase(host, user + 1 - host);
    return text;
}

// --- the real one ---

struct CurlHttp::Transfer {
    CURLM* all = nullptr;
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    Ticket ticket = 0;
    size_t mostBytes = 0;
    int redirectsLeft = 0;
    std::string request, answer;
    std::function<void(HttpAnswer)> done;

    ~Transfer() {
        curl_multi_remove_handle(all, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
    static size_t Collect(char* data, size_t size, size_t count, void* of) {
        Transfer& transfer = *static_cast<Transfer*>(of);
        if (transfer.answer.size() + size * count > transfer.mostBytes) return 0;  // ends the transfer
        transfer.answer.append(data, size * count);
        return size * count;
    }
};

CurlHttp::CurlHttp() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    transfers_ = curl_multi_init();
}

CurlHttp::~CurlHttp() {
    running_.clear();
    curl_multi_cleanup(transfers_);
    curl_global_cleanup();
}

CurlHttp::Transfer& CurlHttp::Add(HttpLimits limits, std::function<void(HttpAnswer)> answer) {
    Transfer& transfer = *running_.emplace_back(std::make_unique<Transfer>());
    transfer.all = transfers_;
    transfer.ticket = ++lastTicket_;
    transfer.mostBytes = limits.bytes;
    transfer.done = std::move(answer);
    curl_easy_setopt(transfer.handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer.handle, CURLOPT_WRITEFUNCTION, &Transfer::Collect);
    curl_easy_setopt(transfer.handle, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(transfer.handle, CURLOPT_TIMEOUT_MS, static_cast<long>(limits.seconds * 1000));
    curl_easy_setopt(transfer.handle, CURLOPT_NOPROXY, "127.0.0.1,::1,localhost");
    curl_easy_setopt(transfer.handle, CURLOPT_NOSIGNAL, 1L);
    return transfer;
}

void CurlHttp::Send(Transfer& transfer, const std::string& url) {
    if (!IsAllowed(url))
        return After(0, [this, ticket = transfer.ticket] { Answer(ticket, {.error = "The address is not https"}); });
    transfer.answer.clear();
    curl_easy_setopt(transfer.handle, CURLOPT_URL, url.c_str());
    curl_multi_add_handle(transfers_, transfer.handle);
}

void CurlHttp::Post(std::string_view url, std::string_view contentType, std::string body,
                    std::function<void(HttpAnswer)> answer) {
    Transfer& transfer = Add(postLimits, std::move(answer));
    transfer.request = std::move(body);
    transfer.headers = curl_slist_append(nullptr, fmt::format("Content-Type: {}", contentType).c_str());
    curl_easy_setopt(transfer.handle, CURLOPT_HTTPHEADER, transfer.headers);
    curl_easy_setopt(transfer.handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.request.size()));
    curl_easy_setopt(transfer.handle, CURLOPT_POSTFIELDS, transfer.request.data());
    Send(transfer, std::string(url));
}

Http::Ticket CurlHttp::Get(std::string_view url, HttpLimits limits, std::function<void(HttpAnswer)> answer) {
    Transfer& transfer = Add(limits, std::move(answer));
    transfer.redirectsLeft = 5;
    Send(transfer, std::string(url));
    return transfer.ticket;
}

void CurlHttp::Cancel(Ticket ticket) {
    std::erase_if(running_, [&](const auto& transfer) { return transfer->ticket == ticket; });
}

float CurlHttp::Progress(Ticket ticket) const {
    for (const auto& transfer : running_) {
        if (transfer->ticket != ticket) continue;
        curl_off_t length = 0;
        curl_easy_getinfo(transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        if (length > 0) return float(transfer->answer.size()) / float(length);
    }
    return 0;
}

void CurlHttp::Update(float seconds) {
    Http::Update(seconds);
    if (running_.empty()) return;
    int count = 0;
    curl_multi_perform(transfers_, &count);
    while (const CURLMsg* message = curl_multi_info_read(transfers_, &count)) {
        const auto found = std::find_if(running_.begin(), running_.end(),
                                        [&](const auto& transfer) { return transfer->handle == message->easy_handle; });
        if (message->msg == CURLMSG_DONE && found != running_.end()) OnTransferred(**found, message->data.result);
    }
}

/// Redirects are followed here and not by the library, so that each address on the way is checked.
void CurlHttp::OnTransferred(Transfer& transfer, int result) {
    long status = 0;
    const char* next = nullptr;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(transfer.handle, CURLINFO_REDIRECT_URL, &next);
    if (result == CURLE_OK && next && transfer.redirectsLeft-- > 0) {
        const std::string url = next;
        curl_multi_remove_handle(transfers_, transfer.handle);
        return Send(transfer, url);
    }
    std::string error;
    if (result == CURLE_WRITE_ERROR)
        error = "The answer is too long";
    else if (result != CURLE_OK)
        error = curl_easy_strerror(CURLcode(result));
    else if (status < 200 || status > 299)
        error = fmt::format("HTTP status {}", status);
    Answer(transfer.ticket, {int(status), std::move(transfer.answer), std::move(error)});
}

void CurlHttp::Answer(Ticket ticket, HttpAnswer answer) {
    for (const auto& transfer : running_) {
        if (transfer->ticket != ticket) continue;
        const auto done = std::move(transfer->done);
        Cancel(ticket);
        return Guarded([&] { done(std::move(answer)); });
    }
}

// --- the stand-in ---

void LocalHttp::Post(std::string_view url, std::string_view contentType, std::string body,
                     std::function<void(HttpAnswer)> done) {
    requests.push_back({std::string(url), std::string(contentType), std::move(body)});
    After(0, [this, done] { done(answer); });
}

Http::Ticket LocalHttp::Get(std::string_view url, HttpLimits, std::function<void(HttpAnswer)> done) {
    requests.push_back({std::string(url)});
    After(0, [this, done, index = requests.size() - 1] {
        if (index >= requests.size() || !requests[index].isCancelled) done(answer);
    });
    return Ticket(requests.size());
}

void LocalHttp::Cancel(Ticket ticket) {
    if (ticket >= 1 && size_t(ticket) <= requests.size()) requests[size_t(ticket) - 1].isCancelled = true;
}

}  // namespace engine
