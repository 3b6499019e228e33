// How many? A slider between minus and plus, which count on while they are held.
//     row->add<CountPicker>(CountPickerOptions{.maxNum = owned, .defaultNum = 1,
//                                              .changed = [this](int count) { showPrice(count); }});
#pragma once

#include "kit/qvSlider.h"

namespace qv {

class qvButton;

struct CountPickerOptions {
    int maxNum = 1, minNum = 1, defaultNum = 1;
    Callback<int> changed{};  // also once from the constructor
    Node* boxNode = nullptr;  // see ButtonOptions
};

class CountPicker : public Node {
public:
    explicit CountPicker(CountPickerOptions);

    int count() const { return slider_->number(); }
    void setCount(int);                             // calls nobody
    void reset(int maxNum, int minNum, int count);  // calls nobody

private:
    void step(int by);
    void update();

    Callback<int> changed_;
    int maxNum_, minNum_;
    qvSlider* slider_;
    qvButton *minus_, *plus_;
};

}  // namespace qv
