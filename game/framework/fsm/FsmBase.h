#pragma once

#include <map>

#include "game/framework/fsm/Variable.h"

/// What a state machine is whoever owns it: its name, its clock, and the data slots through which other code talks to
/// the running states.
class FsmBase : public IReference {
public:
    TypeNamePair Key() const { return {OwnerType(), m_Name}; }
    std::string FullName() const { return Key().Text(); }

    virtual std::type_index OwnerType() const = 0;
    virtual int FsmStateCount() const = 0;
    virtual bool IsRunning() const = 0;
    bool IsDestroyed() const { return m_IsDestroyed; }
    virtual std::string CurrentStateName() const = 0;  // empty before the start

    virtual void Update(float elapseSeconds, float realElapseSeconds) = 0;
    /// Leaves the current state, ends all of them and empties the slots.
    virtual void Shutdown() = 0;

    template <class D> void SetData(const std::string& name, D data) {
        SetVariable(name, VariableOf<D>::Create(std::move(data)));
    }
    bool HasData(const std::string& name) const { return GetData(name); }
    Variable* GetData(const std::string& name) const;
    /// Null when the slot is missing; throws when it holds something else. Copy what should outlast the slot.
    template <class D> const D* GetData(const std::string& name) const {
        Variable* slot = GetData(name);
        return slot ? dynamic_cast<VariableOf<D>&>(*slot).Value() : nullptr;
    }
    bool RemoveData(const std::string& name);

    // --- the game itself calls none of these ---
    const std::string& Name() const { return m_Name; }
    float CurrentStateTime() const { return m_CurrentStateTime; }

protected:
    /// Throws the framework's error; the text names this machine and that state.
    [[noreturn]] void Fail(const char* problem, std::type_index state) const;

    std::string m_Name;
    std::map<std::string, Pooled<Variable>> m_Datas;
    float m_CurrentStateTime = 0;
    bool m_IsDestroyed = true;

private:
    void SetVariable(const std::string& name, Pooled<Variable> data);
};
