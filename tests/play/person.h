#pragma once
#include <string_view>

#include "stage/node.h"

// The actions of a person in the running scene: looking, and touching things.
class Person {
public:
    virtual ~Person() = default;
    virtual Person& wait(double seconds) = 0;

    // Taps the topmost control of that name that a finger could reach. When there is none, the test fails.
    Person& tap(std::string_view name);
    Person& tapAt(stage::Vec2 place);
    Person& type(std::string_view editBox, std::string_view text);

    bool sees(std::string_view text) const;   // whether a visible label contains the text
    bool shows(std::string_view name) const;  // whether a visible node has that name
    stage::Node* find(std::string_view name) const;
    // Finds a node, visible or not. "row/control" means a control inside a row.
    stage::Node* control(std::string_view path) const;
};
