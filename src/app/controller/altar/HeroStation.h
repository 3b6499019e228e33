// One of the four places at the altar: a pedestal with the hero who can be woken there, his price and his buttons.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;
class UnitFigure;

// The state of an offer, as the server counts.
enum OfferStatus { kOfferClosed, kOfferOpen, kOfferTaken, kOfferKept };

enum class Recruit { ForSouls, ForTime };

struct StationActions {
    std::function<void(const Value& offer, Recruit)> recruit{};
    std::function<void(const Value& offer)> keep{};  // or let go again
    std::function<void(const Value& hero, Node& figure)> about{};
    std::function<void(bool ready)> freeHero{};  // welcome him, or tell him not to come
};

class HeroStation : public Node {
public:
    explicit HeroStation(const StationActions&);  // they live as long as the page

    void clear();
    void showOffer(const Value& offer);
    void showFreeHero(const Value& hero);
    void setStatus(int);            // kept or open: shows it on the lock
    void arrive(double after = 0);  // whoever stands here comes out of light

    const Value& hero() const { return hero_; }
    qvButton* recruitButton() const { return recruit_; }  // null: nobody to be woken here

private:
    void addFigure();
    void addClosed();
    void addPrice();
    void addWaiting(int seconds, double whole);
    void welcome();

    const StationActions& actions_;
    Value hero_;
    Node* content_ = nullptr;
    UnitFigure* figure_ = nullptr;
    qvButton *recruit_ = nullptr, *lock_ = nullptr;
};

}  // namespace qv
