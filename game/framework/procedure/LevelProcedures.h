#pragma once
#include "game/framework/procedure/ProcedureManager.h"

namespace Framework::Runtime::Procedure {

/// A level is played.
class ProcedureMatch : public ProcedureBase {
public:
    void OnEnter(ProcedureFsm& flow) override;
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(ProcedureFsm& flow, bool isShutdown) override { flow.RemoveData(ProcedureData::GameStart); }
};

class ProcedureSeasonBattle : public ProcedureMatch {
public:
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
};

/// A finished car has its show.
class ProcedureShowCar : public ProcedureBase {
public:
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(ProcedureFsm& flow, bool isShutdown) override;
};

// A won stage is settled, then celebrated.
class ProcedureSettle : public ProcedureBase {
public:
    void OnEnter(ProcedureFsm& flow) override;
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(ProcedureFsm& flow, bool isShutdown) override { flow.RemoveData(ProcedureData::Settle); }
};
class ProcedureWin : public ProcedureBase {
public:
    void OnEnter(ProcedureFsm& flow) override;
    void OnUpdate(ProcedureFsm& flow, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(ProcedureFsm& flow, bool isShutdown) override { flow.RemoveData(ProcedureData::Win); }
};

}  // namespace Framework::Runtime::Procedure
