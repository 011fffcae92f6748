#pragma once
#include <string>

// Where the checkout that built this program keeps its files.
namespace checkout {

std::string root();
std::string res();  // the tracked resources
std::string art();  // what the build made of them

}  // namespace checkout
