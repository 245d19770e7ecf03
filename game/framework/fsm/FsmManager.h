#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/fsm/Fsm.h"

/// Owns the state machines and updates them. `GameModule::Fsm->GetFsm<ProcedureManager>()` is the flow of the game.
class FsmManager : public FrameworkModule {
    FIELDS(FsmManager, engine::Component)

    template <class T> Fsm<T>& CreateFsm(std::string name, T& owner, typename Fsm<T>::States states) {
        const TypeNamePair key{typeid(T), name};
        if (m_Fsms.contains(key)) throw FrameworkException("Already exist FSM '" + key.Text() + "'.");
        auto fsm = std::make_shared<Fsm<T>>(std::move(name), owner, std::move(states));
        m_Fsms[key] = fsm;
        return *fsm;
    }
    /// The machine of that owner and name, or null.
    template <class T> Fsm<T>* GetFsm(std::string name = "") const {
        const auto found = m_Fsms.find({typeid(T), std::move(name)});
        return found == m_Fsms.end() ? nullptr : static_cast<Fsm<T>*>(found->second.get());
    }
    template <class T> bool DestroyFsm(std::string name = "") {
        return DestroyFsm(TypeNamePair{typeid(T), std::move(name)});
    }
    bool DestroyFsm(const TypeNamePair& key);
    int Count() const { return int(m_Fsms.size()); }

    int Priority() const override { return 1; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    std::map<TypeNamePair, std::shared_ptr<FsmBase>> m_Fsms;
};
