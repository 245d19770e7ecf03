// Unused, as the header says.
#include "game/store/legacy/server/QzFetchTextureIncremental.h"

#include "engine/render/DecodeBitmap.h"
#include "engine/services/Services.h"
#include "game/store/legacy/server/QzRequestCache.h"

using namespace engine;

REGISTER(QzFetchTextureIncremental)

namespace {

// The shift gives 4,194,304 bytes for one picture.
constexpr HttpLimits limits{.bytes = 4 << 20, .seconds = 30};
constexpr int longestSide = 2048;

Http& Web() { return *Application::Current().services->http; }

}  // namespace

void QzFetchTextureIncremental::Init() {
    Log::Info("clear cache");
    QzRequestCache::instance()->Clear();
}

int QzFetchTextureIncremental::GetTicketForFetchTexturesQueue(std::vector<TextureRequest> textures,
                                                              OnIncrementComplete callback) {
    // Numbers are not used twice, so a ticket kept after its list has ended cannot stop a later
    // one.
    const int ticket = nextUnusedTicket++;
    requests[ticket] = {std::move(textures), std::move(callback)};
    idTickets.push_back(ticket);
    if (currentTicket == -1) StartNextRequest();
    return ticket;
}

void QzFetchTextureIncremental::StartNextRequest() {
    // Stopped or finished lists leave the queue only here; StopRequest erases just their entry in
    // requests.
    std::erase_if(idTickets, [this](int ticket) { return !requests.contains(ticket); });
    currentTicket = idTickets.empty() ? -1 : idTickets.front();
    if (currentTicket != -1) FetchBatch(requests[currentTicket]);
}

void QzFetchTextureIncremental::FetchBatch(Request& request) {
    const size_t first = size_t(request.currentIncrement) * size_t(texturesInOneIncrement);
    // Ten pictures in steps of four give batches of 4, 4 and 2. Update calls this again only while
    // pictures remain, so first never passes the end.
    batchSize_ = std::min(size_t(texturesInOneIncrement), request.request.size() - first);
    downloads_.clear();
    for (size_t i = first; i < first + batchSize_; ++i) {
        const TextureRequest& asked = request.request[i];
        const auto cached = asked.url.empty() ? nullptr : QzRequestCache::instance()->Get<Texture>(asked.url);
        if (cached)
            request.result.push_back({asked.textureSetId, cached});
        else
            downloads_.push_back(
                Web().Get(asked.url, limits, [this, asked](const HttpAnswer& answer) { OnDownloaded(asked, answer); }));
    }
}

void QzFetchTextureIncremental::OnDownloaded(const TextureRequest& asked, const HttpAnswer& answer) {
    Bitmap picture = answer.Success() ? DecodeBitmap(answer.body, longestSide) : Bitmap();
    std::shared_ptr<Texture> texture;
    if (!picture.Empty()) {
        picture.MultiplyAlpha();
        texture = std::make_shared<Texture>(std::move(picture));
    }
    QzRequestCache::instance()->Put(asked.url, texture, cacheTimeToLive);
    // A failed picture is added as well, with a null texture, because Update counts results to
    // know that the batch is complete. currentTicket is the right list, since StopRequest cancels
    // its downloads before the turn passes on.
    requests[currentTicket].result.push_back({asked.textureSetId, texture});
}

void QzFetchTextureIncremental::Update() {
    const int ticket = currentTicket;
    // An empty list has a batch of zero, so it passes here and its callback gets no results and
    // isFinished as true.
    if (ticket == -1 || requests[ticket].result.size() < batchSize_) return;
    Request& request = requests[ticket];
    const bool isFinished = size_t(++request.currentIncrement * texturesInOneIncrement) >= request.request.size();
    // The callback is copied and the results are moved out, because it may call StopRequest, which
    // erases the request that holds both.
    if (const auto callback = request.incrementCallback) callback(std::exchange(request.result, {}), isFinished);
    if (currentTicket != ticket) return;  // the callback has stopped it
    request.result.clear();
    if (isFinished)
        StopRequest(ticket);
    else
        FetchBatch(request);
}

void QzFetchTextureIncremental::StopDownloads(int ticket) {
    if (ticket != currentTicket) return;
    // The list is emptied before the first Cancel, so a repeated call finds nothing left to
    // cancel.
    for (const Http::Ticket download : std::exchange(downloads_, {})) Web().Cancel(download);
}

void QzFetchTextureIncremental::StopRequest(int ticket) {
    // Downloads end before the erase, as OnDownloaded would otherwise create an empty request
    // under this ticket. Stopping a list that still waits leaves the current one running.
    StopDownloads(ticket);
    if (requests.erase(ticket) && ticket == currentTicket) StartNextRequest();
}
