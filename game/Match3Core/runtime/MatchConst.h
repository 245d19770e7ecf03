#pragma once

/// Names of objects in the views of pieces and curtains.
namespace Match3Core::MatchConst {

constexpr const char* Img = "Img";  // carries a piece's picture

constexpr const char *Curtain_LU = "curtain_LU", *Curtain_MU = "curtain_MU", *Curtain_RU = "curtain_RU";
constexpr const char *Curtain_LM = "curtain_LM", *Curtain_MM = "curtain_MM", *Curtain_RM = "curtain_RM";
constexpr const char *Curtain_LD = "curtain_LD", *Curtain_MD = "curtain_MD", *Curtain_RD = "curtain_RD";
constexpr const char *Lattice_L = "lattice_L", *Lattice_M = "lattice_M", *Lattice_R = "lattice_R";
constexpr const char* Curtain_Head = "curtain_Head";
constexpr const char* CollectBgPlate = "collectBgPlate";
constexpr const char* CurtainDestroyEff = "vfx_match3_curtain_eff(Clone)";
constexpr const char* CurtainInst = "StandbyCurtain(Clone)";

}  // namespace Match3Core::MatchConst
