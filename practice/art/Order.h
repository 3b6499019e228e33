// The order book: which files the client asks for and how each is made.
//
// data/<family>.json lists orders. `name` may hold {a,b,c}, {1..4} or {00..12}, and one {id} whose values are the keys
// of `by` or of the table `ids`; `by` adds parameters for each value ("*" for all others).
#pragma once

#include <string>
#include <vector>

#include "Canvas.h"
#include "base/Value.h"

namespace art {

using qv::Value;

struct Order {
    std::string family;
    std::string name;  // without ending, below `folder`
    std::string recipe;
    std::vector<std::string> parts;  // what stood for the braces of the name
    Value how;                       // the parameters
    int w = 0, h = 0;

    std::string part(std::size_t i) const { return i < parts.size() ? parts[i] : std::string(); }
    int number(std::size_t i) const { return std::atoi(part(i).c_str()); }
    std::string text(std::string_view key, std::string_view otherwise = "") const { return how[key].text(otherwise); }
    double num(std::string_view key, double otherwise = 0) const { return how[key].num(otherwise); }
    Colour colour(std::string_view key, Colour otherwise) const;
    std::string path() const;  // below the output folder, without ending
};

// Tables that several recipes read: heroes, soldiers, equipment …
Value table(std::string_view name);

// Reads data/tables.json and the orders of all families, in the order in which they are made.
// Says what is wrong in `trouble` and returns nothing when a file cannot be read.
std::vector<Order> readOrders(const std::string& dataFolder, std::string& trouble);

const Order* orderFor(const std::string& path);  // of those read last; nullptr when nobody makes it
// What a sheet holds: the named `pictures`, and the small ones of `family` that the given `recipes` make.
std::vector<const Order*> onSheet(const Value& how);

// "a_{1..2}_{x,y}" gives its four names, each with the values that were put in.
struct Expansion {
    std::string name;
    std::vector<std::string> parts;
};
std::vector<Expansion> expand(const std::string& pattern, const std::vector<std::string>& ids = {});

}  // namespace art
