#pragma once
#include <string>

// The folders of the checkout that built this program.
namespace checkout {

std::string root();
std::string res();  // the tracked resources
std::string art();  // pictures and other files that the build has made

}  // namespace checkout
