#pragma once
#include <string_view>

#include "stage/node.h"

// What a person does with the running scene: looks and puts fingers on things.
class Person {
public:
    virtual ~Person() = default;
    virtual Person& wait(double seconds) = 0;

    // Puts a finger on the topmost control of that name that it would reach, and lifts it. A failed look-up fails the
    // test.
    Person& tap(std::string_view name);
    Person& tapAt(stage::Vec2 place);
    Person& type(std::string_view editBox, std::string_view text);

    bool sees(std::string_view text) const;   // a visible label holds it
    bool shows(std::string_view name) const;  // a visible node bears that name
    stage::Node* find(std::string_view name) const;
    // The same, or with "row/control" one inside another, visible or not.
    stage::Node* control(std::string_view path) const;
};
