#pragma once

// Joins the floors: what a lower one offers as a hook is filled here with what stands above it. Which screen refreshes
// after which model, and in which order, is written in this one place.
void wire();
