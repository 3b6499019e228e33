// Everything that comes with one purchase, in rows: the surprise of the mystery shop, and a gift for one payment.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class SurpriseList : public PopCtrl {
public:
    explicit SurpriseList(const Value& data);
};

class PayGift : public PopCtrl {
public:
    explicit PayGift(const Value& data);

private:
    void addClock(Node& window, const Value& seconds, const Value& whole);
};

}  // namespace qv
