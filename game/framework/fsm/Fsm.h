#pragma once
#include <any>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/framework/core/FrameworkException.h"
#include "game/framework/core/TypeNamePair.h"

template <class T> class Fsm;

/// A state of a machine that belongs to a T.
template <class T> class FsmState {
public:
    virtual ~FsmState() = default;
    virtual void OnInit(Fsm<T>& fsm) {}
    virtual void OnEnter(Fsm<T>& fsm) {}
    virtual void OnUpdate(Fsm<T>& fsm, float elapseSeconds, float realElapseSeconds) {}
    virtual void OnLeave(Fsm<T>& fsm, bool isShutdown) {}
    virtual void OnDestroy(Fsm<T>& fsm) {}
};

class FsmBase {
public:
    explicit FsmBase(TypeNamePair name) : FullName(std::move(name)) {}
    virtual ~FsmBase() = default;
    virtual void Update(float elapseSeconds, float realElapseSeconds) = 0;
    virtual void Shutdown() = 0;

    const TypeNamePair FullName;  // the owner's class and the machine's name

    // Data slots: how other code talks to the running states. A slot holds a value of any type.
    void SetData(const std::string& name, std::any data) {
        CheckName(name);
        datas_[name] = std::move(data);
    }
    bool HasData(const std::string& name) const {
        CheckName(name);
        return datas_.contains(name);
    }
    /// Null when the slot is missing. Copy what should outlast the slot.
    template <class D> const D* GetData(const std::string& name) const {
        CheckName(name);
        const auto slot = datas_.find(name);
        return slot == datas_.end() ? nullptr : &std::any_cast<const D&>(slot->second);
    }
    bool RemoveData(const std::string& name) {
        CheckName(name);
        return datas_.erase(name) > 0;
    }

protected:
    std::map<std::string, std::any> datas_;

private:
    static void CheckName(const std::string& name) {
        if (name.empty()) throw FrameworkException("Data name is invalid.");
    }
};

/// A state machine: one object of each state class, one of them current. Changing happens inside the call, so the code
/// after it already runs in the new state.
template <class T> class Fsm : public FsmBase {
public:
    using State = FsmState<T>;
    using States = std::vector<std::unique_ptr<State>>;

    Fsm(std::string name, T& owner, States states)
        : FsmBase({typeid(T), std::move(name)}), Owner(owner), states_(std::move(states)) {
        if (states_.empty()) throw FrameworkException("FSM states is invalid.");
        for (size_t i = 0; i < states_.size(); ++i) {
            if (!states_[i]) throw FrameworkException("FSM states is invalid.");
            if (Find(typeid(*states_[i])) != states_[i].get())
                throw FrameworkException(fmt::format("FSM '{}' state '{}' is already exist.", FullName.Text(),
                                                     TypeName(typeid(*states_[i]))));
            states_[i]->OnInit(*this);
        }
    }

    void Start(std::type_index state) {
        if (current_) throw FrameworkException("FSM is running, can not start again.");
        Enter(state, "FSM '{}' can not start state '{}' which is not exist.");
    }
    template <class S> void Start() { Start(typeid(S)); }

    void ChangeState(std::type_index state) {
        if (!current_) throw FrameworkException("Current state is invalid.");
        Enter(state, "FSM '{}' can not change state to '{}' which is not exist.");
    }
    template <class S> void ChangeState() { ChangeState(typeid(S)); }

    State* CurrentState() const { return current_; }
    template <class S> bool IsIn() const { return current_ && typeid(*current_) == typeid(S); }
    float CurrentStateTime() const { return time_; }
    template <class S> S* GetState() const { return static_cast<S*>(Find(typeid(S))); }

    void Update(float elapseSeconds, float realElapseSeconds) override {
        if (!current_) return;
        time_ += elapseSeconds;
        current_->OnUpdate(*this, elapseSeconds, realElapseSeconds);
    }
    void Shutdown() override {  // the states stay until the machine goes: one of them may be running this
        if (State* last = std::exchange(current_, nullptr)) last->OnLeave(*this, true);
        for (auto& state : states_) state->OnDestroy(*this);
        datas_.clear();
    }

    T& Owner;

private:
    State* Find(std::type_index type) const {
        for (const auto& state : states_)
            if (state && typeid(*state) == type) return state.get();
        return nullptr;
    }
    void Enter(std::type_index type, const char* problem) {
        State* next = Find(type);
        if (!next) throw FrameworkException(fmt::format(fmt::runtime(problem), FullName.Text(), TypeName(type)));
        if (current_) current_->OnLeave(*this, false);
        time_ = 0;
        current_ = next;
        next->OnEnter(*this);
    }

    States states_;
    State* current_ = nullptr;
    float time_ = 0;
};
