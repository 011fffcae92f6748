#pragma once

// The alliance's main window.
namespace allianceMainView {

void close();  // nothing when it isn't open

}  // namespace allianceMainView
