#include "game/framework/core/FrameworkException.h"
#include "game/framework/datatable/DataTableBase.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

struct Panels : DataTableBase<UIPanelDT> {
    std::string Name() const override { return "panels"; }
};

std::string Names(const Panels::Rows& rows) {
    std::string names;
    for (const UIPanelDT* row : rows) names += row->PanelName + " ";
    return names;
}

using DataTable = FrameworkTest;

TEST_F(DataTable, RowsAreFoundByIdOrConditionAndSorted) {
    UseTestData();
    Panels table;
    table.LoadData();
    const auto isInFront = [](const UIPanelDT& row) { return row.UIGroupId == 2; };
    const auto byName = [](const UIPanelDT& a, const UIPanelDT& b) { return a.PanelName < b.PanelName; };

    EXPECT_EQ(table.Count(), 3);
    EXPECT_EQ(table.GetDataEntity(7)->PanelName, "Shop") << "the earlier of two";
    EXPECT_FALSE(table.HasDataEntity(4));
    EXPECT_TRUE(table.HasDataRow(isInFront));
    EXPECT_EQ(Names(table.GetAllDataEntities()), "Shop Mail Gift ");
    EXPECT_EQ(Names(table.GetDataEntities(byName)), "Gift Mail Shop ");
    EXPECT_EQ(Names(table.GetDataEntities(isInFront, byName)), "Gift Shop ");
    EXPECT_THROW(table.GetDataEntity(Panels::Condition()), std::invalid_argument);
    EXPECT_THROW(DataTableManager::LoadJson("tbreward"), FrameworkException);
}

}  // namespace
