#pragma once

// Explains the guild war's battlefield, with plans for attack and defence.
namespace MapInfoView {
void open();
}

// The same map. A tap on an entry of its legend opens a help page.
namespace CrossMapView {
void open();
}

// Explains the two battlefields of the city battle.
namespace ReferenceMap {
void open();
}
