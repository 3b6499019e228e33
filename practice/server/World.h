// Everything that lasts: accounts, logins and lords, in one file that is always whole.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

class World {
public:
    explicit World(std::string file);

    Value accounts() const { return data_["accounts"]; }  // by user name
    Value logins() const { return data_["logins"]; }      // game token → account
    Value lords() const { return data_["lords"]; }        // by account and server

    Value lands() const { return data_["lands"]; }    // what has been taken from the map, by place
    Value guilds() const { return data_["guilds"]; }  // by number
    Value rooms() const { return data_["rooms"]; }    // what was said, by channel

    Value lord(const Value& uid) const;  // absent when there is none
    Value lordNamed(const std::string& nickname) const;
    std::int64_t number(const char* name);  // the next of a sequence

    // The moment in this world, which may run ahead of the clock. It never goes back, even when somebody sets the
    // clock.
    double now(double clock);
    double ahead() const { return data_["ahead"].num(); }
    void skip(double seconds) { data_.set("ahead", ahead() + seconds); }

    bool save();  // false once when it begins to fail; nothing without a file

private:
    std::string file_;
    Value data_;
    bool saved_ = true;
};

}  // namespace qv
