#pragma once
#include "engine/core/Application.h"
#include "engine/storage/Storage.h"

/// The purchases that were granted. The store brings one again until it knows that we have it, and a kill may come
/// between the grant and that moment; the note travels with the grant, in the same write.
class GrantedOrders {
public:
    static bool Has(const std::string& id) {
        return ('\n' + Stored().GetString(name)).find('\n' + id + '\n') != std::string::npos;
    }
    static void Add(const std::string& id) {
        std::string all = id + '\n' + Stored().GetString(name);
        if (all.size() > longest) all.erase(all.rfind('\n', longest) + 1);
        Stored().SetString(name, all);
    }

private:
    static constexpr const char* name = "GrantedOrders";
    static constexpr size_t longest = 4000;  // the last hundred or so
    static engine::Preferences& Stored() { return engine::Application::Current().storage->preferences; }
};
