#pragma once

// VIP levels and what each of them brings.
namespace VIPMainLayer {
void open();
}
