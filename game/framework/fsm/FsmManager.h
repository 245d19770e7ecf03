#pragma once

#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/fsm/Fsm.h"

/// Owns the state machines and updates them. `GameModule::Fsm->GetFsm<ProcedureManager>()` is the flow of the game.
class FsmManager : public FrameworkModule {
    FIELDS(FsmManager, engine::Component)

    template <class T> Fsm<T>& CreateFsm(std::string name, T& owner, const typename Fsm<T>::States& states) {
        const TypeNamePair key{typeid(T), name};
        if (m_Fsms.contains(key)) throw FrameworkException("Already exist FSM '" + key.Text() + "'.");
        Pooled<Fsm<T>> fsm = Fsm<T>::Create(std::move(name), &owner, states);
        return static_cast<Fsm<T>&>(*(m_Fsms[key] = std::move(fsm)));
    }
    template <class T> Fsm<T>& CreateFsm(T& owner, const typename Fsm<T>::States& states) {
        return CreateFsm("", owner, states);
    }

    /// The machine of that owner and name, or null.
    FsmBase* GetFsm(std::type_index ownerType, std::string name = "") const;
    template <class T> Fsm<T>* GetFsm(std::string name = "") const {
        return static_cast<Fsm<T>*>(GetFsm(typeid(T), std::move(name)));
    }
    void GetAllFsms(std::vector<FsmBase*>* results) const;

    /// False when there is no such machine.
    bool DestroyFsm(std::type_index ownerType, std::string name = "");
    template <class T> bool DestroyFsm(std::string name = "") { return DestroyFsm(typeid(T), std::move(name)); }

    int Priority() const override { return 1; }
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    bool HasFsm(std::type_index ownerType, std::string name = "") const { return GetFsm(ownerType, std::move(name)); }
    template <class T> bool HasFsm(std::string name = "") const { return HasFsm(typeid(T), std::move(name)); }
    std::vector<FsmBase*> GetAllFsms() const;
    int Count() const { return int(m_Fsms.size()); }
    bool DestroyFsm(const FsmBase* fsm);

private:
    std::map<TypeNamePair, Pooled<FsmBase>> m_Fsms;
    std::vector<FsmBase*> m_TempFsms;          // those of this frame's walk
    std::vector<Pooled<FsmBase>> m_Destroyed;  // during the walk: nobody may get them from the pool before it ends
};
