// No table of the game is a JSON list: GameModule::DataTable->Table() has them all.
#pragma once
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/datatable/IDataTable.h"

/// Base of rows that are records.
struct DataEntityBase : IDataEntityBase {
    FIELDS(DataEntityBase, engine::Record, id)
    int id = 0;

    int Id() const override { return id; }
};

/// Base of tables whose rows are a JSON list, in the file of the table's name.
template <class T> class DataTableBase : public IDataTable<T> {
public:
    using typename IDataTable<T>::Rows, typename IDataTable<T>::Condition, typename IDataTable<T>::Comparison;
    using IDataTable<T>::GetDataEntity, IDataTable<T>::GetDataEntities;

    int Count() const override { return int(m_DataEntityList.size()); }
    void LoadData() override {
        engine::ReadRecord(m_DataEntityList, DataTableManager::LoadJson(this->Name()), this->Name());
    }

    const T* GetDataEntity(const Condition& condition) const override {
        const auto found = std::ranges::find_if(m_DataEntityList, Checked(condition));
        return found == m_DataEntityList.end() ? nullptr : &*found;
    }
    Rows GetDataEntities(const Condition& condition, const Comparison& comparison = {}) const override {
        Rows rows;
        for (const T& row : m_DataEntityList)
            if (Checked(condition)(row)) rows.push_back(&row);
        if (comparison) std::ranges::stable_sort(rows, [&](const T* a, const T* b) { return comparison(*a, *b); });
        return rows;
    }

private:
    static const Condition& Checked(const Condition& condition) {
        if (!condition) throw std::invalid_argument("Condition is invalid.");
        return condition;
    }

    std::vector<T> m_DataEntityList;
};

/// Where a panel's layout lies, and in which group it opens.
struct UIPanelDT : DataEntityBase {
    FIELDS(UIPanelDT, DataEntityBase, UIGroupId, PanelName, AssetPath)
    int UIGroupId = 0;
    std::string PanelName, AssetPath;
};
