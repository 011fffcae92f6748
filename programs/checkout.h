#pragma once
#include <string>

// The folders of the checkout that built this program.
namespace checkout {

std::string root();
std::string res();  // the tracked resources
std::string art();  // the pictures that the build has drawn

}  // namespace checkout
