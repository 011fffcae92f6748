#pragma once

// Which camp the alliance fights for.
namespace AllianceManageCamp {
void open();
void show();  // only for a manager whose change is free
}  // namespace AllianceManageCamp
