// The accounts that were used on this device, the last one last. The store keeps their records, protected storage their
// passwords; neither keeps a password that the player does not want remembered, nor the token of a login.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

class Accounts {
public:
    Value list() const;  // each record with its `password`, if that is remembered
    Value last() const;  // absent when there is none

    bool remember(const Value& account);  // in the place of the one with the same `username`; false: not on the disk
    void forget(const std::string& username);
    void changePassword(const std::string& username, const std::string& password);

    // A name and a password that the platform has proposed, until the registration with them succeeds.
    struct Proposal {
        std::string username, password;
    };
    Proposal readQuickRegData() const;
    void saveQuickRegData(const Proposal&);
    void clearQuickRegData();

private:
    bool save(const Value& list);
};

}  // namespace qv
