// Unused: each record travels to the cloud by itself, as an ICloudSave.
#pragma once

#include "engine/core/Fields.h"

// Records of the family that no file holds, so their fields have names and no numbers.
namespace ProtoModels {

struct CloudSyncFile {
    FIELDS(CloudSyncFile, engine::Record, key, revision, guid, data)
    std::string key;  // the record's file name
    int32_t revision = 0;
    std::string guid;
    std::string data;  // its bytes as Base64
};

/// Several records as they were at one moment.
struct CloudSyncData {
    FIELDS(CloudSyncData, engine::Record, files, snapshotId, snapshotGUID)
    std::vector<CloudSyncFile> files;
    int32_t snapshotId = 0;
    std::string snapshotGUID;
};

struct ProtoModelExtensions {
    /// The first of that name; null when there is none, or no snapshot.
    static const CloudSyncFile* GetFile(const CloudSyncData* snapshot, std::string_view key) {
        if (!snapshot) return nullptr;
        const auto found = std::ranges::find(snapshot->files, key, &CloudSyncFile::key);
        return found == snapshot->files.end() ? nullptr : &*found;
    }
};

/// What a server may send to a player.
struct ServerMessages {
    struct Sender {
        FIELDS(Sender, engine::Record, name, socialId)
        std::string name, socialId;
    };
    struct Params {
        FIELDS(Params, engine::Record, stringArg, intArg, floatArg, boolArg)
        std::string stringArg;
        int32_t intArg = 0;
        float floatArg = 0;
        bool boolArg = false;
    };
    /// Something for the game to do with a message.
    struct Attachment {
        FIELDS(Attachment, engine::Record, functionKey, args)
        std::string functionKey;
        std::vector<Params> args;
    };
    struct QzServerMessage {
        FIELDS(QzServerMessage, engine::Record, title, message, type, sender, imageUrl, attachments, requestId)
        std::string title, message, type;
        Sender sender;
        std::string imageUrl;
        std::vector<Attachment> attachments;
        std::string requestId;
    };

    FIELDS(ServerMessages, engine::Record, messages)
    std::vector<QzServerMessage> messages;
};

}  // namespace ProtoModels
