/*
 * Guards the data slots of a state machine: every access checks the name first, so an empty one
 * throws rather than counting as a missing slot.
 */
#include "game/framework/fsm/FsmBase.h"

#include "game/framework/core/FrameworkException.h"

namespace {
const std::string& Checked(const std::string& name) {
    if (name.empty()) throw FrameworkException("Data name is invalid.");
    return name;
}
}  // namespace

// A value already in the slot is replaced and goes back to the pool.
void FsmBase::SetVariable(const std::string& name, Pooled<Variable> data) { m_Datas[Checked(name)] = std::move(data); }

Variable* FsmBase::GetData(const std::string& name) const {
    const auto slot = m_Datas.find(Checked(name));
    return slot == m_Datas.end() ? nullptr : slot->second.get();
}

bool FsmBase::RemoveData(const std::string& name) { return m_Datas.erase(Checked(name)) > 0; }

void FsmBase::Fail(const char* problem, std::type_index state) const {
    throw FrameworkException(fmt::format(fmt::runtime(problem), FullName(), TypeName(state)));
}
