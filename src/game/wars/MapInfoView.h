#pragma once

// The guild war's battlefield explained, with plans for attack and defence.
namespace MapInfoView {
void open();
}

// The same map, whose legend leads to the help pages.
namespace CrossMapView {
void open();
}

// The city battle's two battlefields explained.
namespace ReferenceMap {
void open();
}
