#pragma once
#include "engine/ui/Label.h"

namespace Match3Core {

/// Developers' buttons that turn designers' workbooks into the game's configuration, with the generators that lie
/// beside them in the data folder: `wrenchvale --screen GameTool`.
class GameTool : public engine::Component {
    FIELDS(GameTool, engine::Component, output, Export)
public:
    /// "Plot", "Task" and so on: PlotConfig.xlsx goes through generate_plot.py into Config/Plot/.
    void Export(std::string workbook);

    engine::Ref<engine::Label> output;

    /// What is called: the program, then its arguments.
    static std::vector<std::string> CommandFor(const std::string& dataFolder, const std::string& workbook);
};

}  // namespace Match3Core
