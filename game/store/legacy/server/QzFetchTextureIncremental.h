// Unused: all pictures come with the game.
#pragma once
#include "engine/render/Texture.h"
#include "engine/services/Http.h"
#include "game/shared/singleton/Singleton.h"

/// Downloads lists of pictures, one list after the other and a few pictures at a time. Answers come in a later frame.
class QzFetchTextureIncremental : public BehaviourSingletonInit<QzFetchTextureIncremental> {
    FIELDS(QzFetchTextureIncremental, engine::Component)
    struct TextureRequest {
        int textureSetId = 0;
        std::string url;
    };
    struct TextureResult {
        int textureSetId = 0;
        std::shared_ptr<engine::Texture> texture;  // none after an error
    };
    using OnIncrementComplete = std::function<void(const std::vector<TextureResult>& results, bool isFinished)>;

    int texturesInOneIncrement = 4;
    int64_t cacheTimeToLive = 6 * engine::Clock::hour;

    int GetTicketForFetchTexturesQueue(std::vector<TextureRequest> textures, OnIncrementComplete callback);
    /// Its callback is never called again, and the next list has its turn.
    void StopRequest(int ticket);
    /// Only ends the downloads of the list whose turn it is; the queue stands until that is stopped.
    void StopDownloads(int ticket);

    void Init() override;
    void Update() override;
    void OnDestroy() override { StopDownloads(currentTicket); }

private:
    struct Request {
        std::vector<TextureRequest> request;
        OnIncrementComplete incrementCallback;
        std::vector<TextureResult> result;  // of the present batch
        int currentIncrement = 0;
    };
    void StartNextRequest();
    void FetchBatch(Request& request);
    void OnDownloaded(const TextureRequest& asked, const engine::HttpAnswer& answer);

    int nextUnusedTicket = 0;
    std::map<int, Request> requests;
    std::deque<int> idTickets;
    int currentTicket = -1;
    size_t batchSize_ = 0;
    std::vector<engine::Http::Ticket> downloads_;
};
