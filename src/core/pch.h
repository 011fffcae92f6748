#pragma once
#include <nlohmann/json.hpp>

#include "host/pch.h"
