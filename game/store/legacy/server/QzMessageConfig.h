// Unused: players get letters from the MailSystem.
#pragma once
#include "engine/core/Fields.h"

namespace ServerMessages::QzServerMessage {
struct Attachment;
}

ENUM(FbObjectType, int, EnergyGift, CoinGift, DollarGift, CinemaTrip, None)

/// A gift that friends can send each other.
struct FacebookGiftObject {
    FIELDS(FacebookGiftObject, engine::Record, objectType, objectId, message, popularityBoost, moodBoost, coinCost)
    FbObjectType objectType = FbObjectType::EnergyGift;
    std::string objectId, message;
    float popularityBoost = 0, moodBoost = 0;
    int coinCost = 0;
};

class QzMessageConfig : public engine::Asset {
    FIELDS(QzMessageConfig, engine::Record, giftDefinitions)
    std::vector<FacebookGiftObject> giftDefinitions;

    /// None when the settings are missing.
    static engine::Ref<QzMessageConfig> instance();
    /// The first of that type, or null.
    const FacebookGiftObject* GetGiftForType(FbObjectType type) const;
};

/// Base of what answers one kind of message from the server.
class QzServerMessageHandlerBase {
public:
    virtual ~QzServerMessageHandlerBase() = default;
    virtual void Execute(const ServerMessages::QzServerMessage::Attachment* attachment);
};

/// Which handler answers which message. This game answers none.
class QzMessageHandlerConfig : public engine::Asset {
    FIELDS(QzMessageHandlerConfig, engine::Record)
    using Handlers = std::map<std::string, std::unique_ptr<QzServerMessageHandlerBase>>;

    /// An empty one when the settings are missing.
    static engine::Ref<QzMessageHandlerConfig> instance();
    virtual Handlers GetHandlers() const { return {}; }
};
