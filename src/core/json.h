#pragma once
#include <nlohmann/json.hpp>

#include "data/value.h"

// Json is what we write (request fields, settings); data::Value is what we read from others.
using Json = nlohmann::json;
using data::Value;

// For what the client tells itself in the shape in which the server would have told it.
inline Value toValue(const Json& json) {
    return Value::parse(json.dump(-1, ' ', false, Json::error_handler_t::replace)).value_or(Value());
}
