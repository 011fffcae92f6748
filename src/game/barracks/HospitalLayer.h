#pragma once
#include "state/PlayerBuildMode.h"

// The wounded, who are healed or dismissed here.
namespace HospitalLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace HospitalLayer
