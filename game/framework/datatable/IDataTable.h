// No table of the game is of this kind, see DataTableBase.h.
#pragma once
#include <functional>
#include <string>
#include <vector>

/// A row of a table that a feature keeps by itself, outside the configuration tables.
class IDataEntityBase {
public:
    virtual ~IDataEntityBase() = default;
    virtual int Id() const = 0;
};

/// Such a table, which can be searched and sorted. What it answers points into it, until it is loaded again.
template <class T> class IDataTable {
public:
    using Rows = std::vector<const T*>;
    using Condition = std::function<bool(const T&)>;
    using Comparison = std::function<bool(const T&, const T&)>;  // whether the first comes before the second

    virtual ~IDataTable() = default;
    virtual std::string Name() const = 0;
    virtual int Count() const = 0;
    virtual void LoadData() = 0;

    /// The first that fits, or null.
    virtual const T* GetDataEntity(const Condition& condition) const = 0;
    const T* GetDataEntity(int id) const {
        return GetDataEntity([id](const T& row) { return row.Id() == id; });
    }

    /// All that fit; without a comparison in the order of the table.
    virtual Rows GetDataEntities(const Condition& condition, const Comparison& comparison = {}) const = 0;
    Rows GetDataEntities(const Comparison& comparison) const {
        return GetDataEntities([](const T&) { return true; }, comparison);
    }

    bool HasDataEntity(int id) const { return GetDataEntity(id); }
    bool HasDataRow(const Condition& condition) const { return GetDataEntity(condition); }
    Rows GetAllDataEntities() const { return GetDataEntities(Comparison()); }
};
