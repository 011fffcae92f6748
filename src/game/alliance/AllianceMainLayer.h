#pragma once

// The alliance's window.
namespace AllianceMainLayer {
void open();
}
