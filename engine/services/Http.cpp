#include "engine/services/Http.h"

#include <curl/curl.h>

namespace engine {

struct CurlHttp::Transfer {
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    std::string url, request, answer;
    std::function<void(HttpAnswer)> done;

    ~Transfer() {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

CurlHttp::CurlHttp() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    transfers_ = curl_multi_init();
}

CurlHttp::~CurlHttp() {
    for (const auto& transfer : running_) curl_multi_remove_handle(transfers_, transfer->handle);
    running_.clear();
    curl_multi_cleanup(transfers_);
    curl_global_cleanup();
}

void CurlHttp::Post(std::string_view url, std::string_view contentType, std::string body,
                    std::function<void(HttpAnswer)> answer) {
    Transfer& transfer = *running_.emplace_back(std::make_unique<Transfer>());
    transfer.url = url;
    transfer.request = std::move(body);
    transfer.done = std::move(answer);
    transfer.headers = curl_slist_append(nullptr, fmt::format("Content-Type: {}", contentType).c_str());
    curl_write_callback collect = [](char* data, size_t size, size_t count, void* text) {
        static_cast<std::string*>(text)->append(data, size * count);
        return size * count;
    };
    CURL* handle = transfer.handle;
    curl_easy_setopt(handle, CURLOPT_URL, transfer.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.request.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, transfer.request.data());
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer.answer);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(timeLimit * 1000));
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_multi_add_handle(transfers_, handle);
}

void CurlHttp::Update(float seconds) {
    Http::Update(seconds);
    if (running_.empty()) return;
    int count = 0;
    curl_multi_perform(transfers_, &count);
    while (const CURLMsg* message = curl_multi_info_read(transfers_, &count)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode result = message->data.result;
        const auto found = std::find_if(running_.begin(), running_.end(),
                                        [&](const auto& transfer) { return transfer->handle == message->easy_handle; });
        const std::unique_ptr<Transfer> transfer = std::move(*found);
        running_.erase(found);
        long status = 0;
        curl_easy_getinfo(transfer->handle, CURLINFO_RESPONSE_CODE, &status);
        curl_multi_remove_handle(transfers_, transfer->handle);
        std::string error;
        if (result != CURLE_OK) {
            error = curl_easy_strerror(result);
        } else if (status < 200 || status > 299) {
            error = fmt::format("HTTP status {}", status);
        }
        transfer->done({static_cast<int>(status), std::move(transfer->answer), std::move(error)});
    }
}

void LocalHttp::Post(std::string_view url, std::string_view contentType, std::string body,
                     std::function<void(HttpAnswer)> done) {
    requests.push_back({std::string(url), std::string(contentType), std::move(body)});
    After(0, [this, done] { done(answer); });
}

}  // namespace engine
