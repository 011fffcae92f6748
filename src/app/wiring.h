#pragma once

// Connects the floors: it fills the hooks of the lower floors with functions of the upper ones. It also decides which
// screens are updated after a change of a model, and in which order.
void wire();
