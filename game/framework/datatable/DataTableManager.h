#pragma once
#include <memory>

#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

namespace cfg {
struct Tables;
}

/// The configuration tables: `GameModule::DataTable->Table().TbReward[id]`. They are read when they are first asked
/// for.
class DataTableManager : public FrameworkModule {
    FIELDS(DataTableManager, engine::Component)

    const cfg::Tables& Table();
    /// Reads them anew.
    static std::shared_ptr<const cfg::Tables> LoadConfig();

    int Priority() const override { return ModulePriority::Data; }

    // --- the game itself calls none of these ---
    /// A table that lies beside them as JSON. Throws when it is missing or no JSON.
    static engine::Data LoadJson(std::string_view file);

private:
    std::shared_ptr<const cfg::Tables> _table;
};
