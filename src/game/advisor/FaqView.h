#pragma once

// Answers to what players often ask.
namespace FaqView {
void open();
}
