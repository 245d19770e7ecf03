#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/fsm/FsmBase.h"

template <class T> class Fsm;

/// A state of a machine that belongs to a T.
template <class T> class FsmState : public engine::Managed {
public:
    virtual void OnInit(Fsm<T>& fsm) {}
    virtual void OnEnter(Fsm<T>& fsm) {}
    virtual void OnUpdate(Fsm<T>& fsm, float elapseSeconds, float realElapseSeconds) {}
    virtual void OnLeave(Fsm<T>& fsm, bool isShutdown) {}
    virtual void OnDestroy(Fsm<T>& fsm) {}

protected:
    template <class S> static void ChangeState(Fsm<T>& fsm) { fsm.template ChangeState<S>(); }
    static void ChangeState(Fsm<T>& fsm, std::type_index stateType) { fsm.ChangeState(stateType); }
};

/// A state machine: one object of each state class, one of them current. Changing happens inside the call, so the code
/// after it already runs in the new state.
template <class T> class Fsm : public FsmBase {
public:
    using State = FsmState<T>;
    using States = std::vector<engine::Ref<State>>;

    static Pooled<Fsm> Create(std::string name, T* owner, const States& states) {
        if (!owner) throw FrameworkException("FSM owner is invalid.");
        if (states.empty()) throw FrameworkException("FSM states is invalid.");
        Pooled<Fsm> fsm = ReferencePool::Acquire<Fsm>();
        fsm->m_Name = std::move(name);
        fsm->m_Owner = owner;
        fsm->m_IsDestroyed = false;
        for (const auto& state : states) {
            if (!state) throw FrameworkException("FSM states is invalid.");
            if (fsm->HasState(typeid(*state))) fsm->Fail("FSM '{0}' state '{1}' is already exist.", typeid(*state));
            fsm->m_States.push_back(state);
            state->OnInit(*fsm);
        }
        return fsm;
    }

    void Start(std::type_index state) {
        if (m_CurrentState) throw FrameworkException("FSM is running, can not start again.");
        Enter(state, "FSM '{0}' can not start state '{1}' which is not exist.");
    }
    template <class S> void Start() { Start(typeid(S)); }

    void ChangeState(std::type_index state) {
        if (!m_CurrentState) throw FrameworkException("Current state is invalid.");
        Enter(state, "FSM '{0}' can not change state to '{1}' which is not exist.");
    }
    template <class S> void ChangeState() { ChangeState(typeid(S)); }

    State* CurrentState() const { return m_CurrentState; }
    template <class S> bool IsIn() const { return m_CurrentState && typeid(*m_CurrentState) == typeid(S); }

    State* GetState(std::type_index stateType) const {
        for (const auto& state : m_States)
            if (typeid(*state) == stateType) return state.Get();
        return nullptr;
    }
    template <class S> S* GetState() const { return static_cast<S*>(GetState(typeid(S))); }
    bool HasState(std::type_index stateType) const { return GetState(stateType); }
    template <class S> bool HasState() const { return HasState(typeid(S)); }

    T& Owner() const { return *m_Owner; }
    std::type_index OwnerType() const override { return typeid(T); }
    int FsmStateCount() const override { return int(m_States.size()); }
    bool IsRunning() const override { return m_CurrentState; }
    std::string CurrentStateName() const override { return m_CurrentState ? TypeName(typeid(*m_CurrentState)) : ""; }

    void Update(float elapseSeconds, float realElapseSeconds) override {
        const engine::Ref<State> running = m_CurrentState;  // it may destroy its machine
        if (!running) return;
        m_CurrentStateTime += elapseSeconds;
        running->OnUpdate(*this, elapseSeconds, realElapseSeconds);
    }

    void Shutdown() override {
        if (std::exchange(m_IsDestroyed, true)) return;
        if (State* last = std::exchange(m_CurrentState, nullptr)) last->OnLeave(*this, true);
        for (const auto& state : m_States) state->OnDestroy(*this);
        m_Name.clear();
        m_Owner = nullptr;
        m_States.clear();
        m_Datas.clear();
        m_CurrentStateTime = 0;
    }
    void Clear() override { Shutdown(); }

    // --- the game itself calls none of these ---
    const States& GetAllStates() const { return m_States; }

private:
    void Enter(std::type_index type, const char* problem) {
        const engine::Ref<State> next = GetState(type);
        if (!next) Fail(problem, type);
        if (m_CurrentState) m_CurrentState->OnLeave(*this, false);
        m_CurrentStateTime = 0;
        m_CurrentState = next.Get();
        next->OnEnter(*this);
    }

    T* m_Owner = nullptr;
    States m_States;
    State* m_CurrentState = nullptr;
};
